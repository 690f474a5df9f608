/*
 * Describes the xj kind of order: which facts are shown, which single text the worker enters, what
 * must hold before finishing and what record goes to the server. The text travels as xj_dealmemo
 * from read through fields and checks to outcome and record, so its key must be the same in all of
 * them.
 */
import { descOf, without } from '../../orderDictionary'
import { siteFact } from '@/components/sites/siteFact'
import { orderKinds } from '@/domain/orderKinds'
import { arrivalFields, arrivalChecks, codeOf, dispatchTag, endPosition, hasPhoto, photoFields, type OrderDescription } from '../../orderDescription'
import { orderRecord } from '../../orderRecord'

export const xj: OrderDescription = {
  kind: orderKinds.xj,
  tag: dispatchTag,
  lists: (given) => ({ ...given, xjType: without(given.xjType, '正常', '定期', '故障', '维修') }),
  // A code that codeOf gives as -1 is shown as a dash and not looked up in the lists.
  facts: (order, lists, ways) => [
    ['派单人', order.xj_createtorname, '--'],
    ['巡检类型', codeOf(order.xj_type) === -1 ? '-' : descOf(lists.xjType, order.xj_type)],
    siteFact(order.store_no, ways),
    ['任务来源', codeOf(order.task_source) === -1 ? '-' : descOf(lists.taskSource, order.task_source)],
    ['工单编号', order.xj_showid, '--', { copy: true }],
    ['创建时间', order.xj_createtime, '--'],
  ],
  remark: (order) => order.xj_note,
  // A missing or null text becomes an empty one, which the check then refuses as not filled in.
  read: (order) => ({ xj_dealmemo: order.xj_dealmemo ?? '' }),
  fields: () => [
    { key: 'xj_dealmemo', label: '处理结果', control: 'area', placeholder: '请填写处理结果', required: true, max: 500 },
  ],
  outcome: (form) => [['处理结果', form.xj_dealmemo]],
  guarded: ['turnUp', 'photos', 'xj_dealmemo'],
  checks: [
    ...arrivalChecks(1000),
    ['xj_dealmemo', (form) => !!form.xj_dealmemo, '处理结果不能为空', 1000],
    hasPhoto(1000),
  ],
  // One handler fills both xj_xjman and xj_currentrole. The note, type and user_id come from the
  // order as loaded, not from the form.
  record(handled) {
    const { formId, order, form, me, handler } = handled
    return orderRecord(orderKinds.xj, me, {
      ...arrivalFields(orderKinds.xj, form),
      xj_id: formId,
      xj_showid: '',
      user_id: order.user_id,
      xj_note: order.xj_note,
      xj_type: codeOf(order.xj_type),
      xj_xjman: handler,
      xj_dealmemo: form.xj_dealmemo,
      xj_currentrole: handler,
      ...photoFields(form.photos),
      zonepicurl: order.zonepicurl,
      ...endPosition(handled),
    }, ['xj_address', 'turn_up', 'turn_up_state'])
  },
  leavesAfterRefused: { save: true, finish: true },
}
