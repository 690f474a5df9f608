/*
 * Pins down what the dispatch of five kinds of order sends and what it demands first. The form of
 * a case is an empty form, then the kind's start values, then the entries of the case, where the
 * later ones win; it must pass the checks before its record is compared as text. Further tests
 * cover the messages for an untouched form, the values taken from an alarm event, the options left
 * out of the lists and choices that are no longer in them.
 */
import { expect, test, vi } from 'vitest'
import { failedChecks } from '@/components/form/fields'
import type { HostRow, StaffRow } from '@/domain/records'
import type { Account } from '@/common/server/session'
import type { OrderKind } from '@/domain/orderKinds'
import { clearStale, emptyForm, type DispatchForm } from './dispatchDescription'
import { dispatchDescriptions } from './kinds'

// The server module is replaced by an empty one, so loading the descriptions doesn't start the
// real one.
vi.mock('@/common/server/server', () => ({}))

const me = { accId: '1005', ainfoRealname: '赵雅琴', servicespId: '9' } as Account
const host = { userId: '20001' } as HostRow
const one = [{ accId: '1004' }] as StaffRow[]
const two = [{ accId: '1004' }, { accId: '1008' }] as StaffRow[]
/**
 * Codes are numbers here, while a restored choice may be text; the last test relies on that.
 */
const lists = { taskSource: [{ code: 3, desc: '客户报修' }, { code: 4, desc: '电话回访' }] }

const photos = {
  url1: '', url2: '', url3: '', url4: '', picTime1: '', picTime2: '', picTime3: '', picTime4: '', picGps1: '', picGps2: '', picGps3: '', picGps4: '',
}
const spare = { user_string1: '', user_string2: '', user_string3: '', user_string4: '' }

/**
 * Both repair cases build on this. Overriding a key after the spread keeps its place, so the
 * second case can empty expectTime and still match as text.
 */
const repairRecord = {
  repairs_formStat: 0, repairs_createtor: '1005', repairs_createtorname: '赵雅琴', servicesp_id: '9', role_id_see: '', repairs_showid: 'N1',
  user_id: '20001', repairs_note: '', repairs_createtime: '', repairs_endtime: '', repairs_reporttime: '2024-03-05 09:07:00',
  expectTime: '2024-03-05 14:00:00', repairsRepairsImg: '/kms/a.jpg,/kms/b.jpg', repairs_reportman: '陈', repairs_reportmantel: '57',
  repairs_repairman: '1004,1008', repairs_finishtime: '', repairs_badnote: '主机断电', repairs_currentobj: 0, repairs_currentrole: '1004,1008',
  repairs_badmemo: '', repairs_dealmemo: '', task_source: 3, repairs_gpsx: '', repairs_gpsy: '', repairs_userpos: '', repairs_gpstime: '',
  ...photos, zonepicurl: '', user_string1: '尽快', user_string2: '', user_string3: '', user_string4: '', voice_url: '',
}
/**
 * What the dispatcher enters for the record above: hopeTime comes out as expectTime, badnote as
 * repairs_badnote, remark as user_string1, and the two workers as 1004,1008.
 */
const repairForm = {
  host, workers: two, taskType: 3, repairTime: '2024-03-05 09:07:00', hopeTime: '2024-03-05 14:00:00', repairName: '陈', repairTel: '57', badnote: '主机断电', remark: '尽快',
}

/**
 * A row holds the title, the kind, the entries, the stored picture addresses and the whole record
 * expected. Some entries change their names on the way: for bus, infoForm 5 becomes user_string1
 * and billType 11 becomes user_string3; for epc, WBMoney 120.5 becomes cost. The epc billType of 0
 * must pass as a choice, so a check for mere truthiness would break that case.
 */
const cases: [string, OrderKind['key'], Partial<DispatchForm>, string[], object][] = [
  ['business', 'bus', {
    workers: one, name: '锦绣便利店', address: '文三路1号', tel: '13800001234', repairName: '陈美玲', billType: 11, infoForm: 5, remark: '下午去',
    position: { longitude: 120.1, latitude: 30.2 },
  }, [], {
    bus_createtor: '1005', bus_createtorname: '赵雅琴', bus_contactsname: '陈美玲', user_id: '', servicesp_id: '9', bus_isusing: 0, bus_formStat: 0,
    role_id_see: '', bus_showid: 'N1', bus_type: '', bus_name: '', bus_customername: '锦绣便利店', bus_customertel: '13800001234', bus_customeraddr: '文三路1号',
    bus_visitingdatetime: '', bus_reason: '', bus_busman: '1004', bus_currentstep: 0, bus_currentobj: 0, bus_currentrole: '1004',
    bus_customerpic: '', bus_gpsx: '', bus_gpsy: '', bus_customerpos: '', bus_gpstime: '', bus_customer_gpsx: 120.1, bus_customer_gpsy: 30.2,
    ...photos, zonepicurl: '', bus_note: '', user_string1: 5, user_string2: '', user_string3: 11, user_string4: '', voice_url: '', sendRemark: '下午去',
  }],
  ['alarm handling', 'deal', { host, workers: one, policeTime: '2024-03-05 09:07', policeDescribe: '门磁报警', remark: '小心' }, [], {
    form_a100id: '', deal_createtor: '1005', deal_createtorname: '赵雅琴', servicesp_id: '9', role_id_see: '', deal_showid: 'N1', user_id: '20001',
    deal_note: '小心', deal_alarmtime: '2024-03-05 09:07', deal_alarmdemo: '门磁报警', deal_eventtype: '', deal_iscome: 0, deal_comeman: '1004',
    deal_cometime: '', deal_operalarm: '', deal_currentobj: 0, deal_currentrole: '1004', deal_gpsx: '', deal_gpsy: '', deal_userpos: '', deal_gpstime: '',
    zonepicurl: '', ...photos, deal_dealmemo: '', ...spare, voice_url: '',
  }],
  ['engineering', 'epc', { host, workers: one, billType: 0, WBMoney: '120.5', remark: '带梯子' }, [], {
    epc_createtor: '1005', epc_createtorname: '赵雅琴', servicesp_id: '9', epc_endtime: '', role_id_see: '', epc_showid: 'N1', epc_note: '', epc_createtime: '',
    epc_type: 0, epc_epcman: '1004', epc_taskmemo: '', epc_date: '', epc_finishtime: '', epc_gpsx: '', epc_gpsy: '', epc_userpos: '', epc_gpstime: '',
    user_id: '20001', epc_currentobj: 0, epc_currentrole: '1004', ...photos, zonepicurl: '', ...spare, voice_url: '', remark: '带梯子', cost: '120.5',
  }],
  ['repair reported by the customer', 'repair', repairForm, ['/kms/a.jpg', '/kms/b.jpg'], repairRecord],
  ['repair from elsewhere expects no visit', 'repair', { ...repairForm, taskType: 4 }, [], { ...repairRecord, expectTime: '', repairsRepairsImg: '', task_source: 4 }],
  ['inspection', 'xj', { host, workers: two, taskType: 4, billType: 6, xjDescribe: '月检' }, [], {
    xj_createtor: '1005', xj_createtorname: '赵雅琴', servicesp_id: '9', xj_formStat: 0, role_id_see: '', xj_showid: 'N1', user_id: '20001', xj_note: '月检',
    xj_createtime: '', xj_endtime: '', task_source: 4, xj_type: 6, xj_xjman: '1004,1008', xj_finishtime: '', xj_plandate: '', xj_dealmemo: '',
    xj_repairsmemo: '', xj_usrmemo: '', xj_currentobj: 0, xj_currentrole: '1004,1008', xj_telline: 0, xj_powerline: 0, xj_link: 0, xj_reg23: 0, xj_keypad: 0,
    xj_power: 0, xj_pnlother: 0, xj_zonebad: '', xj_snbad: '', xj_gpsx: '', xj_gpsy: '', xj_userpos: '', xj_gpstime: '',
    ...photos, zonepicurl: '', ...spare, voice_url: '',
  }],
]

// An undefined value would drop its key from the text, so fields without a value must be present
// as empty strings or zeros.
test.each(cases)('the record of a new order: %s', (_, key, given, pictures, expected) => {
  const description = dispatchDescriptions[key]
  const form = { ...emptyForm(), ...description.start('2024-03-05 09:00:00'), ...given }
  // A record is worth comparing only if its form could have been sent.
  expect(failedChecks(description.checks, form)).toEqual([])
  // As text, for the order counts too.
  expect(JSON.stringify(description.record({ form, lists, me, showid: 'N1', pictures }), null, 1)).toBe(JSON.stringify(expected, null, 1))
})

// The messages follow the order of the checks. An empty opening time leaves the time fields empty
// as well, so their messages appear too. In bus an empty phone fails twice, as missing and as
// badly formed.
test.each<[OrderKind['key'], string[]]>([
  ['bus', ['客户名称不能为空', '客户电话不能为空', '客户地址不能为空', '客户负责人不能为空', '请选择业务员', '电话格式不正确', '请选择信息来源', '请选择经营类型']],
  ['deal', ['请选择主机', '请选择报警时间', '请选择出警人员', '请填写报警描述']],
  ['epc', ['请选择主机', '请选择工程人员', '请选择类型']],
  ['repair', ['请选择主机', '请选择任务来源', '请选择报修时间', '请选择维修人员']],
  ['xj', ['请选择主机', '请选择巡检人员', '请选择任务来源', '请选择巡检类型']],
])('what %s misses is told in order', (key, texts) => {
  const description = dispatchDescriptions[key]
  expect(failedChecks(description.checks, { ...emptyForm(), ...description.start('') }).map(([, , text]) => text)).toEqual(texts)
})

test('an alarm event fills its order', () => {
  // The event's time wins over the opening time and is cut to the minute: 09:07:33 becomes 09:07.
  expect(dispatchDescriptions.deal.start('now', { evtdatetime: '2024-03-05 09:07:33', evtmemo: '门磁报警' }))
    .toEqual({ policeTime: '2024-03-05 09:07', policeDescribe: '门磁报警', remark: '' })
})

test('entries that only the centre uses are not offered', () => {
  const options = (...descs: string[]) => descs.map((desc, code) => ({ code, desc }))
  const given = { taskSource: options('中心派单', '客户报修', '整改'), xjType: options('正常', '定期', '故障', '维修', '月度巡检'), epcType: options('整改', '新装') }
  // Reduces the kind's lists to their descriptions, in the order of the keys that lists returns;
  // epc and repair give one array, xj gives two.
  const left = (key: OrderKind['key']) => Object.values(dispatchDescriptions[key].lists!(given)).map((list) => list?.map(({ desc }) => desc))
  expect([left('epc'), left('repair'), left('xj')]).toEqual([[['新装']], [['客户报修']], [['客户报修'], ['月度巡检']]])
})

test('a restored choice that its list no longer has is asked for again', () => {
  const { fields, start } = dispatchDescriptions.repair
  // Puts a choice into an otherwise fresh repair form and gives back what clearStale leaves of it.
  const restored = (taskType: number | string) => {
    const form: DispatchForm = { ...emptyForm(), ...start('now'), taskType }
    clearStale(fields(lists), form)
    return form.taskType
  }
  // The text 3 matches the number 3 in the list and stays text; 7 matches no entry and is emptied.
  expect([restored('3'), restored(7)]).toEqual(['3', ''])
})
