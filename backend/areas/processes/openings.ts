/*
 * Serves the calls by which a site is opened or taken back into service, along with the acceptance
 * of the engineering work there. Changes of step or handler go through `submit`, `cancel` and
 * `act`, which also write the flow record. The outcome of an acceptance is kept apart from the
 * order, in `state.orderChecks` under its showid. Accepting is refused while an engineering order
 * of the site is open, and then covers all of them at once; a return concerns a single order.
 */
import type { State } from '../../areas'
import { hasRight } from '../accounts'
import { findHost, hostsOfSite } from '../hosts'
import { findSite, siteDevicesOf } from '../sites'
import { refuse, timeText, type Methods, type Queries } from '../../methods'
import { fieldOf, isOpen, type Order } from '../orderLife'
import { act, cancel, findProcess, isOver, listOf, nameOf, processesOfSite, rowOf, submit, type Process } from './table'

/** The flag comes under another name than it goes. */
const storedRecord = ({ data }: Process) => ({ ...data, isMonitorAccount: data.is_monitor_account ?? 0 })

/**
 * Takes the newest opening of a site, running or ended, and gives undefined when there is none;
 * the callers turn that into a 404.
 */
const openingOf = (state: State, storeNo: unknown) => processesOfSite(state, 'opening', storeNo)[0]

/** The engineering work on a site, newest first. */
const engineeringOrders = (state: State, storeNo: unknown) =>
  state.orders.filter(({ kind, record }) => kind.formtype === '2' && record.store_no === String(storeNo) && record.epc_formStat !== 3).toReversed()

const acceptanceOf = (state: State, order: Order) => state.orderChecks.get(fieldOf(order, 'showid'))
/**
 * The earlier entry is spread after the defaults and before `checkStatus`, so a stored
 * `check_info` survives while the status is replaced. For an order without an entry the spread
 * adds nothing and `check_info` starts empty.
 */
function accept(state: State, order: Order, checkStatus: string) {
  const form_showid = fieldOf(order, 'showid')
  state.orderChecks.set(form_showid, { form_showid, form_type: order.kind.formtype, check_info: {}, ...acceptanceOf(state, order), checkStatus })
}

/**
 * Only orders of formtype '2' are searched, so the id of another kind of order gives the same 404
 * as an unknown one.
 */
const orderById = (state: State, id: unknown) =>
  state.orders.find(order => order.kind.formtype === '2' && order.id === String(id)) ?? refuse(404, '工单不存在')

export const openingMethods: Methods = {
  storefront_query_app_openProcessList: {
    answer: (params, visit) => listOf(visit, params,
      process => process.kind === 'opening' && !isOver(process) && [process.handler, process.creator].includes(visit.account.accId),
      process => rowOf(visit.state, process)),
  },

  form_check_OfflineAccepted: {
    answer({ id }, { state, account, now }) {
      // One order's id stands for the whole site: its `store_no` leads to the opening and to the
      // other engineering orders.
      const { record } = orderById(state, id)
      const opening = openingOf(state, record.store_no) ?? refuse(404, '该网点没有开通流程')
      if (opening.handler !== account.accId) refuse(403, '您不是该网点开通的处理人')
      const orders = engineeringOrders(state, record.store_no)
      if (orders.some(isOpen)) refuse(409, '存在未完成工单，无法处理')
      // A repeated acceptance ends here, so the flow record gets no second line. If two of three
      // orders are already accepted, the call goes on and marks all three. An empty list also
      // counts as accepted, because `every` is true for it.
      if (orders.every(order => acceptanceOf(state, order)?.checkStatus === 'CentreAccepted')) return
      for (const order of orders) accept(state, order, 'CentreAccepted')
      // The step is handed back unchanged; `act` serves here to add the line to the flow record.
      act(state, opening, opening.step, account.accId, '施工核实通过', now)
    },
  },

  form_check_return: {
    answer({ id, message }, { state, account, now }) {
      const order = orderById(state, id)
      // The refusals come before the first change, so a failed return leaves the order and its
      // check entry as they were.
      if (!String(message ?? '')) refuse(400, '请输入工单退回原因')
      if (isOpen(order)) refuse(409, '工单尚未完成')
      accept(state, order, 'Returned')
      order.record.epc_formStat = 0
      order.record.opFlowList.push({ op: `验收退回：${message}`, operator: account.ainfoRealname, operateTime: timeText(now) })
    },
  },

  storefront_open_updateZonePicUrl: {
    answer({ userId, picUrl }, { state }) {
      const host = findHost(state, userId) ?? refuse(404, '主机不存在')
      // `refuse` is evaluated before the assignment, so an empty `picUrl` leaves the old picture
      // in place.
      host.fileUrl = String(picUrl || refuse(400, '请选择图片'))
    },
  },

  storefront_app_updateStorefrontOpenHandler: {
    answer({ handler, storeNo }, { state, account, now, push }) {
      const opening = openingOf(state, storeNo) ?? refuse(404, '该网点没有开通流程')
      const next = state.accounts.find(({ accId }) => accId === String(handler)) ?? refuse(400, '请选择下一步执行人')
      if (!hasRight(next, '25012')) refuse(400, '该人员不能处理网点开通')
      // An ended opening has '' as its handler and is therefore turned away here too.
      if (opening.handler !== account.accId) refuse(403, '您不是该网点开通的处理人')
      // `creator` has to change before `act` runs, because `act` takes the handler from it when
      // the step waits for the applicant. In the other order the document would stay with the
      // person handing it over.
      opening.creator = next.accId
      act(state, opening, opening.step, account.accId, `转单给${next.ainfoRealname}`, now)
      push(next.accId, { msgType: '11', subject: '网点开通', username: findSite(state, storeNo)?.storeName, content: `${account.ainfoRealname}转给您一个网点开通`, createTime: timeText(now) })
    },
  },

  storefront_app_queryDeviceListByStoreNo: {
    answer: ({ storeNo }, { state }) => siteDevicesOf(state, storeNo).map(({ isMain, deviceModel, devPlantId, quantity, warehouseCategoryName }) => ({
      isMain, deviceModel, devPlantId, quantity, warehouseCategoryName,
      userName: state.hosts.find(({ userPlatid }) => userPlatid === devPlantId)?.userName ?? '',
    })),
  },

  storeFront_app_netWorkOpenMaterial: {
    answer({ storefrontInfoOpen }, visit) {
      // An opening must already exist for the site; this call sends it in and cannot begin one.
      const opening = openingOf(visit.state, storefrontInfoOpen?.storeNo) ?? refuse(404, '该网点没有开通流程')
      submit(visit, 'opening', opening, opening.storeNo, storefrontInfoOpen)
    },
  },

  storeFront_app_netWorkOpenDetails: {
    answer({ storeNo }, { state }) {
      const opening = openingOf(state, storeNo) ?? refuse(404, '该网点没有开通流程')
      return { ...storedRecord(opening), id: opening.id }
    },
  },
}

/** What the lists of resumptions and stops call a document's state. */
const listStatus = (step: string) => step.endsWith('_check') ? 0 : step.endsWith('_refuse') ? 2 : step.endsWith('_cancel') ? -1 : 1

export const resumptionMethods: Methods = {
  storeFront_app_queryStoreHeavyServiceRecordList: {
    // The status filter compares absolute values as text: '0' finds documents being checked, '2'
    // refused ones, and '1' both finished (1) and voided (-1) ones. A missing or empty status lets
    // all of the applicant's resumptions through.
    answer: (params, visit) => listOf(visit, params,
      ({ kind, creator, step }) => kind === 'resumption' && creator === visit.account.accId
        && (!String(params.status ?? '') || String(Math.abs(listStatus(step))) === String(params.status)),
      ({ id, storeNo, createTime, step, data }) => ({
        id, storeNo, createTime, heavyServiceType: data.heavyServiceType, status: listStatus(step),
        storeName: findSite(visit.state, storeNo)?.storeName ?? '',
      })),
  },

  storeFront_app_heavyServiceNetWorkMaterial: {
    answer({ storefrontInfoHeavyService: record }, visit) {
      // An `id` must belong to an existing resumption. Without one a new document is begun, which
      // `submit` refuses while another resumption of the site is running.
      const known = record?.id ? findProcess(visit.state, 'resumption', record.id) ?? refuse(404, '单据不存在') : undefined
      submit(visit, 'resumption', known, record?.storeNo, record)
    },
  },

  storeFront_app_netWorkHeavyServiceDetails: {
    answer({ id }, { state }) {
      const process = findProcess(state, 'resumption', id) ?? refuse(404, '单据不存在')
      // The document's own fields follow the spread, so an `id` or `status` inside the submitted
      // record cannot replace them.
      return {
        ...storedRecord(process), id: process.id, heavyServiceNo: process.number, status: listStatus(process.step),
        creator: process.creator, creatorName: nameOf(state, process.creator), finish: isOver(process),
      }
    },
  },

  storefront_heavyService_update_cancel: {
    answer: ({ heavyServiceNo, reason }, visit) => cancel(visit, 'resumption', heavyServiceNo, reason),
  },
}

export const openingQueries: Queries = {
  // A stored check result comes first, whatever the state of the order. Without one, `checkStatus`
  // is '' for an open order and 'Accepted' for a closed one.
  formInfo_List: ({ store_no }, { state }) => engineeringOrders(state, store_no).map(order => ({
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
