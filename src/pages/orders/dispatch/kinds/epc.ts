/*
 * Describes the entry of an epc order: a host, workers and a type are demanded, the outside cost
 * and the remark are not. The type's options pass from the dictionary through lists into fields,
 * and the chosen value ends in epc_type.
 */
import { without } from '../../orderDictionary'
import { orderKinds } from '@/domain/orderKinds'
import { filled, hostChosen, workerChosen, workerIds, type DispatchDescription } from '../dispatchDescription'
import { orderRecord } from '../../orderRecord'

export const epc: DispatchDescription = {
  kind: orderKinds.epc,
  hostPlaceholder: '请输入关键词进行搜索',
  worker: {},
  // Only what is returned here reaches fields and record, so another option row needs its list
  // added here too.
  lists: ({ epcType }) => ({ epcType: without(epcType, '整改') }),
  start: () => ({ billType: '', WBMoney: '', remark: '' }),
  fields: (lists) => [
    { key: 'billType', label: '类型', control: 'option', placeholder: '请选择工程类型', required: true, options: lists.epcType ?? [] },
    { key: 'workers', label: '工程人员', control: 'pick', placeholder: '请输入工程人员并搜索', required: true },
    { key: 'WBMoney', label: '外包施工费', control: 'digit', placeholder: '请填写外包施工费' },
    { key: 'remark', label: '备注', control: 'area', placeholder: '请填写备注信息', max: 500 },
  ],
  checks: [hostChosen, workerChosen('请选择工程人员'), filled('billType', '请选择类型')],
  // WBMoney has no check, so cost goes out as '' when nothing was entered.
  record: ({ form, me, showid }) => orderRecord(orderKinds.epc, me, {
    epc_showid: showid,
    epc_type: form.billType,
    epc_epcman: workerIds(form),
    user_id: form.host?.userId,
    epc_currentrole: workerIds(form),
    remark: form.remark,
    cost: form.WBMoney,
  }),
}
