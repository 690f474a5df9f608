/*
 * Takes work orders of five kinds from dispatch through acceptance, sign-in, saving, passing on
 * and transfer to their end. The data lies in one flat record whose field names carry the kind's
 * prefix, and fieldOf and setField add that prefix so the same steps serve all kinds. Three fields
 * steer the flow: formStat (0 while open, 2 once finished), isusing (1 once accepted) and
 * currentrole (the ids of those who may act). dispatch adds an order to the books; the later steps
 * change it in place after checking that it is open and that the account works on it.
 */
import { hasRight, isCustomer, type Account } from './accounts'
import type { State } from '../areas'
import { dateText, numberOn } from './days'
import { findHost } from './hosts'
import type { Host } from './hostsSeed'
import type { WorkArea } from './workAreas'
import { refuse, timeText, type Params, type PushMessage } from '../methods'

export interface OrderKind {
  formtype: string
  prefix: string
  name: string
  /** The first letters of its order numbers. */
  letters: string
  /** `msgType` of its pushes. */
  msgType: string
  /**
   * The right an account needs before workersNamed lets it take this kind of order.
   */
  right: string
  /**
   * The name of the record field that holds the worker ids, not an id itself.
   */
  handler: string
  handlerName: string
  photos: string
}

/**
 * Photos lie under the prefix plus 'pic', such as deal_pic, unless a kind names another field.
 */
const kind = (formtype: string, prefix: string, name: string, letters: string, msgType: string, right: string, handler: string, handlerName: string, photos = `${prefix}pic`): OrderKind =>
  ({ formtype, prefix, name, letters, msgType, right, handler, handlerName, photos })

export const orderKinds = [
  kind('0', 'bus_', '业务单', 'YW', '5', '5104', 'bus_busman', 'bus_busname', 'bus_customerpic'),
  kind('1', 'deal_', '处警单', 'CJ', '3', '5304', 'deal_comeman', 'deal_comemanname'),
  kind('2', 'epc_', '工程单', 'GC', '4', '5204', 'epc_epcman', 'epc_epcmanname'),
  kind('3', 'repairs_', '维修单', 'WX', '7', '5404', 'repairs_repairman', 'repairs_repairmanname'),
  kind('4', 'xj_', '巡检单', 'XJ', '6', '5504', 'xj_xjman', 'xj_xjmanname'),
]
/**
 * Compares as text, so 1 and '1' find the same kind.
 */
export const orderKindOf = (formtype: unknown) =>
  orderKinds.find((known) => known.formtype === String(formtype)) ?? refuse(400, '工单类型错误')

export interface Order {
  id: string
  kind: OrderKind
  workspaceId: string
  /** The flat record that the app reads, its own fields under the prefix of the kind. */
  record: Record<string, any>
}

type Books = Pick<State, 'accounts' | 'hosts' | 'workAreas' | 'orders' | 'orderNumbers'>

/** A field that every kind has under its own prefix. */
export const fieldOf = ({ kind, record }: Order, stem: string) => record[`${kind.prefix}${stem}`]
const setField = ({ kind, record }: Order, stem: string, value: unknown) => { record[`${kind.prefix}${stem}`] = value }

export const isOpen = (order: Order) => fieldOf(order, 'formStat') === 0
/**
 * An order without any isusing value counts as waiting too.
 */
export const isWaiting = (order: Order) => isOpen(order) && fieldOf(order, 'isusing') !== 1
/**
 * Splitting makes whole ids match; a plain text search would find '100' in '1002'.
 */
export const isWorkerOf = (order: Order, accId: string) => String(fieldOf(order, 'currentrole')).split(',').includes(accId)

/**
 * Host orders carry the user_ fields and business orders the bus_ ones. Only a missing field falls
 * through to the next, an empty one is kept.
 */
export const placeOf = ({ record }: Order): string[] =>
  [record.user_name ?? record.bus_customername ?? '', record.user_address ?? record.bus_customeraddr ?? '']

export function notice(order: Order, subject: string): PushMessage {
  const [username, address] = placeOf(order)
  return { msgType: order.kind.msgType, formId: order.id, subject, username, alarmdescribe: address, content: `${username} ${address}`, createTime: fieldOf(order, 'createtime') }
}

/** Every number is given out once. */
export function nextNumber({ orderNumbers }: Pick<Books, 'orderNumbers'>, { letters }: OrderKind, now: Date) {
  // Each kind has its own count per date, starting at 1.
  const key = letters + dateText(now)
  const turn = (orderNumbers.given.get(key) ?? 0) + 1
  orderNumbers.given.set(key, turn)
  return numberOn(letters, now, turn)
}

/**
 * Needs opFlowList to exist already, which dispatch sees to.
 */
function addStep({ record }: Order, op: string, account: Account, at: Date) {
  record.opFlowList.push({ op, operator: account.ainfoRealname, operateTime: timeText(at) })
}

/**
 * Turns comma-separated ids into accounts, in the order sent. One unknown id, a customer or an
 * account without the kind's right refuses the whole list, and so does an empty one, so callers
 * can count on at least one worker.
 */
function workersNamed({ accounts }: Books, { right }: OrderKind, ids: unknown) {
  const workers = String(ids ?? '').split(',').filter(Boolean)
    .map((id) => accounts.find(({ accId }) => accId === id) ?? refuse(400, '处理人员不存在'))
  if (!workers.length) refuse(400, '请选择处理人员')
  if (workers.some((worker) => isCustomer(worker) || !hasRight(worker, right))) refuse(400, '该人员不能处理此类工单')
  return workers
}

/** The step in which an order is handled; before it an older form may still have to dispatch or forward it. */
const handlingStep = ({ formtype }: OrderKind) => (formtype === '0' ? 3 : 2)

function addStepRecord(order: Order, { ainfoRealname }: Account, at: Date) {
  // The list starts here if the record has none yet.
  setField(order, 'steprecord', [...fieldOf(order, 'steprecord') ?? [], { man: ainfoRealname, time: timeText(at) }])
}

/**
 * Hands the order to these workers alone and sets it back to waiting, so a caller that wants it
 * accepted must set isusing afterwards.
 */
function assign(order: Order, workers: Account[]) {
  const ids = workers.map(({ accId }) => accId).join()
  order.record[order.kind.handler] = ids
  order.record[order.kind.handlerName] = workers.map(({ ainfoRealname }) => ainfoRealname).join()
  setField(order, 'currentrole', ids)
  setField(order, 'nextoperatorname', order.record[order.kind.handlerName])
  setField(order, 'isusing', 0)
}

function nearestArea(areas: WorkArea[], lng: number, lat: number) {
  // Measured to the closest corner of an area, in plain degrees, not to its edge.
  const far = ({ area }: WorkArea) => Math.min(...area.map((corner) => Math.hypot(corner.lng - lng, corner.lat - lat)))
  return areas.toSorted((one, other) => far(one) - far(other))[0].spaceId
}

const photoFields = [1, 2, 3, 4].flatMap((slot) => [`url${slot}`, `picTime${slot}`])

/** The app sends photos as flat fields and reads them back from the first entry of a list. */
function keepPhotos({ kind, record }: Order, sent: Params) {
  // Slots without a value are left out. With no photos at all the list still has one entry, an
  // empty object, so reading the first entry works.
  record[kind.photos] = [Object.fromEntries(photoFields.filter((field) => sent[field]).map((field) => [field, sent[field]]))]
  for (const slot of [1, 2, 3, 4]) record[`picTime${slot}`] = sent[`picTime${slot}`] ?? ''
}

/**
 * Also matches picGps1 to picGps4, which keepPhotos doesn't store, so they never enter the record
 * through the general copy.
 */
const isPhotoField = (field: string) => /^(url|picTime|picGps)[1-4]$/.test(field)

const hostFields = (host: Host) => ({
  user_id: host.userId, user_name: host.userName, user_platid: host.userPlatid, user_address: host.userAddress,
  user_gpsx: host.userGpsx, user_gpsy: host.userGpsy, zonepicurl: host.fileUrl,
})

export function dispatch(books: Books, kind: OrderKind, sent: Params, author: Account, at: Date) {
  // Workers and host are checked before a number is drawn, so a refusal here uses none up.
  const workers = workersNamed(books, kind, sent[kind.handler])
  const host = kind.formtype === '0' ? undefined : findHost(books, sent.user_id) ?? refuse(400, '请选择主机')
  // A number sent along wins over a new one. Sending the same numbered form twice is then caught
  // below, and only one order comes of it.
  const number = String(sent[`${kind.prefix}showid`] || nextNumber(books, kind, at))
  if (books.orders.some((order) => fieldOf(order, 'showid') === number)) refuse(409, '该工单已派出，请勿重复提交')

  const id = String(++books.orderNumbers.lastId)
  // In the record the host's fields come after the sent ones and replace them. A business order
  // has no host, so its area is the one nearest to the customer's coordinates.
  const order: Order = {
    id,
    kind,
    workspaceId: host?.workspaceId ?? nearestArea(books.workAreas, Number(sent.bus_customer_gpsx), Number(sent.bus_customer_gpsy)),
    record: {
      ...Object.fromEntries(Object.entries(sent).filter(([field]) => !isPhotoField(field))),
      turn_up_state: '2',
      opFlowList: [],
      ...host && {
        ...hostFields(host),
        user_contactsname: host.userContactsname,
        user_contactsphone: host.userContactsphone,
        user_contactsphone2: host.userContactsphone2,
        store_no: host.storeNo,
        user_string4: host.storeNo,
      },
    },
  }
  const { record } = order
  // Written after the sent fields, so number, author, time and state are the server's even if the
  // form names them. The order starts at the handling step, 3 for business orders and 2 for the
  // rest, which leaves passOn nothing to do.
  for (const [stem, value] of Object.entries({
    id, showid: number, createtor: author.accId, createtorname: author.ainfoRealname, createtime: timeText(at), formStat: 0, currentstep: handlingStep(kind),
  })) setField(order, stem, value)
  if (['3', '4'].includes(kind.formtype)) record.sendType = workers.length > 1 ? '多人单' : '单人单'
  keepPhotos(order, sent)
  assign(order, workers)
  addStep(order, '派单', author, at)
  addStepRecord(order, author, at)
  books.orders.push(order)
  return order
}

function mustWork(order: Order, account: Account) {
  // The state is checked first, so on a finished order everyone gets 409, whether they worked on
  // it or not.
  if (!isOpen(order)) refuse(409, '工单已结束')
  if (!isWorkerOf(order, account.accId)) refuse(403, '您不是该工单的处理人员')
}

export function accept(order: Order, account: Account, at: Date) {
  mustWork(order, account)
  // Acceptance holds for the whole order: of several workers the first accepts for all, and the
  // next gets this refusal.
  if (!isWaiting(order)) refuse(409, '工单已被接单')
  setField(order, 'isusing', 1)
  addStep(order, '接单', account, at)
}

/** The older forms know no acceptance: who works on an order has accepted it. */
function mustHandle(order: Order, account: Account, at: Date) {
  mustWork(order, account)
  // Accepting through accept also logs the step, so saving a waiting order leaves 接单 and then 暂存
  // in its flow.
  if (isWaiting(order)) accept(order, account, at)
}

export function signIn(order: Order, account: Account, { turnUp, turnUpState, gpsX, gpsY, gpsAddress }: Params, at: Date) {
  mustWork(order, account)
  // Unlike saving, signing in doesn't accept the order on the side.
  if (isWaiting(order)) refuse(409, '请先接单')
  order.record[order.kind.formtype === '1' ? 'deal_iscome' : 'turn_up'] = String(turnUp)
  order.record.turn_up_state = String(turnUpState)
  setField(order, 'gpsx', String(gpsX ?? ''))
  setField(order, 'gpsy', String(gpsY ?? ''))
  setField(order, 'address', gpsAddress ?? '')
  addStep(order, String(turnUpState) === '1' ? '异常签到' : '签到', account, at)
}

/** What stays the server's own, whatever a handling record says about it. */
const ownStems = ['id', 'showid', 'createtor', 'createtorname', 'createtime', 'isusing', 'formStat', 'currentrole', 'currentobj', 'currentstep', 'steprecord', 'nextoperatorname']
/**
 * Unlike the stems above, these names have no kind prefix and are matched whole.
 */
const ownFields = /^(user_(id|name|platid|address|gps[xy]|contacts\w*|string4)|store_no|zonepicurl|opFlowList|sendType|servicesp_id)$/

/**
 * Copies whatever a form sends, known or not, except the server's own fields and the photos, which
 * go through keepPhotos.
 */
function take(order: Order, sent: Params) {
  const { kind, record } = order
  const own = new Set([...ownStems.map((stem) => kind.prefix + stem), kind.handler, kind.handlerName, kind.photos])
  for (const [field, value] of Object.entries(sent)) {
    if (!own.has(field) && !ownFields.test(field) && !isPhotoField(field)) record[field] = value
  }
}

/** An older form's step before the handling: it names who goes on, and nobody has to accept the order then. */
export function passOn(books: Books, order: Order, account: Account, sent: Params, at: Date) {
  mustWork(order, account)
  const { kind, record } = order
  const step = fieldOf(order, 'currentstep')
  // A business order can be passed on at steps 1 and 2, the other kinds only at step 1.
  if (step >= handlingStep(kind)) refuse(409, '工单已派出')
  // Two lists are read: of the handlers only the first is kept, while all those in currentrole go
  // on with the order.
  const [handler] = workersNamed(books, kind, sent[kind.handler])
  const next = workersNamed(books, kind, sent[`${kind.prefix}currentrole`])
  const host = kind.formtype === '0' ? undefined : findHost(books, sent.user_id) ?? refuse(400, '请选择主机')
  take(order, sent)
  // take skips the host's fields, so they are filled from the host that was looked up, not from
  // the form.
  if (host) Object.assign(record, hostFields(host))
  // The order of these lines matters: assign writes the next workers into the handler fields and
  // sets isusing to 0, and the lines below then put the handler back and mark the order as
  // accepted.
  assign(order, next)
  record[kind.handler] = handler!.accId
  record[kind.handlerName] = handler!.ainfoRealname
  setField(order, 'currentstep', step + 1)
  setField(order, 'isusing', 1)
  addStep(order, step === 1 ? '派单' : '转发', account, at)
  addStepRecord(order, account, at)
}

/**
 * Serves both storing in between and finishing; accepts a waiting order first.
 */
export function save(order: Order, account: Account, sent: Params, at: Date, finishing = false) {
  mustHandle(order, account, at)
  const { kind, record } = order
  take(order, sent)
  // The visit to a business customer may bring a picture of the place, or take it away. Visits of state 2 come from a form that has none.
  if (kind.formtype === '0' && 'zonepicurl' in sent && String(sent.bus_visitingstate) !== '2') record.zonepicurl = sent.zonepicurl
  // Copied even when the note is empty, so clearing it clears the remark.
  if ('deal_note1' in sent) record.endRemark = sent.deal_note1
  // An order whose acceptance holds the photos ends without naming its own again.
  if (!finishing || photoFields.some((field) => field.startsWith('url') && sent[field])) keepPhotos(order, sent)
  // Once formStat is 2 the order is no longer open, and every later step on it is refused by
  // mustWork.
  if (finishing) {
    setField(order, 'formStat', 2)
    addStepRecord(order, account, at)
  }
  addStep(order, finishing ? '处理结束' : '暂存', account, at)
}

export function transfer(books: Books, order: Order, account: Account, executeid: unknown, at: Date) {
  // Whoever passes a waiting order on accepts it first; assign then makes it wait again for the
  // new workers, and the old ones lose access unless named again.
  mustHandle(order, account, at)
  const workers = workersNamed(books, order.kind, executeid)
  assign(order, workers)
  addStep(order, `转单给${order.record[order.kind.handlerName]}`, account, at)
  return workers
}
