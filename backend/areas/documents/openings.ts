/*
 * Brings a site from finished engineering work into service. Accepting the work orders, submitting
 * the record and approving it are the stages, and the last one puts the site and its hosts into
 * service and moves the contract on. Three things advance side by side and have to agree: the step
 * of the opening, the processNode of the site and the check status kept in state.orderChecks.
 * Returning a work order leads the other way and tells its workers. The effect that starts service
 * and the reading of a stored record are shared with resumptions.
 */
import type { State } from '../../areas'
import { hasRight, type Account } from '../accounts'
import { findHost, hostsOfSite } from '../hosts'
import { findSite, siteDevicesOf } from '../sites'
import { awaitsOpening } from '../sitesSeed'
import { refuse, timeText, type Methods, type Params, type Queries } from '../../methods'
import { fieldOf, isOpen, notice, type Order } from '../orderLife'
import { addKinds, begin, documentNamed, documentsOfSite, isOver, listOf, move, put, submit, waitsFor, type Document, type Step } from './life'
import { ago, siteRecord } from './samples'

/** The end of an opening and of a resumption. */
export const takeIntoService: Step['effect'] = ({ storeNo, data }, { state }) => {
  // `data.openTime` has to be a bare date, since the time is appended: 2024-05-01 becomes
  // 2024-05-01 00:00:00.
  const site = findSite(state, storeNo)
  // The node is assigned outright instead of through comeTo, because a resumed site may stand at
  // 602, and comeTo would not take it down to 601.
  if (site) Object.assign(site, { processNode: '601', openTime: `${data.openTime} 00:00:00` })
  for (const host of hostsOfSite(state, storeNo)) Object.assign(host, { openState: '0', openTime: `${data.openTime} 00:00:00` })
}

/** A site's own stages only go forward here. */
function comeTo(state: State, storeNo: string, node: string) {
  // Nodes are strings but are compared as numbers. A site at 301 asked to come to 401 moves; one
  // already at 501 stays there, so a stage that is passed twice does no harm. An unknown site is
  // ignored.
  const site = findSite(state, storeNo)
  if (site && Number(site.processNode) < Number(node)) site.processNode = node
}

/** Begun by the contract, once the site is equipped. */
addKinds({
  opening: {
    type: 'Storefront', letters: 'KT', name: '网点开通', voided: 'sf_info_open_cancel',
    steps: {
      new: { text: '', turn: 'applicant', to: { begin: 'sf_info_open' } },
      sf_info_open: { text: '待提交', turn: 'applicant', to: { accept: 'sf_info_open', hand: 'sf_info_open', submit: 'sf_info_open_approve' } },
      sf_info_open_approve: {
        text: '待审批', turn: 'office', to: { pass: 'sf_info_open_finish', refuse: 'sf_info_open_refuse' },
        // This step is entered again when a refused opening is resubmitted; comeTo then finds the
        // site at 501 and changes nothing.
        effect: ({ storeNo }, { state }) => comeTo(state, storeNo, '501'),
      },
      sf_info_open_refuse: { text: '被退回', turn: 'applicant', to: { hand: 'sf_info_open_refuse', submit: 'sf_info_open_approve' } },
      sf_info_open_finish: {
        text: '已开通',
        effect(opening, by) {
          // The `!` is for the type alone: Step['effect'] may be undefined, but this constant is
          // always a function.
          takeIntoService!(opening, by)
          // The contract of the site is found by its step, sf_build. If there is none, the opening
          // still finishes and no contract is moved.
          const contract = by.state.documents.find(({ storeNo, step }) => storeNo === opening.storeNo && step === 'sf_build')
          // The visit is copied with office set, so this move counts as the office's whatever the
          // visit itself says.
          if (contract) move({ ...by, office: true }, contract, 'open', { told: '网点已开通' })
        },
      },
      sf_info_open_cancel: { text: '已作废' },
    },
  },
})

/** The flag comes under another name than it goes. */
export const storedRecord = ({ data }: Document): Params => ({ ...data, isMonitorAccount: data.is_monitor_account ?? 0 })

/** By its `id` when there is one: a site may have been opened before. */
const openingOf = (state: State, storeNo: unknown, id?: unknown) =>
  id ? documentNamed(state, 'opening', id) : documentsOfSite(state, 'opening', storeNo)[0] ?? refuse(404, '该网点没有开通流程')

/** What the list of openings shows an account: before them, the sites that it still has to describe. */
const listedFor = ({ accId }: Account) => (document: Document) => document.kind === 'opening'
  ? !isOver(document) && [document.handler, document.creator].includes(accId)
  : document.step === 'sf_info' && document.handler === accId

/**
 * Narrower than the list: a document has to be listed for the account and also wait for it.
 */
export const counts = {
  storeOpen: (state: State, account: Account) => state.documents.filter((document) => listedFor(account)(document) && waitsFor(document, account)).length,
}

/** The engineering work on a site, newest first. */
const engineeringOrders = (state: State, storeNo: unknown) =>
  state.orders.filter(({ kind, record }) => kind.formtype === '2' && record.store_no === String(storeNo) && record.epc_formStat !== 3).toReversed()

/**
 * Checks are kept apart from the orders, keyed by the `showid` field. An order that was never
 * checked has no entry here.
 */
const acceptanceOf = (state: State, order: Order) => state.orderChecks.get(fieldOf(order, 'showid'))
function accept(state: State, order: Order, checkStatus: string) {
  const form_showid = fieldOf(order, 'showid')
  // The order of the spreads matters: an earlier entry overrides the defaults, so its check_info
  // survives, and the new checkStatus overrides the earlier one.
  state.orderChecks.set(form_showid, { form_showid, form_type: order.kind.formtype, check_info: {}, ...acceptanceOf(state, order), checkStatus })
}

/**
 * Looks at orders of formtype 2 only, so the id of another kind of order is answered with 404.
 */
const orderById = (state: State, id: unknown) =>
  state.orders.find((order) => order.kind.formtype === '2' && order.id === String(id)) ?? refuse(404, '工单不存在')

export const methods: Methods = {
  storefront_query_app_openProcessList: {
    answer: (params, visit) => listOf(visit, params, listedFor(visit.account)),
  },

  form_check_OfflineAccepted: {
    answer({ id }, visit) {
      const { state, account } = visit
      const { record } = orderById(state, id)
      // Whichever order is named, it serves only to find the site; what follows is about all the
      // engineering orders of that site.
      const opening = openingOf(state, record.store_no)
      if (opening.handler !== account.accId) refuse(403, '您不是该网点开通的处理人')
      const orders = engineeringOrders(state, record.store_no)
      // One open order holds up the whole site, and this is tested before anything is written.
      if (orders.some(isOpen)) refuse(409, '存在未完成工单，无法处理')
      // A repeated call ends here without moving the opening again. A single order that is not
      // CentreAccepted, say one returned since, lets the call go on. `every` also holds for an
      // empty list.
      if (orders.every((order) => acceptanceOf(state, order)?.checkStatus === 'CentreAccepted')) return
      move(visit, opening, 'accept', { told: '施工核实通过' })
      for (const order of orders) accept(state, order, 'CentreAccepted')
      // Sites already past 401 keep their node.
      comeTo(state, opening.storeNo, '401')
    },
  },

  form_check_return: {
    answer({ id, message }, { state, account, now, push }) {
      const order = orderById(state, id)
      if (!String(message ?? '')) refuse(400, '请输入工单退回原因')
      // Only finished work can be returned; the reason was asked for first, as it goes into both
      // the order's history and the messages.
      if (isOpen(order)) refuse(409, '工单尚未完成')
      accept(state, order, 'Returned')
      order.record.epc_formStat = 0
      order.record.opFlowList.push({ op: `验收退回：${message}`, operator: account.ainfoRealname, operateTime: timeText(now) })
      // `currentrole` may name several workers separated by commas, and each gets a message of
      // their own.
      for (const worker of String(fieldOf(order, 'currentrole')).split(',')) push(worker, { ...notice(order, '工程单被退回'), content: `${order.record.user_name} 验收退回：${message}` })
    },
  },

  storefront_open_updateZonePicUrl: {
    answer({ userId, picUrl }, { state }) {
      const host = findHost(state, userId) ?? refuse(404, '主机不存在')
      // An empty picUrl ends in refuse before the assignment, so the host keeps its picture.
      host.fileUrl = String(picUrl || refuse(400, '请选择图片'))
    },
  },

  storefront_app_updateStorefrontOpenHandler: {
    answer({ handler, storeNo }, visit) {
      const { state, account, now, push } = visit
      const opening = openingOf(state, storeNo)
      const next = state.accounts.find(({ accId }) => accId === String(handler)) ?? refuse(400, '请选择下一步执行人')
      // The right is asked of the person who takes over, not of the one who hands on.
      if (!hasRight(next, '25012')) refuse(400, '该人员不能处理网点开通')
      move(visit, opening, 'hand', { told: `转单给${next.ainfoRealname}` })
      // Both names change because listedFor shows an opening to its creator as well as its
      // handler; with the creator left, it would stay in that person's list.
      opening.creator = opening.handler = next.accId
      push(next.accId, { msgType: '11', subject: '网点开通', username: findSite(state, storeNo)?.storeName, content: `${account.ainfoRealname}转给您一个网点开通`, createTime: timeText(now) })
    },
  },

  storefront_app_queryDeviceListByStoreNo: {
    // A device gets the name of the host whose userPlatid equals its devPlantId, or an empty name
    // when no host matches.
    answer: ({ storeNo }, { state }) => siteDevicesOf(state, storeNo).map(({ isMain, deviceModel, devPlantId, quantity, warehouseCategoryName }) => ({
      isMain, deviceModel, devPlantId, quantity, warehouseCategoryName,
      userName: state.hosts.find(({ userPlatid }) => userPlatid === devPlantId)?.userName ?? '',
    })),
  },

  storeFront_app_netWorkOpenMaterial: {
    answer({ storefrontInfoOpen }, visit) {
      const opening = openingOf(visit.state, storefrontInfoOpen?.storeNo, storefrontInfoOpen?.id)
      // A refused opening can be sent again only by its `id`. Without one, the request counts as a
      // new opening and meets the one still under way.
      if (!storefrontInfoOpen?.id && opening.step === 'sf_info_open_refuse') refuse(409, '该网点已有进行中的网点开通')
      submit(visit, 'opening', opening, opening.storeNo, storefrontInfoOpen)
    },
  },

  storeFront_app_netWorkOpenDetails: {
    answer({ storeNo }, { state }) {
      const opening = openingOf(state, storeNo)
      return { ...storedRecord(opening), id: opening.id }
    },
  },
}

export const queries: Queries = {
  // Where no check is stored, checkStatus follows from the order: empty while it is open, Accepted
  // once it is finished. A stored status such as Returned comes before both.
  formInfo_List: ({ store_no }, { state }) => engineeringOrders(state, store_no).map((order) => ({
    id: order.id,
    formId: order.id,
    formShowId: fieldOf(order, 'showid'),
    businessType: order.record.businessType ?? '',
    createTime: fieldOf(order, 'createtime'),
    fulfilledName: order.record.epc_epcmanname,
    operatorName: fieldOf(order, 'createtorname'),
    epcFormStat: isOpen(order) ? '处理中' : '已完成',
    checkStatus: acceptanceOf(state, order)?.checkStatus ?? (isOpen(order) ? '' : 'Accepted'),
  })),

  User_List: ({ storeNo }, { state }) => hostsOfSite(state, storeNo).map(({ userId, fileUrl }) => ({ userId, picUrl: fileUrl })),
}

export function samples(state: State) {
  // The first three and every other one are the manager's; the rest wait for those who may take one over.
  state.sites.filter(awaitsOpening).forEach((site, turn) => {
    // Hours, growing with each site: 30, 47, 64 and so on.
    const age = 30 + turn * 17
    // Turns 0 to 2 and the odd ones give 1003. Of the rest, turn 4 gives 1002, turn 6 gives 1005,
    // turn 8 gives 1002 again.
    const creator = turn < 3 || turn % 2 ? '1003' : ['1002', '1005'][(turn / 2) % 2]
    const opening = begin(state, 'opening', { storeNo: site.storeNo, creator }, ago(age))
    put(state, opening, 'sf_info_open', '1005', '工程完工，待上报资料', ago(age))
    // Of every five sites, two are submitted and one of these is refused. Turn 1 is begun 47 hours
    // ago, submitted 43 hours ago and refused 27 hours ago; turn 2 stays submitted; turns 0, 3 and
    // 4 wait for their record.
    const stage = turn % 5
    if (stage !== 1 && stage !== 2) return
    opening.data = siteRecord(state, site, creator, ago(age - 4))
    put(state, opening, 'sf_info_open_approve', creator, '提交网点开通', ago(age - 4))
    if (stage === 1) put(state, opening, 'sf_info_open_refuse', '1002', '驳回：门头照不清晰，请重新拍摄后提交', ago(age - 20))
  })
}
