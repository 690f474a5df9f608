/*
 * Describes how an alarm dispatch order is shown, handled and sent back. `lists` narrows the
 * results on offer, `read` fills the form from the order, and `record` builds what is sent, with
 * extra times and positions on a finish. Codes are numbers in the form, where -1 means none chosen
 * and 0 is a valid choice, so tests compare with 0 and do not rely on truthiness.
 */
import { formatDate } from '@/common/format/dates'
import { chooseTime } from '@/components/choosers/chooseTime'
import { descOf, without } from '../../orderDictionary'
import { siteFact } from '@/components/sites/siteFact'
import { orderKinds } from '@/domain/orderKinds'
import { arrivalChecks, codeOf, endPosition, hasPhoto, photoFields, type OrderDescription } from '../../orderDescription'
import { orderRecord } from '../../orderRecord'

/**
 * Any code below -1 is lifted to -1, so the form knows one value for "none": '4' gives 4, -2 gives
 * -1, and a missing value gives -1.
 */
const codeRead = (value: unknown) => Math.max(-1, codeOf(value))

export const deal: OrderDescription = {
  kind: orderKinds.deal,
  facts: (order, _, ways) => [
    ['派单人', order.deal_createtorname],
    siteFact(order.store_no, ways, ''),
    ['报警时间', order.deal_alarmtime],
    ['工单编号', order.deal_showid, undefined, { copy: true }],
    ['创建时间', order.deal_createtime],
    ['报警描述', order.deal_alarmdemo],
  ],
  // This is the note that came with the order. The worker's own note is `deal_note1`, which `read`
  // takes from `endRemark`.
  remark: (order) => order.deal_note,
  // Takes one result out of the choices. The spread makes a new object, so the lists passed in
  // keep their own `dealResult` property.
  lists: (given) => ({ ...given, dealResult: without(given.dealResult, '经分析，不用派警') }),
  // `wheelTime` lives in the form alone: it starts empty, remembers the last time picked, and is
  // never put in the record.
  read: (order) => ({
    deal_cometime: order.deal_cometime ?? '',
    deal_operalarm: codeRead(order.deal_operalarm),
    deal_dealactual: codeRead(order.deal_dealactual),
    deal_dealmemo: codeRead(order.deal_dealmemo),
    deal_note1: order.endRemark ?? '',
    wheelTime: '',
  }),
  fields: (lists) => [
    {
      key: 'deal_cometime', label: '处警时间', control: 'pick', placeholder: '请选择处警时间', required: true,
      // The wheel starts at now, and later at what was last chosen here: not at a stored time.
      async open(form) {
        // `wheelTime` is passed instead of `deal_cometime`, so a stored 08:30 does not move the
        // wheel.
        const chosen = await chooseTime('处警时间', 'seconds', form.wheelTime)
        // An empty answer changes nothing, so the earlier time stays. Otherwise both values are
        // set together: after picking 09:00 the next opening starts at 09:00.
        if (chosen) form.deal_cometime = form.wheelTime = chosen
      },
    },
    { key: 'deal_operalarm', label: '处警分析', control: 'option', placeholder: '请选择处警分析', required: true, options: lists.dealAnalysis ?? [] },
    { key: 'deal_dealactual', label: '实际警情', control: 'option', placeholder: '请选择实际警情', required: true, options: lists.dealActual ?? [] },
    { key: 'deal_dealmemo', label: '处警结果', control: 'option', placeholder: '请选择处警结果', required: true, options: lists.dealResult ?? [] },
    { key: 'deal_note1', label: '备注', control: 'area', placeholder: '请填写备注信息', max: 500 },
  ],
  // An actual alarm of 0 is looked up like any other code, and only a negative one shows '--'. A
  // result of 0 has its own fixed text and does not depend on the list.
  outcome: (form, lists) => [
    ['处警时间', form.deal_cometime],
    ['处警分析', form.deal_operalarm < 0 ? '--' : descOf(lists.dealAnalysis, form.deal_operalarm)],
    ['实际警情', form.deal_dealactual < 0 ? '--' : descOf(lists.dealActual, form.deal_dealactual)],
    ['处警结果', form.deal_dealmemo === 0 ? '经分析，无需派警' : descOf(lists.dealResult, form.deal_dealmemo)],
    ['备注', form.deal_note1, '无'],
  ],
  guarded: ['turnUp', 'photos', 'deal_note1'],
  checks: [
    ...arrivalChecks(2000),
    hasPhoto(2000),
    ['deal_cometime', (form) => !!form.deal_cometime, '请选择处警时间', 2000],
    ['deal_operalarm', (form) => Number(form.deal_operalarm) >= 0, '请选择处警分析', 2000],
    ['deal_dealactual', (form) => Number(form.deal_dealactual) >= 0, '请选择实际警情', 2000],
    ['deal_dealmemo', (form) => Number(form.deal_dealmemo) >= 0, '请选择处警结果', 2000],
  ],
  record(handled) {
    // `handled` is also kept whole, because `endPosition` needs it.
    const { formId, order, form, me, handler, finishing, now } = handled
    // The array decides which keys lead the record. On a finish the two coordinates are left out
    // of it, yet they are still sent, only further down, after `deal_currentrole`. `deal_gpstime`
    // is filled on a finish alone, for example '2025-03-07 09:05:03', and is '' on a save.
    // `deal_showid` goes out empty whatever the order holds, and the arrival answer travels as
    // `deal_iscome`.
    return orderRecord(orderKinds.deal, me, {
      deal_gpsx: form.gpsx,
      deal_gpsy: form.gpsy,
      deal_address: form.address,
      deal_iscome: form.turnUp,
      turn_up_state: form.turnUpState,
      deal_id: formId,
      deal_showid: '',
      user_id: order.user_id,
      deal_note1: form.deal_note1,
      deal_alarmtime: order.deal_alarmtime ?? '',
      deal_alarmdemo: order.deal_alarmdemo,
      deal_comeman: handler,
      deal_cometime: form.deal_cometime,
      deal_operalarm: form.deal_operalarm,
      deal_userpos: order.deal_userpos,
      deal_gpstime: finishing ? formatDate(now) : '',
      zonepicurl: order.zonepicurl,
      ...photoFields(form.photos),
      deal_dealactual: form.deal_dealactual,
      deal_dealmemo: form.deal_dealmemo,
      ...endPosition(handled),
    }, [...(finishing ? [] : ['deal_gpsx', 'deal_gpsy']), 'deal_address', 'deal_iscome', 'turn_up_state'])
  },
  leavesAfterRefused: { save: false, finish: true },
}
