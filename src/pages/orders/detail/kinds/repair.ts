/*
 * Describes how a repair order is shown, filled in and sent back. The order's facts and pictures
 * are for reading, while `read` picks out the values the worker may change and `record` puts them
 * together with the reporter's details from the order. Two markers for "none chosen" are in use: 0
 * for the cause of the fault and -1 for the result. `read`, the checks and the record all rely on
 * that difference.
 */
import { callNumber } from '@/components/callNumber'
import { isGiven } from '@/components/form/rows'
import { descOf } from '../../orderDictionary'
import { siteFact } from '@/components/sites/siteFact'
import { orderKinds } from '@/domain/orderKinds'
import { arrivalFields, arrivalChecks, codeOf, dispatchTag, endPosition, hasPhoto, photoFields, type OrderDescription } from '../../orderDescription'
import { orderRecord } from '../../orderRecord'

/**
 * The code is the position in the array, so '已处理' is 0 and '无法处理' is 2. Reordering the texts would
 * change the codes that are sent.
 */
const results = ['已处理', '未处理', '无法处理'].map((desc, code) => ({ code, desc }))
/**
 * For a cause, 0 and '0' mean nothing chosen, so 8 passes and 0 does not. It must not be used on a
 * result, where 0 is a valid answer.
 */
const isChosen = (reason: unknown) => isGiven(reason) && String(reason) !== '0'

export const repair: OrderDescription = {
  kind: orderKinds.repair,
  tag: dispatchTag,
  // The task source is looked up only when it is given; otherwise the row shows '--' itself.
  facts: (order, lists, ways) => [
    ['派单人', order.repairs_createtorname],
    siteFact(order.store_no, ways),
    ['任务来源', isGiven(order.task_source) ? descOf(lists.taskSource, order.task_source) : '--'],
    ['报修时间', order.repairs_reporttime, '--'],
    ['期望上门时间', order.expectTime, '--'],
    ['报修人员', order.repairs_reportman, '--'],
    ['报修人电话', order.repairs_reportmantel, '--', { onTap: () => callNumber(order.repairs_reportmantel) }],
    ['故障现象', order.repairs_badnote, '--'],
    ['工单编号', order.repairs_showid, undefined, { copy: true }],
    ['创建时间', order.repairs_createtime],
  ],
  // Splits a comma-separated string. An empty string splits into one empty part, which
  // `filter(Boolean)` removes, so a missing value gives no pictures and 'a.jpg,,b.jpg' gives two.
  pictures: (order) => String(order.repairsRepairsImg ?? '').split(',').filter(Boolean),
  // In this kind `user_string1` holds the sender's remark, and `record` returns it as it came. The
  // worker writes in `repairs_note`.
  remark: (order) => order.user_string1,
  // A chosen cause keeps its stored type, but the result becomes a number, so '0' turns into 0 and
  // a missing result into -1, the value the check compares with.
  read: (order) => ({
    repairs_finishtime: order.repairs_finishtime ?? '',
    repairs_badnote: order.repairs_badnote ?? '',
    repairs_badmemo: isChosen(order.repairs_badmemo) ? order.repairs_badmemo : 0,
    repairs_dealmemo: codeOf(order.repairs_dealmemo),
    repairs_note: order.repairs_note ?? '',
  }),
  // The causes come from the dictionary, and an absent list gives no options. The results are the
  // fixed ones above.
  fields: (lists) => [
    { key: 'repairs_finishtime', label: '维修完成时间', control: 'date', placeholder: '请选择维修完成时间', required: true },
    { key: 'repairs_badnote', label: '故障现象', control: 'area', placeholder: '请输入故障现象', required: true, max: 500 },
    { key: 'repairs_badmemo', label: '故障原因', control: 'option', placeholder: '请选择故障原因', required: true, options: lists.repairsFaultReason ?? [] },
    { key: 'repairs_dealmemo', label: '处理结果', control: 'option', placeholder: '请选择处理结果', required: true, options: results },
    { key: 'repairs_note', label: '备注', control: 'area', placeholder: '请填写备注信息', max: 500 },
  ],
  // Uses the same two sources as `fields`, so a code reads the same here as it did when chosen.
  outcome: (form, lists) => [
    ['维修完成时间', form.repairs_finishtime],
    ['故障现象', form.repairs_badnote],
    ['故障原因', descOf(lists.repairsFaultReason, form.repairs_badmemo)],
    ['处理结果', descOf(results, form.repairs_dealmemo), '--'],
    ['备注', form.repairs_note, '无'],
  ],
  guarded: ['turnUp', 'photos', 'repairs_badnote', 'repairs_note'],
  checks: [
    ...arrivalChecks(2000),
    hasPhoto(2000),
    ['repairs_finishtime', (form) => !!form.repairs_finishtime, '请选择维修完成时间', 2000],
    ['repairs_badnote', (form) => !!form.repairs_badnote, '请输入故障现象', 2000],
    ['repairs_badmemo', (form) => isChosen(form.repairs_badmemo), '请选择故障原因', 2000],
    ['repairs_dealmemo', (form) => form.repairs_dealmemo !== -1, '请选择处理结果', 2000],
  ],
  record(handled) {
    const { order, form, me, handler, finishing } = handled
    // A finish names the order by `repairs_id`, taken from the order and not from `formId`; a save
    // sends `repairs_formStat` 0 instead. `repairs_showid` goes out empty in both cases. The
    // reporter's name, phone and times are copied from the order, as the form does not hold them.
    // The array keeps the arrival keys in front, followed by those that differ between a save and
    // a finish.
    return orderRecord(orderKinds.repair, me, {
      ...arrivalFields(orderKinds.repair, form),
      ...(finishing ? { form_steprecordex: '', repairs_id: order.repairs_id } : { repairs_formStat: 0 }),
      repairs_showid: '',
      user_id: order.user_id,
      repairs_note: form.repairs_note,
      repairs_createtime: order.repairs_createtime,
      repairs_reporttime: order.repairs_reporttime,
      repairs_reportman: order.repairs_reportman,
      repairs_reportmantel: order.repairs_reportmantel,
      repairs_repairman: handler,
      repairs_finishtime: form.repairs_finishtime,
      repairs_badnote: form.repairs_badnote,
      repairs_badmemo: form.repairs_badmemo,
      repairs_dealmemo: form.repairs_dealmemo,
      ...photoFields(form.photos),
      zonepicurl: order.zonepicurl,
      user_string1: order.user_string1,
      ...endPosition(handled),
    }, ['repairs_gpsx', 'repairs_gpsy', 'repairs_address', 'turn_up', 'turn_up_state'])
  },
  needsDictionary: true,
  transferReloadsList: true,
  leavesAfterRefused: { save: false, finish: true },
}
