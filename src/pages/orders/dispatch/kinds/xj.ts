/*
 * Describes the entry of an xj order, with two choices from the dictionary: where the task comes
 * from and which type it is. Both lists are narrowed before fields offers them, and both values
 * are demanded by checks along with host and workers.
 */
import { without } from '../../orderDictionary'
import { orderKinds } from '@/domain/orderKinds'
import { filled, hostChosen, workerChosen, workerIds, type DispatchDescription } from '../dispatchDescription'
import { orderRecord } from '../../orderRecord'

export const xj: DispatchDescription = {
  kind: orderKinds.xj,
  hostPlaceholder: '请输入主机编号或名称',
  worker: { several: true, placeholder: '请搜索并选择巡检人员(可多选)' },
  // The two results keep the dictionary's names because fields reads them under these; a list not
  // returned here is lost to the form.
  lists: ({ taskSource, xjType }) => ({
    taskSource: without(taskSource, '中心派单', '整改'),
    xjType: without(xjType, '正常', '定期', '故障', '维修'),
  }),
  start: () => ({ taskType: '', billType: '', xjDescribe: '' }),
  fields: (lists) => [
    { key: 'taskType', label: '任务来源', control: 'option', placeholder: '请选择任务来源', required: true, options: lists.taskSource ?? [] },
    { key: 'billType', label: '巡检类型', control: 'option', placeholder: '请选择巡检类型', required: true, options: lists.xjType ?? [] },
    { key: 'workers', label: '巡检人员', control: 'pick', placeholder: '请搜索并选择巡检人员(可多选)', required: true },
    { key: 'xjDescribe', label: '备注', control: 'area', placeholder: '请输入备注信息', max: 500 },
  ],
  checks: [
    hostChosen,
    workerChosen('请选择巡检人员'),
    filled('taskType', '请选择任务来源'),
    filled('billType', '请选择巡检类型'),
  ],
  // The value shown as the remark is xjDescribe, not remark as in the other kinds, and goes out as
  // xj_note.
  record: ({ form, me, showid }) => orderRecord(orderKinds.xj, me, {
    xj_showid: showid,
    user_id: form.host?.userId,
    xj_note: form.xjDescribe,
    task_source: form.taskType,
    xj_type: form.billType,
    xj_xjman: workerIds(form),
    xj_currentrole: workerIds(form),
  }),
}
