/*
 * Answers the requests about work orders: listing, reading, dispatching, accepting, signing in,
 * submitting, transferring and reminding, plus the acceptance checks kept beside them. The methods
 * find the order, check the account where that is done here, and leave changes of an order's stage
 * to orderLife. Messages are pushed after such a change has gone through, so a refused request
 * sends none. Lists share one path: filter state.orders, sort a copy, then cut out a page. Orders
 * live in the shared state, and the replies hand out their records.
 */
import { hasRight, isCustomer, type Account } from './accounts'
import type { State } from '../areas'
import { dictionaries } from './dictionary'
import { holds, pageOf, refuse, type Methods, type Params, type Queries } from '../methods'
import {
  accept, dispatch, fieldOf, isOpen, isWaiting, isWorkerOf, nextNumber, notice, orderKindOf, orderKinds, passOn, placeOf, save, signIn, transfer,
  type Order, type OrderKind,
} from './orderLife'
import { membershipsOf } from './staff'

export { seed } from './orderSeeds'

/**
 * Ids are compared as text, since requests may send numbers. The kind must match too, so a right
 * id with the wrong formtype is not found.
 */
const orderOf = (state: State, formtype: unknown, id: unknown) =>
  state.orders.find((order) => order.id === String(id) && order.kind.formtype === String(formtype)) ?? refuse(404, '工单不存在')

/** The orders that wait for an account to accept them, newest first. */
const ordersWaitingFor = (state: State, accId: string) =>
  newestFirst(state.orders.filter((order) => isWaiting(order) && isWorkerOf(order, accId)))

/** Rows for the home screen: the newest waiting order of each kind, and how many wait. */
export const orderNotices = (state: State, { accId }: Account) => orderKinds.flatMap(({ formtype, msgType }) => {
  // The waiting orders arrive newest first, so the first is the one to show. The count adds it
  // back: three waiting orders leave two others and give 3.
  const [newest, ...others] = ordersWaitingFor(state, accId).filter(({ kind }) => kind.formtype === formtype)
  // An empty list makes flatMap leave the kind out altogether.
  if (!newest) return []
  return { dopeType: msgType, userNameAndAddress: placeOf(newest).join(' '), createTime: fieldOf(newest, 'createtime'), formNumber: others.length + 1 }
})

/**
 * Creation times are compared as text, and equal ones fall back to the higher id, compared as a
 * number so that 10 ranks above 9. The result is a copy, so state.orders keeps its own order.
 */
const newestFirst = (orders: Order[]) =>
  orders.toSorted((one, other) => String(fieldOf(other, 'createtime')).localeCompare(fieldOf(one, 'createtime')) || Number(other.id) - Number(one.id))

/**
 * With slashes a date without a time is read as local time, whereas the dashed form would count as
 * UTC. A missing or unreadable text gives NaN.
 */
const moment = (text: unknown) => new Date(String(text).replaceAll('-', '/')).getTime()

/**
 * Both ends are included, and an absent one leaves that side open. With no bounds even a missing
 * value passes, but with one bound it fails, because NaN compares false with everything.
 */
function within(value: unknown, start: unknown, end: unknown) {
  if (!start && !end) return true
  const time = moment(value)
  return time >= (start ? moment(start) : -Infinity) && time <= (end ? moment(end) : Infinity)
}

function matches(order: Order, { keyword, starttime, endtime }: Params) {
  const { kind, record } = order
  // Missing fields become empty text before the search, otherwise a keyword could match the word
  // "undefined".
  return within(fieldOf(order, 'createtime'), starttime, endtime)
    && holds(keyword, ...[fieldOf(order, 'showid'), record[kind.handlerName], record.user_platid, record.store_no, ...placeOf(order)].map((text) => String(text ?? '')))
}

/**
 * Keyed by the formstate of a request: 0 waits for acceptance, 1 is in hand, 2 is over.
 */
const stateTests: Record<string, (order: Order) => boolean> = {
  0: isWaiting,
  // Waiting orders are taken out here so that they do not show under two states.
  1: (order) => isOpen(order) && !isWaiting(order),
  2: (order) => !isOpen(order),
}

/** "repairs_expecttime desc": a fixed choice of columns, newest dispatch first otherwise. */
function sorted(orders: Order[], column: unknown) {
  // Any other column or direction fails the pattern, and the empty array leaves name undefined.
  const [, name, direction] = /^repairs_(expecttime|createtime) (asc|desc)$/.exec(String(column ?? '')) ?? []
  // Already a copy, so it may be sorted in place below. That sort is stable, which keeps rows with
  // equal keys newest first.
  const rows = newestFirst(orders)
  if (!name) return rows
  const key = ({ record }: Order): string => (name === 'expecttime' ? record.expectTime : record.repairs_createtime) || ''
  const turn = direction === 'asc' ? 1 : -1
  // Rows without a time go last in both directions, as this comparison comes before the direction
  // is applied. A blank against a date gives 1 - 0, which puts the blank behind.
  return rows.sort((one, other) => Number(!key(one)) - Number(!key(other)) || turn * key(one).localeCompare(key(other)))
}

/**
 * start counts pages from zero and pageOf() from one, so start 2 asks for page 3. The total counts
 * the rows before paging.
 */
const listReply = (orders: Order[], { start, limit }: Params) =>
  ({ form: pageOf(orders, Number(start ?? 0) + 1, limit).map(({ record }) => record), totalcount: orders.length })

/**
 * A customer reads an order only if its host belongs to that customer's account. Other accounts
 * pass at the first test.
 */
function mayRead(order: Order, account: Account, state: State) {
  return !isCustomer(account) || state.hosts.some(({ userId, accId }) => userId === order.record.user_id && accId === account.accId)
}

/**
 * Refuses by throwing, so callers just go on to the next line when it returns.
 */
function mayDispatch(account: Account, kind: OrderKind) {
  if (isCustomer(account) || !hasRight(account, kind.right)) refuse(403, '没有权限')
}

/**
 * Forms arrive as an object or as JSON text, and an absent one counts as empty. Text that is not
 * valid JSON throws.
 */
const recordOf = (formjson: unknown): Params => typeof formjson === 'string' ? JSON.parse(formjson) : formjson ?? {}

export const methods: Methods = {
  form_api_getFormListByCondition: {
    answer(params, { state, account }) {
      // Accepts one id, a list or nothing. Blank ids are dropped, so [''] means no filter by area.
      const chosen = [params.workspaceIds ?? []].flat().map(String).filter(Boolean)
      const areas = membershipsOf(state, account.accId).map(({ workspaceId }) => workspaceId)
      // A formstate outside the table, or none at all, lets orders of every state through.
      const inState = stateTests[String(params.formstate)] ?? (() => true)
      // isWork 1 shows the orders of the account's areas, whoever handles them. Otherwise the
      // account must be a worker of the order.
      const rows = state.orders.filter((order) => order.kind.formtype === String(params.formtype)
        && (String(params.isWork) === '1' ? areas.includes(order.workspaceId) : isWorkerOf(order, account.accId))
        && (!chosen.length || chosen.includes(order.workspaceId))
        && inState(order)
        && matches(order, params)
        && within(order.record.expectTime, params.expectStarttime, params.expectEndtime))
      return listReply(sorted(rows, params.orderColumn), params)
    },
  },

  form_api_getSendFormListByCondition: {
    answer(params, { state, account }) {
      // This list knows two states: formstate 1 asks for orders that are over, and anything else
      // for open ones, whether waiting or in hand.
      const rows = state.orders.filter((order) => order.kind.formtype === String(params.formtype)
        && fieldOf(order, 'createtor') === account.accId
        && isOpen(order) === (String(params.formstate) !== '1')
        && matches(order, params))
      return listReply(newestFirst(rows), params)
    },
  },

  form_api_getOneForm: {
    answer({ formtype, formid }, { state, account }) {
      const order = orderOf(state, formtype, formid)
      if (!mayRead(order, account, state)) refuse(403, '没有权限')
      return order.record
    },
  },

  form_api_findFormShowId: {
    answer({ formtype }, { state, account, now }) {
      const kind = orderKindOf(formtype)
      // The right is checked before a number is asked for, so a refused account leaves the
      // numbering alone.
      mayDispatch(account, kind)
      return { showid: nextNumber(state, kind, now) }
    },
  },

  form_api_SendForm: {
    answer({ formtype, formjson }, { state, account, now, push }) {
      const kind = orderKindOf(formtype)
      mayDispatch(account, kind)
      const order = dispatch(state, kind, recordOf(formjson), account, now)
      // The handler may hold several ids, so '1004,1003' sends two messages. It is read from the
      // record that dispatch() returned, not from the form.
      for (const worker of order.record[kind.handler].split(',')) push(worker, notice(order, `您有新的${kind.name}`))
      return { formid: order.id }
    },
  },

  form_api_RecieveForm: {
    answer({ formtype, formid, receiveGpsx, receiveGpsy, receiveGpsAddress }, { state, account, now }) {
      const order = orderOf(state, formtype, formid)
      // Must come first: accept() throws for someone who is not a worker of the order, and the
      // position is then not written.
      accept(order, account, now)
      Object.assign(order.record, { receiveGpsx, receiveGpsy, receiveGpsAddress })
    },
  },

  form_api_signInForm: {
    answer(params, { state, account, now }) {
      // This request spells its keys formType and formId, unlike the others here.
      signIn(orderOf(state, params.formType, params.formId), account, params, now)
    },
  },

  form_api_submitForm: {
    answer({ formtype, formid, subtype, operate, isover, formjson }, { state, account, now, push }) {
      const order = orderOf(state, formtype, formid)
      // Subtype 0 with isover 0 hands the order to the next step. Otherwise it is saved, and it
      // stays open only for subtype 2 with operate 1 or none. Subtype 0 without isover therefore
      // ends the order, as does subtype 2 with operate 0.
      if (String(subtype) === '0' && String(isover) === '0') {
        passOn(state, order, account, recordOf(formjson), now)
        // Read after passOn(), so that the message goes to those who now hold the order.
        for (const worker of String(fieldOf(order, 'currentrole')).split(',')) push(worker, notice(order, `您有新的${order.kind.name}`))
      } else save(order, account, recordOf(formjson), now, !(String(subtype) === '2' && String(operate ?? '1') === '1'))
    },
  },

  form_api_formTransfer: {
    answer({ formtype, formid, executeid }, { state, account, now, push }) {
      const order = orderOf(state, formtype, formid)
      // transfer() returns the accounts that received the order, and each gets its own message.
      for (const { accId } of transfer(state, order, account, executeid, now)) {
        push(accId, notice(order, `${account.ainfoRealname}转给您一张${order.kind.name}`))
      }
    },
  },

  /** What the office has set up for the steps of a kind; the older repair form takes its causes from here. */
  flow_api_getFlowInfo: {
    answer({ formtype }) {
      const causes = String(formtype) === '3' ? dictionaries[3].repairsFaultReason : []
      // Causes are written as code;desc and joined by commas, in the form 1;x,2;y. A kind other
      // than 3 gets an empty text.
      const dataSource = causes.map(({ code, desc }) => `${code};${desc}`).join()
      // The causes sit in the second step, and the first is an empty place that keeps them there.
      return { flow: { stepApilist: [{ stepFieldApiList: [] }, { stepFieldApiList: [{ name: 'repairs_badmemo', dataSource }] }] } }
    },
  },

  form_api_formRemind: {
    answer({ formtype, formid }, { state, account, push }) {
      const order = orderOf(state, formtype, formid)
      // Only the sender may remind, and only while the order waits. Once it is accepted the
      // request is refused, so nobody is urged to accept it again.
      if (fieldOf(order, 'createtor') !== account.accId) refuse(403, '只能催办自己派出的工单')
      if (!isWaiting(order)) refuse(409, '工单已被接单')
      for (const worker of String(fieldOf(order, 'currentrole')).split(',')) push(worker, notice(order, `请尽快接单：${order.kind.name}`))
    },
  },

  form_check_create: {
    answer({ formCheck }, { state, account }) {
      const check = recordOf(formCheck)
      // The check names its order by number and not by id, so the search runs over all kinds.
      const order = state.orders.find((known) => fieldOf(known, 'showid') === check.form_showid) ?? refuse(404, '工单不存在')
      if (!isOpen(order) || !isWorkerOf(order, account.accId)) refuse(403, '您不是该工单的处理人员')
      // There is one check for each order number: storing again replaces the former one. Without a
      // state the check counts as Accepted, which is how a kept draft becomes one that waits for
      // acceptance.
      state.orderChecks.set(check.form_showid, {
        form_showid: check.form_showid,
        form_type: check.form_type,
        check_info: check.check_info,
        checkStatus: check.checkStatus || 'Accepted',
      })
    },
  },
}

export const queries: Queries = {
  formCheck_info({ form_showid }, { state }) {
    // An order without a check gives an empty object rather than a refusal, so a form can be
    // opened before anything is stored.
    const check = state.orderChecks.get(String(form_showid))
    return check ? { checkInfo: check.check_info, checkStatus: check.checkStatus } : {}
  },
}
