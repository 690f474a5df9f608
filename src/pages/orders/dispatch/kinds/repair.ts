/*
 * Describes the entry of a repair order, whose task source decides whether a time for the visit is
 * asked for. Both fields and record put that question to fromCustomer, so the row on the screen
 * and the value sent follow the same rule. Pictures are uploaded by useDispatch before record is
 * called, which gets only their addresses.
 */
import type { Values } from '@/components/form/fields'
import { descOf, without, type OrderLists } from '../../orderDictionary'
import { orderKinds } from '@/domain/orderKinds'
import { filled, hostChosen, workerChosen, workerIds, type DispatchDescription } from '../dispatchDescription'
import { orderRecord } from '../../orderRecord'

/** Only a customer who reports a fault expects a visit. */
const fromCustomer = (lists: OrderLists, { taskType }: Values) => descOf(lists.taskSource, taskType) === '客户报修'

export const repair: DispatchDescription = {
  kind: orderKinds.repair,
  hostPlaceholder: '请输入关键词进行搜索',
  worker: { several: true, placeholder: '请搜索并选择维修人员(可多选)' },
  // fromCustomer looks up the chosen source in this shortened list, so '客户报修' must stay in it;
  // without it the visit time would be neither shown nor sent.
  lists: ({ taskSource }) => ({ taskSource: without(taskSource, '中心派单', '整改') }),
  // hopeTime is filled from the start, even while its row is hidden.
  start: (now) => ({ taskType: '', repairTime: now, hopeTime: now, repairName: '', repairTel: '', badnote: '', remark: '' }),
  fields: (lists) => [
    { key: 'taskType', label: '任务来源', control: 'option', placeholder: '请选择任务来源', required: true, options: lists.taskSource ?? [] },
    { key: 'repairTime', label: '报修时间', control: 'datetime', placeholder: '请选择报修时间', required: true },
    {
      key: 'hopeTime', label: '期望上门时间', control: 'datetime', placeholder: '请选择期望上门时间', required: true,
      // Reads the form handed in at the time of asking, so the row can come and go as taskType
      // changes.
      shown: (form) => fromCustomer(lists, form),
    },
    { key: 'repairName', label: '报修人员', control: 'text', placeholder: '请填写报修人员' },
    { key: 'repairTel', label: '报修人员电话', control: 'tel', placeholder: '请填写报修人电话' },
    { key: 'badnote', label: '故障现象', control: 'area', placeholder: '请输入故障现象', max: 500 },
    { key: 'workers', label: '维修人员', control: 'pick', placeholder: '请搜索并选择维修人员(可多选)', required: true },
    { key: 'imgArray', label: '上传图片', control: 'pick' },
    { key: 'remark', label: '备注', control: 'area', placeholder: '请输入备注信息', max: 500 },
  ],
  checks: [
    hostChosen,
    filled('taskType', '请选择任务来源'),
    filled('repairTime', '请选择报修时间'),
    workerChosen('请选择维修人员'),
  ],
  // expectTime has to ask for the source again: the hidden hopeTime still holds the opening time,
  // which would otherwise go out as a wish of the customer. The pictures become one string, "a,b"
  // for two and '' for none.
  record: ({ form, lists, me, showid, pictures }) => orderRecord(orderKinds.repair, me, {
    repairs_formStat: 0,
    repairs_showid: showid,
    user_id: form.host?.userId,
    repairs_reporttime: form.repairTime,
    expectTime: fromCustomer(lists, form) ? form.hopeTime : '',
    repairsRepairsImg: pictures.join(),
    repairs_reportman: form.repairName,
    repairs_reportmantel: form.repairTel,
    repairs_repairman: workerIds(form),
    repairs_badnote: form.badnote,
    repairs_currentrole: workerIds(form),
    task_source: form.taskType,
    user_string1: form.remark,
  }),
}
