/*
 * Describes how an installation order is shown, filled in and sent, including the finish that asks
 * for an acceptance. The form holds plain texts and dates, next to the order's photos or the photo
 * groups of the acceptance. Either photos or groups satisfy the photo check, and a second check
 * then wants the groups to be complete. That choice also decides in `record` which picture fields
 * go out.
 */
import { isGiven } from '@/components/form/rows'
import { descOf } from '../../orderDictionary'
import { siteFact } from '@/components/sites/siteFact'
import { orderKinds } from '@/domain/orderKinds'
import { isComplete } from '../acceptanceCheck'
import { arrivalFields, arrivalChecks, codeOf, endPosition, photoFields, type OrderDescription, type OrderRecord } from '../../orderDescription'
import { orderRecord } from '../../orderRecord'

/** A finish with an acceptance sends no photos of the order, but the times that it came with. */
const loadedTimes = (order: OrderRecord) =>
  Object.fromEntries([1, 2, 3, 4].map((slot) => [`picTime${slot}`, order.epc_pic?.[0]?.[`picTime${slot}`] ?? '']))

/**
 * The photo check lets a form pass with groups alone, so the check on the groups must stay as
 * well: without it a group with no pictures would get through.
 */
export const epc: OrderDescription = {
  kind: orderKinds.epc,
  // A missing or negative type shows '-' and is not looked up. The unit is added only to a cost
  // that is given, so 1200 shows as '1200元', and a missing cost leaves '' for which the row shows
  // '--'.
  facts: (order, lists, ways) => [
    ['派单人', order.epc_createtorname, '--'],
    ['类型', codeOf(order.epc_type) < 0 ? '-' : descOf(lists.epcType, order.epc_type)],
    siteFact(order.store_no, ways),
    ['工单编号', order.epc_showid, '--', { copy: true }],
    ['创建时间', order.epc_createtime, '--'],
    ['外包施工费', isGiven(order.cost) ? `${order.cost}元` : '', '--'],
  ],
  // The note from the sender; `epc_note` is the one the worker writes.
  remark: (order) => order.remark,
  // Missing values become '', which the checks treat as not filled in.
  read: (order) => ({
    epc_userpos: order.epc_userpos ?? '',
    epc_date: order.epc_date ?? '',
    epc_finishtime: order.epc_finishtime ?? '',
    epc_taskmemo: order.epc_taskmemo ?? '',
    epc_note: order.epc_note ?? '',
  }),
  // No field offers options from a dictionary, so the lists are not taken. The position is the one
  // field that may stay empty.
  fields: () => [
    { key: 'epc_userpos', label: '位置', control: 'text', placeholder: '请填写位置信息' },
    { key: 'epc_date', label: '施工日期', control: 'date', placeholder: '请选择施工日期', required: true },
    { key: 'epc_finishtime', label: '施工完成日期', control: 'datetime', placeholder: '请选择施工完成日期', required: true },
    { key: 'epc_taskmemo', label: '任务描述', control: 'area', placeholder: '请输入任务描述', required: true, max: 500 },
    { key: 'epc_note', label: '备注', control: 'area', placeholder: '请填写备注信息', required: true, max: 500 },
  ],
  outcome: (form) => [
    ['位置', form.epc_userpos],
    ['施工日期', form.epc_date],
    ['施工完成日期', form.epc_finishtime],
    ['任务描述', form.epc_taskmemo],
    ['备注', form.epc_note],
  ],
  guarded: ['turnUp', 'photos', 'epc_taskmemo', 'epc_note'],
  checks: [
    ...arrivalChecks(2000),
    ['epc_date', (form) => !!form.epc_date, '施工日期不能为空', 1000],
    ['epc_finishtime', (form) => !!form.epc_finishtime, '施工完成日期不能为空', 1000],
    ['epc_taskmemo', (form) => !!form.epc_taskmemo, '任务描述不能为空', 1000],
    ['epc_note', (form) => !!form.epc_note, '备注不能为空', 1000],
    ['photos', ({ groups, photos }) => groups.length > 0 || photos.length > 0, '至少上传一张图片', 1000],
    ['groups', ({ groups }) => isComplete(groups), '请上传防区图片', 2000],
  ],
  record(handled) {
    const { order, form, me, handler, finishing } = handled
    // `formId` is not used: the record carries the order's own `epc_showid`. The type is sent as a
    // number, so '7' becomes 7 and a missing one -1. On a finish with groups, `loadedTimes` must
    // come after `photoFields([])`, since both give `picTime1` to `picTime4` and the later one
    // wins. A save sends the form's photos even when there are groups. The handler fills both
    // `epc_epcman` and `epc_currentrole`.
    return orderRecord(orderKinds.epc, me, {
      ...arrivalFields(orderKinds.epc, form),
      epc_showid: order.epc_showid,
      epc_note: form.epc_note,
      epc_type: codeOf(order.epc_type),
      epc_epcman: handler,
      epc_taskmemo: form.epc_taskmemo,
      epc_date: form.epc_date,
      epc_finishtime: form.epc_finishtime,
      epc_userpos: form.epc_userpos,
      user_id: order.user_id,
      epc_currentrole: handler,
      ...(finishing && form.groups.length ? { ...photoFields([]), ...loadedTimes(order) } : photoFields(form.photos)),
      zonepicurl: order.zonepicurl,
      ...endPosition(handled),
    }, ['epc_gpsx', 'epc_gpsy', 'epc_address', 'turn_up', 'turn_up_state'])
  },
  acceptance: true,
  finishText: '申请验收',
  leavesAfterRefused: { save: true, finish: false },
}
