/*
 * Describes the entry of a deal order, which can start from an alarm event. The event fills in
 * time and description through start, while useDispatch looks up its host by the event's user id.
 * There is no lists, so no dictionary is loaded and fields takes no argument.
 */
import { orderKinds } from '@/domain/orderKinds'
import { filled, hostChosen, workerChosen, workerIds, type DispatchDescription } from '../dispatchDescription'
import { orderRecord } from '../../orderRecord'

export const deal: DispatchDescription = {
  kind: orderKinds.deal,
  hostPlaceholder: '请输入主机编号或名称搜索',
  worker: { placeholder: '输入账号名或昵称搜索' },
  // A time ending in "08:30:15" is cut to "08:30". The || also covers an empty time, whereas ??
  // keeps an empty memo as it is.
  start: (now, event) => ({
    // Minutes are enough for the order.
    policeTime: event?.evtdatetime?.slice(0, -3) || now,
    policeDescribe: event?.evtmemo ?? '',
    remark: '',
  }),
  fields: () => [
    { key: 'policeTime', label: '报警时间', control: 'datetime', placeholder: '请选择报警时间', required: true },
    { key: 'policeDescribe', label: '报警描述', control: 'area', placeholder: '请输入报警描述', required: true, max: 500 },
    { key: 'workers', label: '出警人员', control: 'pick', placeholder: '请输入出警人员并搜索', required: true },
    { key: 'remark', label: '备注', control: 'area', placeholder: '请填写备注信息', max: 500 },
  ],
  checks: [
    hostChosen,
    filled('policeTime', '请选择报警时间'),
    workerChosen('请选择出警人员'),
    filled('policeDescribe', '请填写报警描述'),
  ],
  record: ({ form, me, showid }) => orderRecord(orderKinds.deal, me, {
    deal_showid: showid,
    user_id: form.host?.userId,
    deal_note: form.remark,
    deal_alarmtime: form.policeTime,
    deal_alarmdemo: form.policeDescribe,
    deal_comeman: workerIds(form),
    deal_currentrole: workerIds(form),
  }),
}
