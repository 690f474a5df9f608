/*
 * Describes how a customer visit order is shown, filled in and sent back. `read` turns the stored
 * order into form values, `fields` and `outcome` show them for editing and for reading, the checks
 * stop a form with gaps, and `record` joins the form to what the order brought along. The form
 * keys tie these parts together, so a key renamed in one place must be renamed in all of them. The
 * value -1 stands for "none chosen" from `read` through to the checks.
 */
import { callNumber } from '@/components/callNumber'
import { isGiven } from '@/components/form/rows'
import { descOf } from '../../orderDictionary'
import { orderKinds } from '@/domain/orderKinds'
import { codeOf, hasPhoto, photoFields, type OrderDescription } from '../../orderDescription'
import { orderRecord } from '../../orderRecord'

/**
 * Code 0 is a real answer here, so an unanswered intent has to be -1, and the check compares with
 * -1 instead of testing for a truthy value.
 */
const intents = [{ code: 0, desc: '无意向' }, { code: 1, desc: '意向' }]

/**
 * Compares as text because the type may come as a number or a string: -1 and '-1' both count as
 * not chosen, while '3' counts as chosen.
 */
const isChosen = (type: unknown) => isGiven(type) && String(type) !== '-1'

/** What the worker hands back as it came. */
const unchanged = [
  'bus_showid', 'bus_createtor', 'bus_createtorname', 'bus_contactsname', 'bus_isusing', 'bus_formStat', 'role_id_see', 'bus_type', 'bus_name',
  'bus_customername', 'bus_customertel', 'bus_customeraddr', 'bus_customer_gpsx', 'bus_customer_gpsy', 'bus_reason', 'bus_currentstep', 'bus_currentobj',
  'bus_currentrole', 'bus_gpsx', 'bus_gpsy', 'bus_gpstime', 'bus_note', 'user_string1', 'user_string3',
]

/**
 * The checks run in the order the form asks: date, type, intent, then photo. Each holds a key, a
 * test, a message and how many milliseconds go with it.
 */
export const bus: OrderDescription = {
  kind: orderKinds.bus,
  // A row is label, value, text for an empty value, then options; `undefined` holds the third
  // place so that the options stay fourth.
  facts: (order) => [
    ['派单人', order.bus_createtorname],
    ['工单编号', order.bus_showid, undefined, { copy: true }],
    ['创建时间', order.bus_createtime],
  ],
  remark: (order) => order.sendRemark,
  // Two spare columns carry codes in this kind: `user_string3` the management type and
  // `user_string1` the information source. Both go back as they came in `record`.
  customer: (order, lists, ways) => [
    ['客户名称', order.bus_customername, undefined, { tone: 'strong' }],
    ['经营类型', descOf(lists.busManagementType, order.user_string3)],
    ['信息来源', descOf(lists.busInfoSource, order.user_string1)],
    ['客户电话', order.bus_customertel, '--', { onTap: () => callNumber(order.bus_customertel) }],
    ['客户负责人', order.bus_contactsname],
    ['客户地址', order.bus_customeraddr, '--', {
      // The order is read at the tap, not when the rows are built.
      onTap: () => ways.openPage('/pages/applicationCenter/user/map', {
        userName: order.bus_customername,
        userAddr: order.bus_customeraddr,
        userGpsx: order.bus_customer_gpsx,
        userGpsy: order.bus_customer_gpsy,
        userTel: order.bus_customertel,
      }),
    }],
  ],
  // The visit type keeps the form it was stored in, so '3' stays a string, while the intent
  // becomes a number. An empty order gives -1 for both.
  read: (order) => ({
    bus_customerpos: order.bus_customerpos ?? '',
    bus_visitingdatetime: order.bus_visitingdatetime ?? '',
    bus_visitingtype: isChosen(order.bus_visitingtype) ? order.bus_visitingtype : -1,
    bus_intcustomer: codeOf(order.bus_intcustomer),
  }),
  // Only the position is optional, and it has no check to match. A visit type list that is absent
  // gives a field without options.
  fields: (lists) => [
    { key: 'bus_customerpos', label: '位置', control: 'text', placeholder: '请填写位置信息' },
    { key: 'bus_visitingdatetime', label: '拜访日期', control: 'date', placeholder: '请选择拜访日期', required: true },
    { key: 'bus_visitingtype', label: '拜访类型', control: 'option', placeholder: '请选择拜访类型', required: true, options: lists.busVisitType ?? [] },
    { key: 'bus_intcustomer', label: '客户意向', control: 'option', placeholder: '请选择客户意向', required: true, options: intents },
  ],
  outcome: (form, lists) => [
    ['位置', form.bus_customerpos],
    ['拜访日期', form.bus_visitingdatetime],
    ['拜访类型', descOf(lists.busVisitType, form.bus_visitingtype)],
    ['客户意向', descOf(intents, form.bus_intcustomer)],
  ],
  guarded: ['photos'],
  checks: [
    ['bus_visitingdatetime', (form) => !!form.bus_visitingdatetime, '请选择拜访日期', 1000],
    ['bus_visitingtype', (form) => isChosen(form.bus_visitingtype), '请选择拜访类型', 1000],
    ['bus_intcustomer', (form) => form.bus_intcustomer !== -1, '请选择客户意向', 1000],
    hasPhoto(1000),
  ],
  // A save and a finish send the same record, as `finishing` is not read. The spread comes first,
  // so a key set below it would win over the order's value. The array names the keys that lead the
  // record; `user_id` and `servicesp_id` are in it though `orderRecord` supplies them. With
  // `nameAll` an empty photo slot such as `url3` goes out as '' and is not left out.
  record: ({ formId, order, form, me, handler }) => orderRecord(orderKinds.bus, me, {
    ...Object.fromEntries(unchanged.map((field) => [field, order[field]])),
    bus_id: formId,
    bus_visitingdatetime: form.bus_visitingdatetime,
    bus_visitingstate: 2,
    bus_visitingtype: form.bus_visitingtype,
    bus_intcustomer: form.bus_intcustomer,
    bus_busman: handler,
    bus_customerpos: form.bus_customerpos,
    ...photoFields(form.photos, { nameAll: true }),
  }, [
    'bus_id', 'bus_showid', 'bus_createtor', 'bus_createtorname', 'bus_contactsname', 'user_id', 'servicesp_id', 'bus_isusing', 'bus_formStat',
    'role_id_see', 'bus_type', 'bus_name', 'bus_customername', 'bus_customertel', 'bus_customeraddr', 'bus_customer_gpsx', 'bus_customer_gpsy',
  ]),
  photosLast: true,
  leavesAfterRefused: { save: true, finish: true },
}
