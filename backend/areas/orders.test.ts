/*
 * Runs the order methods against a freshly seeded state, without a server in between. ask() calls
 * a method's answer() as a named account, and messages pushed on the way are collected in a list.
 * The tests follow a repair from dispatch to its end, then check list filters, acceptance checks
 * and the tile settings. Within a test the calls build on one another, so their order matters.
 */
import { beforeEach, expect, test } from 'vitest'
import { findAccount } from './accounts'
import { createState, methods, queries, type State } from '../areas'
import type { Params, PushMessage, SignedIn } from '../methods'

/**
 * Both are replaced before each test, so no test sees another's orders or messages.
 */
let state: State
let pushed: [string, PushMessage][]
beforeEach(() => {
  state = createState()
  pushed = []
})

/**
 * Holds only part of what a signed-in visit has, hence the cast through unknown. A method that
 * starts to read another field of the visit needs it added here.
 */
const visitBy = (name: string) => ({
  state, now: new Date(), address: '', account: findAccount(state, name), push: (...message: [string, PushMessage]) => pushed.push(message),
}) as unknown as SignedIn
/**
 * A refusal comes out as an exception, which is what the toThrow checks rely on.
 */
const ask = (name: string, method: string, params: Params = {}): any => methods[method].answer(params, visitBy(name))

const repair = { formtype: '3', formid: '' }
function dispatchRepair(worker: string) {
  // The number is fetched first and then sent inside the form, the sequence a dispatch follows.
  const { showid } = ask('dispatcher', 'form_api_findFormShowId', repair)
  const formjson = {
    repairs_formStat: 0, repairs_createtor: '1005', repairs_showid: showid, user_id: '20001', repairs_repairman: worker,
    repairs_currentrole: worker, repairs_createtime: '', repairs_badnote: '黑屏', url1: '', user_string4: '',
  }
  return { showid, formjson, formid: ask('dispatcher', 'form_api_SendForm', { ...repair, formjson }).formid as string }
}
/**
 * The extra parameters come last and so can replace the defaults, even formtype.
 */
const waiting = (name: string, more: Params = {}) =>
  ask(name, 'form_api_getFormListByCondition', { formtype: '3', formstate: '0', isWork: '0', start: '0', limit: '10', ...more })

test('an order lives from dispatch to its end, and handling cannot take what is the server’s', () => {
  const { showid, formjson, formid } = dispatchRepair('1004')
  const order = { ...repair, formid }
  // An array must match in length too, so this also proves that exactly one message went out.
  expect(pushed).toMatchObject([['1004', { msgType: '7', formId: formid }]])
  // Sending the same form again is refused, because its number is already used.
  expect(() => ask('dispatcher', 'form_api_SendForm', { ...repair, formjson })).toThrow('已派出')
  // The list runs newest first, so the new order is on top. user_string4 was sent blank and comes
  // back filled from the host.
  expect(waiting('patrol').form[0]).toMatchObject({ repairs_id: formid, repairs_isusing: 0, user_name: '锦绣便利店（武林店）', user_string4: 'HZ2024001' })

  ask('dispatcher', 'form_api_formRemind', order)
  expect(pushed).toHaveLength(2)
  // The refusals before and after acceptance depend on their place: another worker cannot accept,
  // signing in needs acceptance, and a reminder is possible only until then.
  expect(() => ask('manager', 'form_api_RecieveForm', order)).toThrow('不是该工单')
  expect(() => ask('patrol', 'form_api_signInForm', { formType: '3', formId: formid })).toThrow('请先接单')
  ask('patrol', 'form_api_RecieveForm', order)
  expect(() => ask('dispatcher', 'form_api_formRemind', order)).toThrow('已被接单')

  // Apart from the note and the pictures, these fields belong to the server and carry blank or
  // wrong values on purpose. None of them may reach the record.
  const handling = {
    repairs_createtor: '1004', repairs_createtorname: '王小军', repairs_showid: '', repairs_createtime: '', repairs_currentrole: '',
    repairs_formStat: 0, user_string4: '', repairs_note: '换了电源', url1: '/kms/a.jpg', picTime1: '2024-01-02 03:04:05', url4: '',
  }
  // Subtype 2 without operate saves a draft, so the order stays open for the transfer below.
  ask('patrol', 'form_api_submitForm', { ...order, subtype: '2', formjson: handling })
  const kept = { repairs_showid: showid, repairs_createtor: '1005', repairs_createtorname: '赵雅琴', user_string4: 'HZ2024001', repairs_badnote: '黑屏' }
  // The picture fields come back gathered in repairs_pic, where the blank url4 adds no entry.
  expect(ask('patrol', 'form_api_getOneForm', order)).toMatchObject({
    ...kept, repairs_currentrole: '1004', repairs_repairman: '1004', repairs_note: '换了电源', repairs_pic: [{ url1: '/kms/a.jpg', picTime1: '2024-01-02 03:04:05' }],
  })

  // After the transfer the former worker can no longer submit.
  ask('patrol', 'form_api_formTransfer', { ...order, executeid: '1008' })
  expect(() => ask('patrol', 'form_api_submitForm', { ...order, subtype: '0', formjson: handling })).toThrow('不是该工单')
  // The form on one page has no button for the acceptance.
  ask('qianlin', 'form_api_submitForm', { ...order, subtype: '0', formjson: handling })
  const ended = ask('dispatcher', 'form_api_getOneForm', order)
  expect(ended).toMatchObject({ ...kept, repairs_formStat: 2, repairs_repairmanname: '钱琳' })
  // The second 接单 was never asked for: submitting a waiting order accepts it first, and the log
  // must show both.
  expect(ended.opFlowList.map(({ op }: { op: string }) => op)).toEqual(['派单', '接单', '暂存', '转单给钱琳', '接单', '处理结束'])
  const sent = ask('dispatcher', 'form_api_getSendFormListByCondition', { formtype: '3', formstate: '1', keyword: showid })
  expect(sent).toMatchObject({ totalcount: 1, form: [{ repairs_id: formid }] })
})

test('lists page and apply each filter', () => {
  const inspections = { formtype: '4', workspaceIds: ['501', '502'] }
  const { totalcount } = waiting('patrol', inspections)
  // The seeded inspection round alone gives this worker 27, enough for a third page.
  expect(totalcount).toBeGreaterThan(25)
  // start counts pages from zero, so 2 with a limit of 10 skips the first 20 rows.
  expect(waiting('patrol', { ...inspections, start: '2' }).form).toHaveLength(Math.min(10, totalcount - 20))

  const { formid, showid } = dispatchRepair('1004')
  const found = (more: Params) => waiting('patrol', { keyword: showid, ...more }).totalcount
  // The host lies in area 501. The last case finds nothing because the repair has no expected
  // time, and a missing time fails any bound.
  expect([{}, { workspaceIds: ['501'] }, { workspaceIds: ['503'] }, { formstate: '1' }, { endtime: '2020-01-01 00:00:00' }, { expectStarttime: '2020-01-01 00:00:00' }].map(found))
    .toEqual([1, 1, 0, 0, 0, 0])
  // With isWork 1 the list goes by area, so a colleague who is not the handler sees the order as
  // well.
  expect(waiting('qianlin', { isWork: '1', keyword: showid }).form[0].repairs_id).toBe(formid)
  const times = waiting('manager', { isWork: '1', formstate: '2', limit: '100', orderColumn: 'repairs_expecttime asc' }).form
    .map(({ expectTime }: { expectTime: string }) => expectTime).filter(Boolean)
  // Guards the next check, which one row or none would pass without proving any order.
  expect(times.length).toBeGreaterThan(1)
  expect(times).toEqual(times.toSorted())
})

test('an acceptance check is kept with its order, and waits for acceptance once it names no state', () => {
  // Needs a seeded order that is accepted and still open, as a check can be stored only by its
  // worker while the order is open.
  const order = state.orders.find(({ kind, record }) => kind.formtype === '2' && record.epc_isusing === 1 && record.epc_formStat === 0 && record.epc_epcman)!
  const form_showid: string = order.record.epc_showid
  const worker: string = order.record.epc_epcman
  const stored = () => queries.formCheck_info!({ form_showid }, visitBy(worker))
  expect(stored()).toEqual({})
  const check_info = { optionsVauleArr: [], picData: [{ model: '门店全景', fqNum: 1 }] }
  ask(worker, 'form_check_create', { formCheck: { form_showid, form_type: 'EpcForm', check_info, checkStatus: 'Storage' } })
  expect(stored()).toEqual({ checkInfo: check_info, checkStatus: 'Storage' })
  // The second check replaces the first under the same order number, and the missing state becomes
  // Accepted.
  ask(worker, 'form_check_create', { formCheck: { form_showid, form_type: 'EpcForm', check_info } })
  expect(stored()).toMatchObject({ checkStatus: 'Accepted' })
  expect(() => ask('ouyang', 'form_check_create', { formCheck: { form_showid, check_info } })).toThrow('不是该工单')
})

test('the application centre keeps which tiles are hidden', () => {
  const tiles = () => ask('patrol', 'applicationmanagement_api_getConfig').myConfig.frameXml.myapp.flat()
  const changed = tiles().map(({ id, appgroupid, name }: Params) => ({ id, appgroupid, appisshow: name === '工程工单' ? 0 : 1 }))
  // The settings travel as JSON text in base64, encoded from UTF-8 because the names are Chinese.
  const frameJson = Buffer.from(JSON.stringify({ frameXml: { myapp: changed } })).toString('base64')
  ask('patrol', 'applicationmanagement_api_saveConfig', { frameJson })
  // The tiles are fetched again after saving, and the match on length proves that no other tile
  // was hidden.
  expect(tiles().filter(({ appisshow }: Params) => !appisshow)).toMatchObject([{ name: '工程工单' }])
})
