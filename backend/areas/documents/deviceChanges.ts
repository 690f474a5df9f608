/*
 * Runs additions to and reductions of a site's devices as documents that walk a table of steps.
 * Loading it hands both tables to addKinds; the calls in methods then find a document and leave
 * the move itself to submit, judge, move or voidDocument. What was asked for lies in the
 * document's data until device_change_finish, whose effect alters state.siteDevices and
 * state.hosts. The list and the waiting count share listedFor, so they agree on whose turn it is.
 */
import type { State } from '../../areas'
import type { Account } from '../accounts'
import { findSite, siteDevicesOf } from '../sites'
import { refuse, type Methods, type Params, type Queries, type SignedIn } from '../../methods'
import { addInstalled } from './contracts'
import { addKinds, begin, documentNamed, isOver, judge, listOf, move, nameOf, put, stepOf, submit, voidDocument, type Document, type Kind, type Mover, type Step } from './life'
import { keptDevices } from './designs'
import { ago, hours, sitesAt } from './samples'

const changeKinds = ['addition', 'reduction']

/** Rows that the applicant ticked come back whole. */
function takeAway(state: State, ticked: Params[] = []) {
  // An addition that replaces nothing has no ticked list; the set is then empty and the site keeps
  // its rows.
  const gone = new Set(ticked.map(({ deviceId }) => String(deviceId)))
  // Read before the rows go, because the next line drops the only link from a device to its host.
  // Devices without a devPlantId are left out, so that an empty number matches no host.
  const numbers = state.siteDevices.filter(({ deviceId }) => gone.has(deviceId)).map(({ devPlantId }) => devPlantId).filter(Boolean)
  state.siteDevices = state.siteDevices.filter(({ deviceId }) => !gone.has(deviceId))
  for (const host of state.hosts) if (numbers.includes(host.userPlatid)) host.openState = '4'
}

/**
 * The voided step must be a key of both step tables, since move looks up its effect there; `ends`
 * supplies it.
 */
const change: Pick<Kind, 'type' | 'voided'> = { type: 'StorefrontDeviceChange', voided: 'device_change_cancel' }
/**
 * A refusal leads to the same step in both kinds, but a pass goes on to device_change_info for an
 * addition and to device_change_accept for a reduction.
 */
const department = (next: string): Step => ({ text: '待审批', turn: 'approver', to: { pass: next, refuse: 'device_change_refuse' } })
const ends: Record<string, Step> = { device_change_cancel: { text: '已作废' } }

// Every target in `to` must be a key of the same table, or move fails when it looks for the
// effect. An addition goes unusual, check, info, info_check, finish. Refused before the photos it
// starts again at unusual; refused at info_check it only needs new photos.
addKinds({
  addition: {
    ...change, letters: 'JZ', name: '加装变更',
    steps: {
      new: { text: '', turn: 'applicant', to: { submit: 'device_change_unusual' } },
      device_change_unusual: { text: '待审批', turn: 'approver', to: { pass: 'device_change_check', refuse: 'device_change_refuse' } },
      device_change_check: department('device_change_info'),
      device_change_refuse: { text: '被退回', turn: 'applicant', to: { submit: 'device_change_unusual' } },
      device_change_info: { text: '待提交', turn: 'applicant', to: { fill: 'device_change_info_check' } },
      device_change_info_check: { text: '待审批', turn: 'office', to: { pass: 'device_change_finish', refuse: 'device_change_info_refuse' } },
      device_change_info_refuse: { text: '被退回', turn: 'applicant', to: { fill: 'device_change_info_check' } },
      device_change_finish: {
        text: '已完成',
        // Called by move after the step and its record line are written. The ticked rows leave
        // first, so the removal sees only devices that were there before the new ones.
        effect({ storeNo, data }: Document, { state }: Mover) {
          takeAway(state, data.isChangeDevice)
          addInstalled(state, storeNo, data.changeDeviceList, '0')
        },
      },
      ...ends,
    },
  },
  reduction: {
    ...change, secondType: 'SubtractDevices', letters: 'JS', name: '减装变更',
    steps: {
      new: { text: '', turn: 'applicant', to: { submit: 'device_change_check' } },
      device_change_check: department('device_change_accept'),
      device_change_refuse: { text: '被退回', turn: 'applicant', to: { submit: 'device_change_check' } },
      device_change_accept: { text: '待验收', turn: 'office', to: { pass: 'device_change_finish', refuse: 'device_change_refuse' } },
      device_change_finish: { text: '已完成', effect: ({ data }, { state }) => takeAway(state, data.changeDeviceList) },
      ...ends,
    },
  },
})

/**
 * The steps missing here are those that wait for the applicant; the details call gives them 4. A
 * finished and a voided document both read 6.
 */
const statuses: Record<string, number> = {
  device_change_unusual: 0, device_change_check: 0, device_change_accept: 3, device_change_info_check: 5, device_change_finish: 6, device_change_cancel: 6,
}

/** Own ones, those it has to act on, those under way, those that came back. */
const listedFor = (account: Account, filter: unknown) => (document: Document) => changeKinds.includes(document.kind) && ({
  0: document.creator === account.accId,
  1: document.handler === account.accId,
  4: document.creator === account.accId && !isOver(document) && !waitsOnApplicant(document),
  5: document.creator === account.accId && document.step.endsWith('_refuse'),
}[String(filter)] ?? false)
/**
 * Keeps filter 4 to documents that somebody else holds up. One at device_change_info is therefore
 * in neither 4 nor 5, but its creator finds it under 0 and 1.
 */
const waitsOnApplicant = (document: Document) => stepOf(document).turn === 'applicant'

export const counts = {
  // The key has to equal the marker's name in index.ts, or the tile shows 0. Documents at an
  // approver's step have an empty handler and are not counted here.
  deviceChange: ({ documents }: State, account: Account) => documents.filter(listedFor(account, 1)).length,
}

/** The director and the department have a method each, good for their own step only. */
const approvalAt = (step: string) => ({ changeNo }: Params, visit: SignedIn) =>
  judge(visit, documentNamed(visit.state, changeKinds, changeNo), 'pass', '', step)

export const methods: Methods = {
  storefront_query_app_changeProcessList: { answer: (params, visit) => listOf(visit, params, listedFor(visit.account, params.filter)) },

  storeFront_app_storeReduceChange: {
    answer({ storefrontDeviceChange: record }, visit) {
      // The form sends both keys as '' for a new change, so only a filled one leads to a document;
      // documentNamed accepts its id as well as its number.
      const key = record?.id || record?.changeNo
      const known = key ? documentNamed(visit.state, changeKinds, key) : undefined
      // A document sent again keeps its kind whatever changeType says, because its step table and
      // number belong to that kind. For a new one '1' means reduction, and anything else, even
      // nothing, addition.
      const kind = known?.kind ?? (String(record?.changeType) === '1' ? 'reduction' : 'addition')
      // Also stops a call without a record, which the next line would otherwise read from.
      if (!record?.changeDeviceList?.length) refuse(400, '设备不能为空')
      const site = findSite(visit.state, record.storeNo) ?? refuse(400, '请选择网点')
      // submit allows one running document per site and kind, so an addition and a reduction may
      // run side by side.
      submit(visit, kind, known, site.storeNo, {
        ...record, changeDeviceList: kind === 'reduction' ? record.changeDeviceList : addedDevices(record.changeDeviceList, site),
      })
    },
  },

  storeFront_app_netWorkChangeDetails: {
    answer({ changeNo }, { state }) {
      const document = documentNamed(state, changeKinds, changeNo)
      const { storeNo, data, creator, step } = document
      const site = findSite(state, storeNo)
      // The stored data comes first so that the document's own fields win: a first submission has
      // id and changeNo as '', which would otherwise hide the real ones.
      return {
        ...data, id: document.id, changeNo: document.number, storeNo, status: statuses[step] ?? 4, finish: isOver(document),
        operator: creator, operatorName: nameOf(state, creator), warehouseName: null, companyName: site?.companyName ?? null,
      }
    },
  },

  storeFront_app_directorApproveAdopts: { answer: approvalAt('device_change_unusual') },
  storeFront_app_reduceLoadingApproveAdopts: { answer: approvalAt('device_change_check') },
  storeFront_app_reduceLoadingApproveReturns: {
    answer({ changeNo, reason }, visit) {
      // No step is named, so the refusal holds for whichever approver's step the document is at,
      // device_change_unusual or device_change_check.
      judge(visit, documentNamed(visit.state, changeKinds, changeNo), 'refuse', reason || refuse(400, '请输入退回原因'))
    },
  },

  storeFront_app_retrofittingDataFill: {
    answer({ changeNo, picUrl }, visit) {
      const document = documentNamed(visit.state, changeKinds, changeNo)
      if (!picUrl?.length) refuse(400, '请先上传图片')
      // The same photos sent twice end quietly here. Other photos at this step go on to move,
      // which refuses them because the step has no `fill`.
      if (document.step === 'device_change_info_check' && JSON.stringify(document.data.picUrl) === JSON.stringify(picUrl)) return
      // The old data is spread in because move replaces it whole and the final effect still needs
      // the device lists. `told` is given as `fill` has no word of its own; the line would read
      // 待审批.
      move(visit, document, 'fill', { told: '提交安装照片', data: { ...document.data, picUrl } })
    },
  },

  storefront_deviceChange_update_cancel: { answer: ({ changeNo, reason }, visit) => voidDocument(visit, changeKinds, changeNo, reason) },

  storeFront_app_getDeviceListByStoreInfo: { answer: ({ storeNo }, { state }) => tickList(state, storeNo) },
}

/** The form calls a host 0, the server's records call it 1. */
const addedDevices = (rows: Params[], site?: { isRent: number; storeAddress: string; storeName: string }) =>
  keptDevices(rows.map((row) => ({ ...row, isMain: undefined })), { isRent: site?.isRent })
    .map((row: Params) => row.isMain === 1 ? { ...row, userName: row.userName ?? site?.storeName, userAddress: row.userAddress ?? site?.storeAddress } : row)

/**
 * The number depends on the place in the list: places 0 and 1 get 'T' and the serial without its
 * first two characters, place 2 gets ''. When an earlier device leaves, the later ones may change
 * theirs.
 */
export const tickList = (state: State, storeNo: unknown) => siteDevicesOf(state, storeNo)
  .map((device, place) => ({ ...device, thrSerialNo: place % 3 === 2 ? '' : `T${device.serialNo.slice(2)}` }))

export const queries: Queries = {
  storefront_device_list: ({ storeNo }, { state }) => tickList(state, storeNo),
}

/**
 * Uses put and not move, so no effect runs: the finished samples leave the site's devices as they
 * were. Each sample has a site of its own, which takes at least 29 sites from sitesAt.
 */
export function samples(state: State) {
  // The sites after these are taken by designs.
  const served = sitesAt(state, '601').slice(14, 38)
  // Additions take a slice by their turn: turn 0 the first two rows, turn 1 the last two, turn 3
  // the middle one alone.
  const added = [
    { isNew: 1, quantity: 2, warehouseCategoryName: ['视频监控', '摄像机'], warehouseCategoryId: ['13', '1201'], warehouseDeviceId: '6015', deviceModel: '400万半球摄像机' },
    { isNew: 1, quantity: 3, warehouseCategoryName: ['报警配件', '探测器', '红外探测器'], warehouseCategoryId: ['12', '121', '1102'] },
    { isNew: 0, quantity: 1, warehouseCategoryName: ['主机', '报警主机', '网络报警主机'], warehouseCategoryId: ['11', '111', '1101'], warehouseDeviceId: '6001', deviceModel: '网络报警主机 32防区' },
  ]
  const reasons = ['扩大了店面，后区无防护', '收银台移位', '仓库改作营业区，不再需要', '探测器老化，客户要求更换']
  // Steps stand without their device_change_ prefix. The position picks site, date, devices and
  // reason, so a row put in between shifts all that follow.
  const steps: [kind: string, step: string, creator: string][] = [
    ['addition', 'unusual', '1003'], ['addition', 'check', '1003'], ['reduction', 'check', '1003'], ['addition', 'refuse', '1003'], ['reduction', 'refuse', '1003'],
    ['addition', 'info', '1003'], ['addition', 'info_refuse', '1003'], ['addition', 'info_check', '1003'], ['reduction', 'accept', '1003'], ['addition', 'finish', '1003'],
    ['reduction', 'finish', '1003'], ['addition', 'cancel', '1003'], ['addition', 'unusual', '1005'], ['addition', 'check', '1002'], ['reduction', 'check', '1005'],
  ]
  const ways: Record<string, string[]> = {
    addition: ['unusual', 'check', 'info', 'info_check', 'finish'],
    reduction: ['check', 'accept', 'finish'],
  }
  steps.forEach(([kind, step, creator], turn) => {
    const site = served[turn]
    const { storeNo, storeName, storeAddress, storeGpsx, storeGpsy, workspaceName, workspaceId } = site
    const there = tickList(state, storeNo)
    const at = ago(5 + turn * 29)
    const isAddition = kind === 'addition'
    // Additions carry photos only from info_check on; the pattern does not match plain 'info'.
    // Turns 1, 5, 9 and 13 also replace the site's last device.
    const document = begin(state, kind, { storeNo, creator, data: {
      storeNo, storeName, storeAddress, storeGpsx, storeGpsy, workspaceName, workspaceId, changeType: isAddition ? '0' : '1',
      changeDeviceList: isAddition ? addedDevices(added.slice(turn % 2, 2 + (turn % 3 ? 1 : 0)), site) : there.slice(1, 3).map((row) => ({ ...row, check: true })),
      ...isAddition && turn % 4 === 1 && { isChangeDevice: there.slice(-1).map((row) => ({ ...row, check: true })) },
      picUrl: isAddition && !/info_|finish/.test(step) ? null : [`/kms/sample/防区图-${storeName}.svg`, `/kms/sample/现场照片-${storeName}.svg`],
      operator: creator, remark: reasons[turn % reasons.length], servicespId: '301',
    } }, at)
    const then = (place: number) => hours(at, place * 4)
    const way = ways[kind]
    // The last regular step before a side step. For info_refuse that is info_check, so the loop
    // writes unusual, check, info and info_check, and the refusal follows below.
    const last = { refuse: way[0], info_refuse: 'info_check', cancel: way[0] }[step] ?? step
    way.slice(0, way.indexOf(last) + 1).forEach((name, place) => {
      // Read before put changes the step, since the line belongs to whoever held the document
      // until then: leaving `new` or `info` that is the applicant, otherwise account 1002.
      const { turn: whose } = stepOf(document)
      put(state, document, `device_change_${name}`, whose === 'applicant' ? creator : '1002', !place ? `提交${isAddition ? '加装' : '减装'}变更` : whose === 'applicant' ? '提交安装照片' : '审批通过', then(place))
    })
    // Place 5 lies behind the regular lines, which end at place 4 at the latest.
    if (last !== step) put(state, document, `device_change_${step}`, step === 'cancel' ? creator : '1002', step === 'cancel' ? '作废' : '驳回：请核对设备数量后重新提交', then(5))
  })
}
