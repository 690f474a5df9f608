/*
 * Builds the record that is posted about an order of a given kind. Each kind has a template in
 * `blanks` that fixes both the order of the fields and their default values, and `orderRecord`
 * lays the author and the caller's values over it. Because a key keeps the place where it first
 * appeared, the later layers change values without moving fields. The templates are shared by all
 * calls, and each call spreads them into a new object.
 */
import type { Account } from '@/common/server/session'
import type { OrderKind } from '@/domain/orderKinds'

type Values = Record<string, unknown>

/**
 * These fields are posted even when nothing was entered, as empty texts, whereas those from
 * `perhaps` are left out until a value is given.
 */
const blank = (...names: string[]): Values => Object.fromEntries(names.map((name) => [name, '']))
/** Keeps the place of fields that only some records have. */
const perhaps = (...names: string[]): Values => Object.fromEntries(names.map((name) => [name, undefined]))

const slots = [1, 2, 3, 4]
/**
 * The stem runs outside and the slot inside, so the fields come as url1 to url4, then picTime1 to
 * picTime4, then picGps1 to picGps4. Swapping the two loops would keep the names but change the
 * order of the signed text.
 */
const photos = blank(...['url', 'picTime', 'picGps'].flatMap((stem) => slots.map((slot) => stem + slot)))
const spareTexts = blank('user_string1', 'user_string2', 'user_string3', 'user_string4', 'voice_url')

/** Every field of a kind's record in the order in which the server is used to them, with what stands there unless told. */
const blanks: Record<OrderKind['key'], Values> = {
  bus: {
    ...perhaps('bus_id', 'bus_showid', 'bus_rereason'),
    ...blank('bus_createtor', 'bus_createtorname', 'bus_contactsname', 'user_id', 'servicesp_id'),
    bus_isusing: 0,
    bus_formStat: 0,
    ...blank('role_id_see', 'bus_type', 'bus_name', 'bus_customername', 'bus_customertel', 'bus_customeraddr', 'bus_visitingdatetime'),
    ...perhaps('bus_visitingstate', 'bus_visitingtype', 'bus_intcustomer'),
    ...blank('bus_reason', 'bus_busman'),
    bus_currentstep: 0,
    bus_currentobj: 0,
    ...blank('bus_currentrole', 'bus_customerpic', 'bus_gpsx', 'bus_gpsy', 'bus_customerpos', 'bus_gpstime', 'bus_customer_gpsx', 'bus_customer_gpsy'),
    ...photos,
    ...blank('zonepicurl', 'bus_note'),
    ...spareTexts,
  },
  deal: {
    ...perhaps('deal_id'),
    ...blank('form_a100id', 'deal_createtor', 'deal_createtorname', 'servicesp_id', 'role_id_see'),
    ...perhaps('deal_showid', 'user_id', 'deal_note', 'deal_note1', 'deal_alarmtime', 'deal_alarmdemo'),
    deal_eventtype: '',
    deal_iscome: 0,
    ...perhaps('deal_comeman'),
    ...blank('deal_cometime', 'deal_operalarm'),
    deal_currentobj: 0,
    ...blank('deal_currentrole', 'deal_gpsx', 'deal_gpsy', 'deal_userpos', 'deal_gpstime', 'zonepicurl'),
    ...photos,
    ...perhaps('deal_dealactual'),
    deal_dealmemo: '',
    ...spareTexts,
  },
  epc: {
    ...blank('epc_createtor', 'epc_createtorname', 'servicesp_id', 'epc_endtime', 'role_id_see'),
    ...perhaps('epc_showid'),
    ...blank('epc_note', 'epc_createtime'),
    ...perhaps('epc_type', 'epc_epcman'),
    ...blank('epc_taskmemo', 'epc_date', 'epc_finishtime', 'epc_gpsx', 'epc_gpsy', 'epc_userpos', 'epc_gpstime'),
    ...perhaps('user_id'),
    epc_currentobj: 0,
    epc_currentrole: '',
    ...photos,
    zonepicurl: '',
    ...spareTexts,
  },
  repair: {
    ...perhaps('form_steprecordex', 'repairs_id', 'repairs_formStat'),
    ...blank('repairs_createtor', 'repairs_createtorname', 'servicesp_id', 'role_id_see'),
    ...perhaps('repairs_showid', 'user_id'),
    ...blank('repairs_note', 'repairs_createtime', 'repairs_endtime'),
    ...perhaps('repairs_reporttime', 'repairs_rereason', 'expectTime', 'repairsRepairsImg', 'repairs_reportman', 'repairs_reportmantel', 'repairs_repairman'),
    ...blank('repairs_finishtime', 'repairs_badnote'),
    repairs_currentobj: 0,
    ...blank('repairs_currentrole', 'repairs_badmemo', 'repairs_dealmemo'),
    ...perhaps('task_source'),
    ...blank('repairs_gpsx', 'repairs_gpsy', 'repairs_userpos', 'repairs_gpstime'),
    ...photos,
    zonepicurl: '',
    ...spareTexts,
  },
  xj: {
    ...perhaps('xj_id'),
    ...blank('xj_createtor', 'xj_createtorname', 'servicesp_id'),
    xj_formStat: 0,
    role_id_see: '',
    ...perhaps('xj_showid', 'user_id'),
    ...blank('xj_note', 'xj_createtime', 'xj_endtime'),
    ...perhaps('task_source', 'xj_type', 'xj_xjman'),
    ...blank('xj_finishtime', 'xj_plandate', 'xj_dealmemo', 'xj_repairsmemo', 'xj_usrmemo'),
    xj_currentobj: 0,
    xj_currentrole: '',
    xj_telline: 0,
    xj_powerline: 0,
    xj_link: 0,
    xj_reg23: 0,
    xj_keypad: 0,
    xj_power: 0,
    xj_pnlother: 0,
    ...blank('xj_zonebad', 'xj_snbad', 'xj_gpsx', 'xj_gpsy', 'xj_userpos', 'xj_gpstime'),
    ...photos,
    zonepicurl: '',
    ...spareTexts,
  },
}

/**
 * What is posted about an order; fields that are undefined are left out. Their order is part of the signed text:
 * some writers name a few fields first.
 */
export function orderRecord({ key, prefix }: OrderKind, me: Account, values: Values, first: string[] = []): Values {
  // With the prefix `xj_` this gives `xj_createtor` and `xj_createtorname`. The templates already
  // hold these names, so the author fills places that exist and adds none at the end.
  const author = { [`${prefix}createtor`]: me.accId, [`${prefix}createtorname`]: me.ainfoRealname, servicesp_id: me.servicespId }
  // The last layer wins: `values` can replace the author and the defaults, and an `undefined` in
  // it takes a default field out of what is posted. A name in `first` moves to the front even
  // though its value comes later: with `xj_note` there, it stands before `xj_id` and still gets
  // its text from `values`. A field that no layer before `values` knows goes to the end, in the
  // caller's order.
  return { ...perhaps(...first), ...blanks[key], ...author, ...values }
}
