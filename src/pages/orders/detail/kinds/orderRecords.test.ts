/*
 * Pins down what each order kind sends and what it asks for before a finish. Stored orders go
 * through `readForm` and the kind's `record`, and the result is compared as JSON text with a
 * record written out by hand, so the order of the keys counts as much as the values. Further tests
 * cover an empty order, a finish with an acceptance, and the chain of messages from an empty form
 * to a complete one.
 */
import { expect, test, vi } from 'vitest'
import { failedChecks } from '@/components/form/fields'
import type { Account } from '@/common/server/session'
import type { OrderKind } from '@/domain/orderKinds'
import { buildGroups } from '../acceptanceCheck'
import { orderDescriptions } from './'
import { readForm, type HandlingForm, type OrderRecord } from '../../orderDescription'

// Imports are evaluated before ordinary statements. `vi.hoisted` puts the stub ahead of them, so a
// module that reads `location` while loading finds one.
vi.hoisted(() => vi.stubGlobal('location', new URL('http://app/')))

type Key = OrderKind['key']
/**
 * Holds just the account fields these tests need; the cast covers the rest.
 */
const me = { accId: '1004', ainfoRealname: '王小军', servicespId: '301' } as Account
const signedIn = { turn_up: '1', turn_up_state: '0' }
/**
 * Slots 1 and 3 are filled and slot 2 is empty, which shows whether photos move up when they are
 * sent.
 */
const pictures = [{ url1: '/kms/a.jpg', picTime1: '08:01', url3: '/kms/c.jpg', picTime3: '08:03' }]
const noPictures = { picGps1: '', picGps2: '', picGps3: '', picGps4: '' }
/**
 * The photo from slot 3 has moved to slot 2 along with its time 08:03. There is no `url3`: outside
 * the bus kind the key is left out, while `url4` goes as ''.
 */
const twoPhotos = {
  url1: '/kms/a.jpg', url2: '/kms/c.jpg', url4: '', picTime1: '08:01', picTime2: '08:03', picTime3: '', picTime4: '', ...noPictures,
}
/**
 * Spread near the end of most records. Setting `user_string1` again after the spread changes its
 * value but not its place among the keys.
 */
const spareTexts = { user_string1: '', user_string2: '', user_string3: '', user_string4: '', voice_url: '' }
/**
 * The same position that `recordOf` passes as `opened`. It is expected on a finish only, and not
 * for the bus kind.
 */
const end = { endGpsx: '120.2', endGpsy: '30.2', endGpsAddress: '杭州' }

/**
 * Stored codes come as numbers and as strings. Some values must not come back: `user_string4` of
 * the bus order is 'lost' here and '' in the record, and `deal_showid` is 'CJ1' here and empty
 * when sent.
 */
const orders: Record<Key, OrderRecord> = {
  bus: {
    bus_id: '7', bus_showid: 'YW1', bus_createtor: '1005', bus_createtorname: '赵雅琴', bus_contactsname: '王经理', bus_isusing: 1, bus_formStat: 0,
    role_id_see: 'r', bus_type: 't', bus_name: 'n', bus_customername: '茶馆', bus_customertel: '139', bus_customeraddr: '望江路', bus_customer_gpsx: 120.1,
    bus_customer_gpsy: 30.1, bus_visitingdatetime: '2025-03-07', bus_visitingtype: '3', bus_intcustomer: 0, bus_reason: 'why', bus_currentstep: 's',
    bus_currentobj: 'o', bus_currentrole: '1004', bus_customerpic: pictures, bus_gpsx: 'x', bus_gpsy: 'y', bus_customerpos: '店内', bus_gpstime: 'g',
    bus_note: 'note', user_string1: 2, user_string3: 11, user_string4: 'lost',
  },
  deal: {
    ...signedIn, deal_iscome: 1, deal_gpsx: '120.1', deal_gpsy: '30.1', deal_address: '望江路', deal_id: '7', deal_showid: 'CJ1', user_id: '20001',
    endRemark: '已复位', deal_note: '先联系', deal_alarmtime: '2025-03-07 08:00:00', deal_alarmdemo: '门磁报警', deal_cometime: '2025-03-07 08:30:00',
    deal_operalarm: '4', deal_dealactual: 0, deal_dealmemo: 3, deal_userpos: 'p', zonepicurl: 'z', deal_pic: pictures,
  },
  epc: {
    ...signedIn, epc_gpsx: '120.1', epc_gpsy: '30.1', epc_address: '望江路', epc_showid: 'GC1', epc_createtime: 'c', epc_type: '7', epc_note: '正常',
    epc_taskmemo: '安装', epc_date: '2025-03-07', epc_finishtime: '2025-03-07 10:00:00', epc_userpos: '收银台', user_id: '20001', zonepicurl: 'z', epc_pic: pictures,
  },
  repair: {
    ...signedIn, repairs_gpsx: '120.1', repairs_gpsy: '30.1', repairs_address: '望江路', repairs_id: '7', repairs_showid: 'WX1', repairs_createtor: '1005',
    user_id: '20001', repairs_note: '换电池', repairs_createtime: 'c', repairs_reporttime: 'r', repairs_reportman: '陈', repairs_reportmantel: '138',
    repairs_finishtime: '2025-03-07', repairs_badnote: '黑屏', repairs_badmemo: 8, repairs_dealmemo: '0', zonepicurl: 'z', user_string1: '带梯子',
    task_source: 3, repairs_pic: pictures,
  },
  xj: {
    ...signedIn, xj_gpsx: '120.1', xj_gpsy: '30.1', xj_address: '望江路', xj_showid: 'XJ1', xj_createtime: 'c', xj_type: '0', xj_note: '月底前',
    xj_dealmemo: '正常', user_id: '20001', zonepicurl: 'z', task_source: 3, xj_pic: pictures,
  },
}

/**
 * The part that a save and a finish share after their differing keys. The creator is the signed-in
 * account 1004, not the 1005 of the stored order, and the result '0' has become the number 0.
 */
const repairRest = {
  repairs_createtor: '1004', repairs_createtorname: '王小军', servicesp_id: '301', role_id_see: '', repairs_showid: '', user_id: '20001',
  repairs_note: '换电池', repairs_createtime: 'c', repairs_endtime: '', repairs_reporttime: 'r', repairs_reportman: '陈', repairs_reportmantel: '138',
  repairs_repairman: '1004', repairs_finishtime: '2025-03-07', repairs_badnote: '黑屏', repairs_currentobj: 0, repairs_currentrole: '', repairs_badmemo: 8,
  repairs_dealmemo: 0, repairs_userpos: '', repairs_gpstime: '', ...twoPhotos, zonepicurl: 'z', ...spareTexts, user_string1: '带梯子',
}
/**
 * Kept apart from `repairRest` because the keys that tell a save from a finish stand between the
 * two.
 */
const repairArrival = { repairs_gpsx: '120.1', repairs_gpsy: '30.1', repairs_address: '望江路', ...signedIn }
/**
 * Here the creator stays 1005, as the bus kind hands back what it was given. All four `url` keys
 * are present, the empty ones as '', and the pictures travel there while `bus_customerpic` is
 * empty.
 */
const bus = {
  bus_id: '7', bus_showid: 'YW1', bus_createtor: '1005', bus_createtorname: '赵雅琴', bus_contactsname: '王经理', user_id: '', servicesp_id: '301',
  bus_isusing: 1, bus_formStat: 0, role_id_see: 'r', bus_type: 't', bus_name: 'n', bus_customername: '茶馆', bus_customertel: '139', bus_customeraddr: '望江路',
  bus_customer_gpsx: 120.1, bus_customer_gpsy: 30.1, bus_visitingdatetime: '2025-03-07', bus_visitingstate: 2, bus_visitingtype: '3', bus_intcustomer: 0,
  bus_reason: 'why', bus_busman: '1004', bus_currentstep: 's', bus_currentobj: 'o', bus_currentrole: '1004', bus_customerpic: '', bus_gpsx: 'x', bus_gpsy: 'y',
  bus_customerpos: '店内', bus_gpstime: 'g', url1: '/kms/a.jpg', url2: '/kms/c.jpg', url3: '', url4: '', picTime1: '08:01', picTime2: '08:03', picTime3: '',
  picTime4: '', ...noPictures, zonepicurl: '', bus_note: 'note', user_string1: 2, user_string2: '', user_string3: 11, user_string4: '', voice_url: '',
}
/**
 * The type '7' is expected as the number 7, and `epc_createtime` goes out empty although the order
 * holds one.
 */
const epc = {
  epc_gpsx: '120.1', epc_gpsy: '30.1', epc_address: '望江路', ...signedIn, epc_createtor: '1004', epc_createtorname: '王小军', servicesp_id: '301',
  epc_endtime: '', role_id_see: '', epc_showid: 'GC1', epc_note: '正常', epc_createtime: '', epc_type: 7, epc_epcman: '1004', epc_taskmemo: '安装',
  epc_date: '2025-03-07', epc_finishtime: '2025-03-07 10:00:00', epc_userpos: '收银台', epc_gpstime: '', user_id: '20001', epc_currentobj: 0,
  epc_currentrole: '1004', ...twoPhotos, zonepicurl: 'z', ...spareTexts,
}
/**
 * The address leads and the coordinates come much later, after `xj_snbad`. The stored order has no
 * `xj_id`; the '7' matches the `formId` that `recordOf` passes.
 */
const xj = {
  xj_address: '望江路', ...signedIn, xj_id: '7', xj_createtor: '1004', xj_createtorname: '王小军', servicesp_id: '301', xj_formStat: 0, role_id_see: '',
  xj_showid: '', user_id: '20001', xj_note: '月底前', xj_createtime: '', xj_endtime: '', xj_type: 0, xj_xjman: '1004', xj_finishtime: '', xj_plandate: '',
  xj_dealmemo: '正常', xj_repairsmemo: '', xj_usrmemo: '', xj_currentobj: 0, xj_currentrole: '1004', xj_telline: 0, xj_powerline: 0, xj_link: 0, xj_reg23: 0,
  xj_keypad: 0, xj_power: 0, xj_pnlother: 0, xj_zonebad: '', xj_snbad: '', xj_gpsx: '120.1', xj_gpsy: '30.1', xj_userpos: '', xj_gpstime: '', ...twoPhotos,
  zonepicurl: 'z', ...spareTexts,
}

/**
 * The two deal records are written out in full because the coordinates change place: first on a
 * save, after `deal_currentrole` on a finish. For epc and xj a finish is the save with the end
 * position added last. Repair sends `repairs_formStat` on a save, and `form_steprecordex` with
 * `repairs_id` on a finish.
 */
const records: Record<Key, { save: object; finish: object }> = {
  bus: { save: bus, finish: bus },
  deal: {
    save: {
      deal_gpsx: '120.1', deal_gpsy: '30.1', deal_address: '望江路', deal_iscome: '1', turn_up_state: '0', deal_id: '7', form_a100id: '', deal_createtor: '1004',
      deal_createtorname: '王小军', servicesp_id: '301', role_id_see: '', deal_showid: '', user_id: '20001', deal_note1: '已复位',
      deal_alarmtime: '2025-03-07 08:00:00', deal_alarmdemo: '门磁报警', deal_eventtype: '', deal_comeman: '1004', deal_cometime: '2025-03-07 08:30:00',
      deal_operalarm: 4, deal_currentobj: 0, deal_currentrole: '', deal_userpos: 'p', deal_gpstime: '', zonepicurl: 'z', ...twoPhotos, deal_dealactual: 0,
      deal_dealmemo: 3, ...spareTexts,
    },
    finish: {
      deal_address: '望江路', deal_iscome: '1', turn_up_state: '0', deal_id: '7', form_a100id: '', deal_createtor: '1004', deal_createtorname: '王小军',
      servicesp_id: '301', role_id_see: '', deal_showid: '', user_id: '20001', deal_note1: '已复位', deal_alarmtime: '2025-03-07 08:00:00',
      deal_alarmdemo: '门磁报警', deal_eventtype: '', deal_comeman: '1004', deal_cometime: '2025-03-07 08:30:00', deal_operalarm: 4, deal_currentobj: 0,
      deal_currentrole: '', deal_gpsx: '120.1', deal_gpsy: '30.1', deal_userpos: 'p', deal_gpstime: '2025-03-07 09:05:03', zonepicurl: 'z', ...twoPhotos,
      deal_dealactual: 0, deal_dealmemo: 3, ...spareTexts, ...end,
    },
  },
  epc: { save: epc, finish: { ...epc, ...end } },
  repair: {
    save: { ...repairArrival, repairs_formStat: 0, ...repairRest },
    finish: { ...repairArrival, form_steprecordex: '', repairs_id: '7', ...repairRest, ...end },
  },
  xj: { save: xj, finish: { ...xj, ...end } },
}

/**
 * `change` is laid over the form after it has been read, so a test can set values that no stored
 * order gives. Months count from 0, so the 2 in `now` is March, which gives the '2025-03-07
 * 09:05:03' of the deal finish.
 */
const recordOf = (key: Key, finishing: boolean, order = orders[key], change: Partial<HandlingForm> = {}, handler: string | undefined = '1004') =>
  orderDescriptions[key].record({
    formId: '7', order, form: { ...readForm(orderDescriptions[key], order), ...change }, me, handler, finishing,
    opened: { x: '120.2', y: '30.2', address: '杭州' }, now: new Date(2025, 2, 7, 9, 5, 3),
  })

/** As it travels: in order, without what is left out. */
const text = (record: object) => JSON.stringify(record, null, 1)

// The keys come from `orders`, so each kind listed there is tested under its own name.
test.each(Object.keys(orders) as Key[])('%s: the records of a save and of a finish', (key) => {
  // `toBe` on the text also fails when two keys swap places, which `toEqual` on the objects would
  // let pass.
  expect(text(recordOf(key, false))).toBe(text(records[key].save))
  expect(text(recordOf(key, true))).toBe(text(records[key].finish))
})

test('an untouched order says "none chosen" in each kind\'s own way', () => {
  // The order is `{}`, so these values come from the defaults in `read`.
  expect(recordOf('bus', false, {})).toMatchObject({ bus_visitingtype: -1, bus_intcustomer: -1 })
  // With no arrival stored, `deal_iscome` is '2', and the three codes fall back to -1.
  expect(recordOf('deal', false, {})).toMatchObject({ deal_iscome: '2', deal_operalarm: -1, deal_dealactual: -1, deal_dealmemo: -1, deal_cometime: '' })
  // Repair has two markers: 0 means no cause chosen, but -1 means no result chosen, since 0 is a
  // real result there.
  expect(recordOf('repair', false, { repairs_badmemo: 0 })).toMatchObject({ repairs_badmemo: 0, repairs_dealmemo: -1, repairs_gpsx: '', turn_up: '2' })
  expect(recordOf('epc', false, {})).toMatchObject({ epc_type: -1 })
  // Looks at the keys after a trip through JSON, where a value of `undefined` disappears, so
  // `url1` must be absent and not merely empty.
  expect(Object.keys(JSON.parse(text(recordOf('xj', false, {}))))).not.toContain('url1')
})

test('a finish with an acceptance sends the loaded photo times alone', () => {
  // One device with no pictures yet is enough: `record` looks at the number of groups, and whether
  // they are complete is left to the checks.
  const groups = buildGroups([], [{ deviceId: '1', model: 'A', newOrOld: '新', quantity: 1 }])
  const sent = JSON.parse(text(recordOf('epc', true, orders.epc, { groups })))
  // The times keep the slots they were loaded in: 08:03 stays in slot 3, whereas an ordinary
  // record moves it to slot 2.
  expect(sent).toMatchObject({ url4: '', picTime1: '08:01', picTime2: '', picTime3: '08:03' })
  // The stored order does have photos, so a missing `url1` shows that they were held back.
  expect(sent).not.toHaveProperty('url1')
})

/** Each step fills in what the message before asked for. */
const steps: Record<Key, [text: string, ms: number, answer: Partial<HandlingForm>][]> = {
  bus: [
    ['请选择拜访日期', 1000, { bus_visitingdatetime: '2025-03-07' }],
    ['请选择拜访类型', 1000, { bus_visitingtype: 1 }],
    ['请选择客户意向', 1000, { bus_intcustomer: 0 }],
    ['至少上传一张图片', 1000, { photos: [{ path: 'a', time: '' }] }],
  ],
  deal: [
    ['请选择是否到场', 2000, { turnUp: '1' }],
    ['请点击现场签到', 1000, { turnUp: '0' }],
    ['至少上传一张图片', 2000, { photos: [{ path: 'a', time: '' }] }],
    ['请选择处警时间', 2000, { deal_cometime: '2025-03-07 08:00:00' }],
    ['请选择处警分析', 2000, { deal_operalarm: 4 }],
    ['请选择实际警情', 2000, { deal_dealactual: 0 }],
    ['请选择处警结果', 2000, { deal_dealmemo: 3 }],
  ],
  epc: [
    ['请选择是否到场', 2000, { turnUp: '1' }],
    ['请点击现场签到', 1000, { gpsx: '120.1' }],
    ['施工日期不能为空', 1000, { epc_date: '2025-03-07' }],
    ['施工完成日期不能为空', 1000, { epc_finishtime: '2025-03-07 10:00:00' }],
    ['任务描述不能为空', 1000, { epc_taskmemo: '安装' }],
    ['备注不能为空', 1000, { epc_note: '正常' }],
    ['至少上传一张图片', 1000, { groups: buildGroups([], [{ deviceId: '1', model: 'A', newOrOld: '新', quantity: 1 }]) }],
    ['请上传防区图片', 2000, { groups: [], photos: [{ path: 'a', time: '' }] }],
  ],
  repair: [
    ['请选择是否到场', 2000, { turnUp: '1' }],
    ['请点击现场签到', 1000, { turnUp: '0' }],
    ['至少上传一张图片', 2000, { photos: [{ path: 'a', time: '' }] }],
    ['请选择维修完成时间', 2000, { repairs_finishtime: '2025-03-07' }],
    ['请输入故障现象', 2000, { repairs_badnote: '黑屏' }],
    ['请选择故障原因', 2000, { repairs_badmemo: 8 }],
    ['请选择处理结果', 2000, { repairs_dealmemo: 0 }],
  ],
  xj: [
    ['请选择是否到场', 1000, { turnUp: '1' }],
    ['请点击现场签到', 1000, { turnUp: '0' }],
    ['处理结果不能为空', 1000, { xj_dealmemo: ' ' }],
    ['至少上传一张图片', 1000, { photos: [{ path: 'a', time: '' }] }],
  ],
}

// Walks through `steps`, where some answers lead to the next message on purpose. For deal, turning
// up ('1') asks for a sign-in, and '0' removes that demand. For epc, a group without pictures
// satisfies the photo check but fails the one on groups, until a plain photo replaces it.
test.each(Object.keys(steps) as Key[])('%s: what a finish asks for, one after the other', (key) => {
  const description = orderDescriptions[key]
  // Starts from an empty order, so the first check of the kind fails at once.
  const form = readForm(description, {})
  for (const [message, ms, answer] of steps[key]) {
    // Only the first failure counts, as later ones may be open too. `slice(2)` drops the key and
    // the test and leaves the message with its milliseconds.
    expect(failedChecks(description.checks, form)[0]?.slice(2)).toEqual([message, ms])
    // The answer goes in after the message has been checked, so each round sees the form as the
    // rounds before left it.
    Object.assign(form, answer)
  }
  // Once the last answer is in nothing may fail, so a check added to a kind without a step here
  // breaks the test.
  expect(failedChecks(description.checks, form)).toEqual([])
})
