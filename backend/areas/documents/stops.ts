/*
 * Takes sites out of service, either for a pause or for good, by documents of the shared life
 * cycle. Importing the module registers both kinds through addKinds; an application then enters by
 * storeDismantleInsertOrUpd, which checks the site before it calls submit. The callbacks handed to
 * usualSteps carry the effects: both change the site and its hosts, and takeDown also clears the
 * devices, may set a return number and may end the contract. By that return number
 * inventory_return_showItemList finds the document again.
 */
import type { State } from '../../areas'
import type { Account } from '../accounts'
import { hostsOfSite } from '../hosts'
import { findSite } from '../sites'
import { refuse, type Methods, type Params } from '../../methods'
import { runningContract } from './contracts'
import { tickList } from './deviceChanges'
import { addKinds, begin, documentNamed, isOver, listOf, listStatus, move, nameOf, ownDocuments, submit, usualSteps, voidDocument, type Document, type Mover } from './life'
import { ago, sendAs, sitesAt } from './samples'

/**
 * The position is the dismantleType in requests, answers and document data: 0 is pause, 1 is
 * dismantling. Reordering the list would swap the meaning of records already kept.
 */
const stopKinds = ['pause', 'dismantling']

/**
 * Writes straight into the state. Without a matching site the first step is skipped, yet hosts
 * that carry the store number still get the new openState.
 */
function leaveService(state: State, storeNo: string, processNode: string, openState: string) {
  const site = findSite(state, storeNo)
  if (site) Object.assign(site, { processNode })
  for (const host of hostsOfSite(state, storeNo)) host.openState = openState
}

/** Leased devices that were brought back go into the store, all others out of the books. */
function takeDown(document: Document, by: Mover) {
  const { storeNo, data, number } = document
  const { state } = by
  // A return number needs a leased site and at least one device that came back. It puts TK in
  // place of the first two characters, so CC123 becomes TK123.
  if (findSite(state, storeNo)?.isRent && data.dismantleDeviceList?.some(isBack)) data.returnNo = `TK${number.slice(2)}`
  leaveService(state, storeNo, '999', '3')
  state.siteDevices = state.siteDevices.filter((device) => device.storeNo !== storeNo)
  const contract = runningContract(state, storeNo)
  // A contract at a step with another ending stays where it is.
  if (contract && /_(service|succession)$/.test(contract.step)) move({ ...by, office: true }, contract, 'end')
}
/**
 * Number turns 0, '0' and null into 0, which counts as brought back; a missing isLost gives NaN
 * and counts as lost.
 */
const isBack = ({ isLost }: Params) => Number(isLost) === 0

addKinds({
  pause: {
    type: 'StorefrontDismantle', letters: 'ZT', name: '暂停服务',
    ...usualSteps('sf_pause', ({ storeNo }, { state }) => leaveService(state, storeNo, '602', '2')),
  },
  dismantling: { type: 'StorefrontDismantle', letters: 'CC', name: '拆除离网', ...usualSteps('sf_dismantle', takeDown) },
})

export const counts = {
  stopServiceApply: (state: State, account: Account) => state.documents.filter(ownDocuments(stopKinds, account, 2)).length,
}

export const methods: Methods = {
  storeFront_app_queryStoreDismantleRecordList: {
    answer: (params, visit) => listOf(visit, params, ownDocuments(stopKinds, visit.account, params.status), (document) => ({
      id: document.id, dismantleNo: document.number, dismantleType: stopKinds.indexOf(document.kind), storeNo: document.storeNo,
      storeName: findSite(visit.state, document.storeNo)?.storeName ?? '', createTime: document.createTime, status: listStatus(document),
    })),
  },

  storeFront_app_storeDismantleInsertOrUpd: {
    answer({ storefrontDismantle: record }, visit) {
      const known = record?.id ? documentNamed(visit.state, stopKinds, record.id) : undefined
      const site = findSite(visit.state, record?.storeNo) ?? refuse(400, '请选择网点')
      // leaveService moves a site off 601, so one already paused or dismantled is refused here.
      if (site.processNode !== '601') refuse(409, '该网点不在服务中')
      if (!record.dismantlePicUrl?.length) refuse(400, '请先上传图片')
      // A known document keeps its kind whatever dismantleType says. For a new one, a type outside
      // stopKinds is refused before submit runs.
      submit(visit, known?.kind ?? stopKinds[Number(record.dismantleType)] ?? refuse(400, '请选择停服类型'), known, site.storeNo, record)
    },
  },

  storeFront_app_netWorkDismantleDetails: {
    answer({ id }, { state }) {
      const document = documentNamed(state, stopKinds, id)
      const { storeNo, data, creator, number } = document
      // The data come first in the spread, so the fields after them win over submitted ones of the
      // same name.
      return {
        ...data, id: document.id, dismantleNo: number, status: listStatus(document), finish: isOver(document),
        isRent: findSite(state, storeNo)?.isRent ?? 0, returnNo: data.returnNo ?? null, operator: creator, operatorName: nameOf(state, creator),
      }
    },
  },

  inventory_return_showItemList: {
    answer({ returnNo }, { state }) {
      const document = state.documents.find(({ data }) => data.returnNo === returnNo) ?? refuse(404, '退库单不存在')
      // The place counts after lost devices are filtered out, so the third and sixth returned
      // devices show as waiting for inspection.
      return document.data.dismantleDeviceList.filter(isBack).map(({ productName, warehouseCategoryName, serialNo, thrSerialNo }: Params, place: number) => ({
        name: productName, categoryName: warehouseCategoryName?.at(-1) ?? null, serialNo, thrSerialNo, stockStatus: place % 3 === 2 ? '待检测' : '已入库',
      }))
    },
  },

  storefront_dismantle_update_cancel: { answer: ({ dismantleNo, reason }, visit) => voidDocument(visit, stopKinds, dismantleNo, reason) },
}

export function samples(state: State) {
  // The five samples below use places 29 to 33, so at least 34 sites must stand at 601, or taking
  // the fields of a missing site throws.
  const served = sitesAt(state, '601').slice(29, 38)
  const reasons = ['客户歇业两个月', '店面到期不再续租', '整体装修，需要停电']
  const ends: [kind: string, end: string][] = [
    ['pause', 'refuse'], ['dismantling', 'refuse'], ['pause', 'check'], ['pause', 'cancel'], ['dismantling', 'check'],
  ]
  ends.forEach(([kind, end], turn) => {
    const site = served[turn]
    const { storeNo, storeName, storeAddress, storeGpsx, storeGpsy, workspaceName, workspaceId } = site
    const at = ago(7 + turn * 41)
    sendAs(state, begin(state, kind, { storeNo, creator: '1003', data: {
      storeNo, storeName, storeAddress, storeGpsx, storeGpsy, workspaceName, workspaceId,
      dismantleTime: `${ago(-240).toISOString().slice(0, 10)} 00:00:00`, dismantleRemark: reasons[turn % reasons.length], dismantleType: stopKinds.indexOf(kind),
      dismantlePicUrl: [`/kms/sample/停服确认书-${storeName}.svg`], operator: '1003', servicespId: '301',
      ...kind === 'dismantling' && { dismantleDeviceList: tickList(state, storeNo).map((device, place) => ({ ...device, isLost: place === 1 ? 1 : 0 })) },
    } }, at), end, at)
  })
}
