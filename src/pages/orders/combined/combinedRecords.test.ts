/*
 * Pins down what one-page orders send and demand, for five kinds of order. A stored order goes
 * through `readCombined` into a form, the step's `record` turns that form into what is sent, and
 * `cases` holds the expected keys and values. Further tests run the step checks on an empty order,
 * ask `combinedMode` who may act, and read fault causes with `causesOf`. The fixtures are shared,
 * so a changed value in `orders` or `host` can shift the expectations of several cases.
 */
import { expect, test, vi } from 'vitest'
import { failedChecks } from '@/components/form/fields'
import type { Account } from '@/common/server/session'
import type { OrderKind } from '@/domain/orderKinds'
import type { OrderRecord } from '../orderDescription'
import { readCombined } from './combinedDescription'
import { combinedMode } from './combinedMode'
import { combinedDescriptions } from './kinds'
import { causesOf } from './kinds/repair'

// Hoisted above the imports, so modules loaded by them already find a `location`; a plain call
// here would run after they had loaded.
vi.hoisted(() => vi.stubGlobal('location', new URL('http://app/')))

type Key = OrderKind['key']
/**
 * This id is neither the stored worker's nor an executor's, so a record that confused the user
 * with one of them would fail.
 */
const me = { accId: '1005', ainfoRealname: '赵雅琴', servicespId: '301' } as Account
const photos = 'url1 url2 url3 url4 picTime1 picTime2 picTime3 picTime4 picGps1 picGps2 picGps3 picGps4'
const spare = 'user_string1 user_string2 user_string3 user_string4 voice_url'

/**
 * The empty `user_gpsy` is read as NaN, which JSON writes as null; the finished alarm expects just
 * that beside a longitude of 120.1.
 */
const host = { user_id: '20001', user_platid: '57100001', user_gpsx: '120.1', user_gpsy: '', zonepicurl: '/kms/z.jpg' }
/**
 * The second url is empty and the fourth is absent; `readCombined` turns both into a free place
 * with an empty path.
 */
const pictures = [{ url1: '/kms/a.jpg', url2: '', url3: '/kms/c.jpg' }]
/**
 * These times stand on the order itself, where `readCombined` looks before it tries the picture
 * row.
 */
const times = { picTime1: '08:01', picTime3: '08:03' }
/**
 * Codes come partly as text and partly as numbers on purpose of the cases: the '3' in
 * `user_string1` of the business order must go out as the number 3.
 */
const orders: Record<Key, OrderRecord> = {
  deal: { ...host, ...times, deal_pic: pictures, deal_comeman: '1004', deal_alarmtime: 't', deal_alarmdemo: 'd', deal_dealactual: 21, deal_note: 'n' },
  epc: { ...host, ...times, epc_pic: pictures, epc_epcman: '1004', epc_type: '1', remark: 'r', epc_date: 'd' },
  repair: { ...host, ...times, repairs_pic: pictures, repairs_repairman: '1004', repairs_id: '7', repairs_createtime: 'c', repairs_badnote: 'b', repairs_badmemo: '2', user_string1: 'u' },
  xj: { ...host, ...times, xj_pic: pictures, xj_xjman: '1004', xj_type: 2, xj_powerline: 1, xj_usrmemo: 'm' },
  bus: {
    ...times, bus_showid: 'YW1', bus_customerpic: pictures, bus_busman: '1004', bus_customername: '茶馆', bus_customer_gpsx: 120.1, bus_customer_gpsy: 30.2,
    bus_note: 'n', user_string1: '3', user_string3: 11, zonepicurl: '/kms/z.jpg',
  },
}

/**
 * The order of the names counts, because the keys of a record are joined with spaces and compared
 * with such a list as one text.
 */
const busCustomer = 'bus_createtor bus_createtorname bus_contactsname user_id servicesp_id bus_isusing bus_formStat role_id_see bus_type bus_name bus_customername bus_customertel bus_customeraddr bus_visitingdatetime bus_visitingstate bus_visitingtype bus_intcustomer bus_reason bus_busman bus_currentstep bus_currentobj bus_currentrole bus_customerpic bus_gpsx bus_gpsy bus_customerpos bus_gpstime bus_customer_gpsx bus_customer_gpsy'
const deal = 'deal_eventtype deal_iscome deal_comeman deal_cometime deal_operalarm deal_currentobj deal_currentrole deal_gpsx deal_gpsy deal_userpos deal_gpstime zonepicurl'
const dealHead = 'form_a100id deal_createtor deal_createtorname servicesp_id role_id_see user_id deal_note deal_alarmtime deal_alarmdemo'
const epc = `epc_createtor epc_createtorname servicesp_id epc_endtime role_id_see epc_note epc_createtime epc_type epc_epcman epc_taskmemo epc_date epc_finishtime epc_gpsx epc_gpsy epc_userpos epc_gpstime user_id epc_currentobj epc_currentrole ${photos} zonepicurl ${spare}`
const repairHead = 'repairs_createtor repairs_createtorname servicesp_id role_id_see user_id repairs_note repairs_createtime repairs_endtime repairs_reporttime'
const repair = `repairs_reportman repairs_reportmantel repairs_repairman repairs_finishtime repairs_badnote repairs_currentobj repairs_currentrole repairs_badmemo repairs_dealmemo repairs_gpsx repairs_gpsy repairs_userpos repairs_gpstime ${photos} zonepicurl ${spare}`
const xj = `xj_createtor xj_createtorname servicesp_id xj_formStat role_id_see user_id xj_note xj_createtime xj_endtime xj_type xj_xjman xj_finishtime xj_plandate xj_dealmemo xj_repairsmemo xj_usrmemo xj_currentobj xj_currentrole xj_telline xj_powerline xj_link xj_reg23 xj_keypad xj_power xj_pnlother xj_zonebad xj_snbad xj_gpsx xj_gpsy xj_userpos xj_gpstime ${photos} zonepicurl ${spare}`
const stored = { url1: '/kms/a.jpg', url2: '', url3: '/kms/c.jpg', url4: '', picTime1: '08:01', picTime2: '', picTime3: '08:03' }
/**
 * Expected of the dispatching steps: the photo keys are sent, but empty, although the stored order
 * has pictures.
 */
const none = { url1: '', picTime1: '' }

/** Fields in their order, and the values that matter. */
const cases: [string, Key, step: number, finishing: boolean, fields: string, values: object][] = [
  ['alarm, dispatched', 'deal', 1, false, `${dealHead} ${deal} ${photos} deal_dealmemo ${spare}`, { ...none, deal_note: '', deal_iscome: 0, deal_comeman: '1004', deal_currentrole: '1004,1008', zonepicurl: '' }],
  ['alarm, saved', 'deal', 2, false, `deal_id ${dealHead} ${deal} ${photos} deal_dealactual deal_dealmemo ${spare}`, { ...stored, deal_gpsx: '', deal_gpstime: '', deal_currentrole: '', zonepicurl: '/kms/z.jpg', deal_dealactual: 21 }],
  ['alarm, finished', 'deal', 2, true, `deal_id ${dealHead} ${deal} ${photos} deal_dealactual deal_dealmemo ${spare}`, { deal_gpsx: 120.1, deal_gpsy: null, deal_gpstime: '2025-01-01 09:05:03' }],
  ['business, dispatched', 'bus', 1, false, `bus_id bus_rereason ${busCustomer} ${photos} zonepicurl bus_note ${spare}`, { ...none, bus_currentstep: 1, bus_currentrole: '1004,1008', bus_note: '', bus_customer_gpsx: 120.1, user_string1: 3, user_string3: 11 }],
  ['business, forwarded', 'bus', 2, false, `bus_id bus_rereason ${busCustomer} ${photos} zonepicurl bus_note ${spare}`, { bus_currentstep: 1, bus_note: 'n', bus_visitingtype: '' }],
  ['business, finished', 'bus', 3, true, `bus_id bus_showid ${busCustomer} ${photos} zonepicurl bus_note ${spare}`, { ...stored, bus_showid: 'YW1', bus_currentstep: 0, bus_currentrole: '', bus_customer_gpsx: '', zonepicurl: '/kms/z.jpg' }],
  ['engineering, dispatched', 'epc', 1, false, `${epc} remark`, { ...none, epc_type: 1, epc_currentrole: '1004,1008', zonepicurl: '/kms/z.jpg', remark: 'r', epc_date: '' }],
  ['engineering, finished', 'epc', 2, true, epc, { ...stored, epc_date: 'd', epc_currentrole: '' }],
  ['repair, dispatched', 'repair', 1, false, `repairs_formStat ${repairHead} ${repair}`, { ...none, repairs_createtime: '', repairs_badmemo: '', repairs_badnote: 'b', zonepicurl: '/kms/z.jpg', user_string1: 'u' }],
  ['repair, saved', 'repair', 2, false, `repairs_formStat ${repairHead} ${repair}`, { ...stored, repairs_createtime: 'c', repairs_badmemo: '2', repairs_dealmemo: 0 }],
  ['repair, finished', 'repair', 2, true, `form_steprecordex repairs_id ${repairHead} repairs_rereason ${repair}`, { repairs_id: '7', repairs_currentrole: '' }],
  ['inspection, dispatched', 'xj', 1, false, xj, { ...none, xj_type: 2, xj_telline: 0, xj_powerline: 0, zonepicurl: '' }],
  ['inspection, finished', 'xj', 2, true, `xj_id ${xj}`, { ...stored, xj_telline: '', xj_powerline: 1, xj_usrmemo: 'm', zonepicurl: '/kms/z.jpg' }],
]

// `step` counts from 1 as in the titles of the cases, hence the `step - 1` when the description's
// list is read.
test.each(cases)('the record of an order on one page: %s', (_, key, step, finishing, fields, values) => {
  const description = combinedDescriptions[key]
  // `readCombined` leaves the three executor places free, so they are filled here. The first stays
  // empty to show that a gap leaves no stray comma: the ids become '1004,1008'.
  const form = { ...readCombined(description, orders[key], []), executors: [null, { accId: '1004', ainfoRealname: '' }, { accId: '1008', ainfoRealname: '' }] }
  // The clock is fixed, with month 0 for January, so that the finished alarm can expect
  // '2025-01-01 09:05:03'.
  const record = description.steps[step - 1].record({ formId: '7', order: orders[key], form, me, finishing, now: new Date(2025, 0, 1, 9, 5, 3) })
  // The round trip through JSON shows what would travel: keys with an undefined value vanish and
  // NaN becomes null.
  const sent = JSON.parse(JSON.stringify(record))
  // An exact match, so a field added, dropped or moved fails; the values below are matched only as
  // far as a case names them.
  expect(Object.keys(sent).join(' ')).toBe(fields)
  expect(sent).toMatchObject(values)
})

// The form starts from host 20001 and is switched to 20002 while the order keeps the first, the
// situation in which `zonePicture` gives undefined.
test.each<Key>(['epc', 'repair'])('%s: another host goes without the picture of the first', (key) => {
  const form = { ...readCombined(combinedDescriptions[key], orders[key], []), userId: '20002' }
  const record = combinedDescriptions[key].steps[0].record({ formId: '7', order: orders[key], form, me, finishing: false, now: new Date() })
  expect(JSON.parse(JSON.stringify(record))).not.toHaveProperty('zonepicurl')
})

// The inner lists stand for the steps, and the texts follow the order of the checks. An empty
// phone number in the business order yields two texts, one for the missing value and one for the
// format, so failures are gathered and not cut off at the first.
test.each<[Key, string[][]]>([
  ['deal', [['请选择主机', '请选择报警时间', '请填写报警描述', '请选择出警人员', '请选择工单执行人'], ['必须上传图片', '请选择出警日期']]],
  ['bus', [['客户名称不能为空', '客户电话不能为空', '客户地址不能为空', '客户负责人不能为空', '请选择业务员', '请选择工单执行人', '电话格式不正确'], ['请选择工单执行人'], ['必须上传图片', '请选择拜访日期', '请上传防区图']]],
  ['epc', [['请选择主机', '请选择工程人员', '请选择工单执行人'], ['施工日期不能为空', '施工完成日期不能为空', '任务描述不能为空']]],
  ['repair', [['请选择主机', '请选择报修时间', '请选择维修人员', '请选择工单执行人'], ['拍照不能为空', '故障现象不能为空']]],
  ['xj', [['请选择主机', '请选择巡检人员', '请选择工单执行人'], ['必须上传图片', '请输入处理结果', '请输入主机意见']]],
])('what an empty %s order misses in each step', (key, texts) => {
  const description = combinedDescriptions[key]
  // With an empty order `readCombined` yields no host, no worker, three free executor places and
  // four photos without a path, so the `read` of the kind must cope with absent fields too.
  const form = readCombined(description, {}, [])
  expect(description.steps.map(({ checks }) => failedChecks(checks, form).map(([, , text]) => text))).toEqual(texts)
})

// The account is '12' in all rows. '5,123' contains those digits but not that id, a step given as
// text counts as 0, and a finished order is over whatever step it still names.
test.each<[string, OrderRecord, object]>([
  ['waits for its dispatch', { deal_currentstep: 1, deal_currentrole: '5,12' }, { current: 1, editable: 1, state: 'open' }],
  ['names a longer id', { deal_currentstep: 2, deal_currentrole: '5,123' }, { current: 2, editable: 0, state: 'others' }],
  ['names nobody', { deal_currentstep: 2 }, { current: 2, editable: 0, state: 'others' }],
  ['tells its step as text', { deal_currentstep: '1', deal_currentrole: '12' }, { current: 0, editable: 0, state: 'unknown' }],
  ['is over', { deal_currentstep: 2, deal_currentrole: '5', deal_formStat: 2 }, { current: 0, editable: 0, state: 'over' }],
])('an order that %s', (_, order, mode) => {
  expect(combinedMode(order, { prefix: 'deal_' }, '12', 2)).toEqual(mode)
})

test('fault causes come from the second step of the flow', () => {
  // Builds the nested answer with an empty first step, so causes can be found only if the second
  // one is read.
  const flow = (...stepFieldApiList: { name: string; dataSource?: string }[]) => ({ flow: { stepApilist: [{}, { stepFieldApiList }] } })
  // Commas part the causes and a semicolon parts code from text; the codes stay text.
  expect(causesOf(flow({ name: 'repairs_badmemo', dataSource: '1;主板,2;电池' }))).toEqual([{ code: '1', desc: '主板' }, { code: '2', desc: '电池' }])
  // No flow at all, a step without fields, and a field without `dataSource` must each give an
  // empty list instead of throwing.
  for (const missing of [{}, flow(), flow({ name: 'repairs_badmemo' })]) expect(causesOf(missing)).toEqual([])
})
