/*
 * Carries contracts of sites through design, approval, signing and service, for new shops as well
 * as for renewals and changes. The three kinds share one table of steps, registered when the
 * module is loaded, and the move from step to step is left to the functions of life. A posted form
 * is completed by commit, with the terms of a frame contract and the data of the running contract,
 * and then sent as a document. Reads go the other way: they join the document with its site into
 * the records of the forms. Lists and counts use the same filters, so their numbers agree.
 */
import type { State } from '../../areas'
import type { Account } from '../accounts'
import { findHost } from '../hosts'
import { businessTypes, findSite, siteDevicesOf } from '../sites'
import { day, refuse, timeText, type Methods, type Params, type SignedIn } from '../../methods'
import { beginContract, designKinds, designNamed, endContract, runningContract, succeedContract } from './contracts'
import {
  addKinds, decidedBy, documentNamed, isOver, judge, listOf, send, stepOf, voidDocument, waitsFor, type Document, type Kind, type Mover, type Step,
} from './life'

/** A shop that doesn't exist yet gets its site when its design has passed. */
function layOutSite({ storeNo, data: { design } }: Document, { state }: Mover) {
  // A site that is there already stays as it is, so the design can't overwrite it or add it twice.
  if (findSite(state, storeNo)) return
  // The new id is one above the highest so far. The site starts at 201 with no contact, opening or
  // end, as the design doesn't know them yet.
  state.sites.push({
    id: String(Math.max(...state.sites.map(({ id }) => Number(id))) + 1),
    storeNo,
    storeName: design.storeName,
    storeAddress: design.storeAddress,
    storeGpsx: String(design.storeGpsx),
    storeGpsy: String(design.storeGpsy),
    storeType: design.storeType,
    contractType: design.frameContractNo ? '1' : '0',
    processNode: '201',
    storeTel: '',
    storeContacts: '',
    workspaceId: design.workspaceId,
    workspaceName: design.workspaceName,
    openTime: '',
    contractEndTime: '',
    companyName: design.companyName,
    companyCode: String(design.companyCode),
    warehouseId: String(design.companyCode),
    warehouseName: design.companyName,
    isRent: Number(design.isRent),
    accId: '',
  })
}

const stage = (stage: string, text: Step['text'], rest: Partial<Step> = {}): Step => ({ stage, text, ...rest })

/** New, renewed and changed contracts live alike; only a new one has a site to describe and to build. */
function lifeOf(prefix: 'sf' | 'sr' | 'sc', name: string): Kind {
  // A new contract goes from design_quote to info and from contract_check to build. The others go
  // straight to contract and to service. For that reason beginContract hangs on sf_build for a new
  // contract and on service for the others; on both steps it would run twice for a new one.
  const isNew = prefix === 'sf'
  const step = (name: string) => `${prefix}_${name}`
  return {
    type: 'StorefrontContract', letters: 'HT', name, voided: step('cancel'), voidedBy: 'staff',
    steps: {
      new: { text: '', turn: 'applicant', to: { submit: step('design_quote') } },
      [step('design_quote')]: stage('方案审批', ({ data }) => data.design.frameContractNo ? '合同引用' : '待审批', {
        turn: 'approver', to: { pass: step(isNew ? 'info' : 'contract'), refuse: step('design_refuse') }, effect: isNew ? undefined : succeedContract,
      }),
      [step('design_refuse')]: stage('方案设计', '被驳回', { turn: 'applicant', to: { submit: step('design_quote') } }),
      ...isNew && { sf_info: stage('网点信息', '未提交', { turn: 'applicant', to: { inform: 'sf_contract' }, effect: layOutSite }) },
      [step('contract')]: stage('合同信息', '未提交', { turn: 'applicant', to: { contract: step('contract_check') } }),
      [step('contract_check')]: stage('合同审批', '待审批', { turn: 'office', to: { pass: step(isNew ? 'build' : 'service'), refuse: step('contract_refuse') } }),
      [step('contract_refuse')]: stage('合同信息', '被驳回', { turn: 'applicant', to: { contract: step('contract_check') } }),
      ...isNew && { sf_build: stage('网点开通', '待开通', { turn: 'others', to: { open: 'sf_service' }, effect: beginContract }) },
      [step('service')]: stage('运营中', '运营中', { to: { succeed: step('succession'), end: step('end') }, effect: isNew ? undefined : beginContract }),
      // Another design for the site is under way.
      [step('succession')]: stage('合同续签/变更', '合同续签/变更', { to: { resume: step('service'), end: step('end') } }),
      [step('end')]: stage('已结束', '已结束'),
      [step('cancel')]: stage('已废弃', '已作废', { effect: endContract }),
    },
  }
}

// Runs on loading the module. Until then no document of these kinds can be begun, which is why the
// samples depend on this module too.
addKinds({ design: lifeOf('sf', '方案设计'), renewal: lifeOf('sr', '续签方案'), change: lifeOf('sc', '变更方案') })

/**
 * The order of the tests matters, since 云摄像机 contains 摄像机 and would otherwise be taken for 3.
 * ['视频监控', '摄像机'] is joined to one text and gives 3, ['报警配件', '门磁'] gives 0. Rows that bring their
 * own isMain don't come here.
 */
const kindOfDevice = (path: string[]) => {
  const name = path.join()
  return /主机/.test(name) ? 1 : /录像机/.test(name) ? 2 : /云摄像机/.test(name) ? 4 : /摄像机/.test(name) ? 3 : 0
}

/** Devices as a form posts them, as the server keeps them. */
export const keptDevices = (rows: Params[], own: Params) => rows.map((row, place) => {
  // Written as a negation so that a missing quantity or one that isn't a number is refused as
  // well, not just 0 and less.
  if (!(Number(row.quantity) > 0)) refuse(400, '设备数量为0的设备不能添加')
  return {
    ...row,
    id: row.id ?? place + 1,
    isMain: Number(row.isMain ?? kindOfDevice(row.warehouseCategoryName ?? [])),
    isNew: Number(row.isNew),
    quantity: Number(row.quantity),
    warehouseDeviceId: row.warehouseDeviceId || null,
    deviceModel: row.deviceModel || null,
    isRent: Number(own.isRent),
  }
})

/** What a chain has agreed upon for all its shops. */
function frameTerms(state: State, { frameContractNo, frameContractSpec }: Params) {
  // Without a frame contract nothing is added, and the nulls set in commit remain.
  if (!frameContractNo) return {}
  const frame = state.frameContracts.find((known) => known.frameContractNo === String(frameContractNo)) ?? refuse(400, '框架合同不存在')
  // The form may send the whole spec, as it was read from a design, or just its number. If it
  // sends neither, no spec matches and the form is refused.
  const wanted = String(frameContractSpec?.frameSpecNo ?? frameContractSpec)
  const spec = frame.frameContractSpec.find(({ frameSpecNo }) => frameSpecNo === wanted) ?? refuse(400, '请选择框架合同规格')
  return {
    frameContractName: frame.contractFrameName || null, frameContractSpec: spec,
    startTime: `${frame.startTime} 00:00:00`, endTime: `${frame.endTime} 00:00:00`,
    companyCode: frame.signingCompanyId, companyName: frame.signingCompanyName,
    amount: spec.frameSpecAmount, indemnityAmount: spec.frameSpecIndemnityAmount, customerNo: frame.customerNo,
  }
}

/**
 * HZ1007 gives 1007. Whatever has no number gives 0, because a single NaN would turn the maximum
 * below into NaN.
 */
const numberOf = ({ storeNo }: { storeNo: string }) => Number(storeNo.slice(2)) || 0
/**
 * Documents count as well as sites: a shop gets its site only when its design passes, and two
 * designs waiting at the same time would otherwise share a number.
 */
const nextStoreNo = ({ sites, documents }: State) => `HZ${Math.max(...sites.map(numberOf), ...documents.map(numberOf)) + 1}`

function commit({ design, device }: Params, visit: SignedIn) {
  const { state } = visit
  if (!Array.isArray(device) || !device.length) refuse(400, '设备不能为空')
  // An empty contractNo, as a new form sends it, counts as none.
  const known = design.contractNo ? documentNamed(state, designKinds, design.contractNo) : undefined
  // A document that exists keeps its kind, whatever contractType the form names. A new one without
  // a contractType is taken for a new contract.
  const kind = known?.kind ?? ({ create: 'design', renew: 'renewal', change: 'change' })[String(design.contractType || 'create')] ?? refuse(400, '方案类型错误')
  const isNew = kind === 'design'
  if (isNew && !String(design.storeName ?? '').trim()) refuse(400, '请输入网点名称')
  // A renewal or change needs a running contract to follow. For a document sent again the site
  // comes from the document, not from the form.
  const running = isNew ? undefined : runningContract(state, known?.storeNo ?? design.storeNo) ?? refuse(400, '该网点没有运营中的合同')
  const before = running?.data.design
  // Later entries win: first the design before, then the form, then the frame's terms, so an
  // amount posted along with a frame contract has no effect. The historyAmount comes last and is
  // the amount of the contract before. If 4200 was paid and 3800 is posted, the design holds 3800
  // and a historyAmount of 4200.
  const data = {
    // A contract leaves its chain's terms when the next one doesn't name them.
    design: { ...before, frameContractNo: null, frameContractName: null, frameContractSpec: null, ...design, ...frameTerms(state, design), historyAmount: before?.amount ?? null },
    device: keptDevices(device, design),
    info: running?.data.info,
    // What the customer signed the last time is taken over.
    contract: undefined,
    former: running?.data.contract,
  }
  // The function at the end finds the storeNo for a new document. It must not run for one that is
  // sent again, as it would find that very document under way and refuse it.
  send(visit, kind, known, data, () => {
    if (isNew) return nextStoreNo(state)
    const { storeNo, step } = running!
    // Comes before the check of the step. While a successor is under way the running contract
    // stands at succession, so the other order would give the less fitting message.
    if (state.documents.some((document) => designKinds.includes(document.kind) && document.storeNo === storeNo && !isOver(document))) refuse(409, '该网点已有进行中的续签或变更')
    return step.endsWith('_service') ? storeNo : refuse(409, '该网点没有运营中的合同')
  })
}

/** The customer orders of an account: all, those it has to act on, the others. */
const ordersOf = (account: Account, filter: unknown) => (document: Document) =>
  designKinds.includes(document.kind) && document.creator === account.accId
    && (String(filter) === '3' ? isHis(document, account) : String(filter) !== '4' || !isHis(document, account))
/**
 * The handler is the account whose turn it is. ordersOf above uses this for filter 3, and its
 * opposite for filter 4; with other values the creator gets all his orders.
 */
const isHis = (document: Document, account: Account) => document.handler === account.accId

/**
 * The test of the turn keeps out documents that wait for the same account in another role, such as
 * one returned to it as the applicant.
 */
const approvalsOf = (account: Account, filter: unknown) => (document: Document) =>
  String(filter) === '2' ? decidedBy(document, account) : stepOf(document).turn === 'approver' && waitsFor(document, account)

/**
 * The end of the pattern leaves out contract_check, where the contract has been sent and waits for
 * the office.
 */
const contractsToSend = (account: Account) => (document: Document) => isHis(document, account) && /_contract(_refuse)?$/.test(document.step)

/**
 * The filters are given as numbers here and may come as text from a form; the predicates turn them
 * into text before they compare.
 */
export const counts = {
  orderCreate: ({ documents }: State, account: Account) => documents.filter(ordersOf(account, 3)).length,
  orderApprove: ({ documents }: State, account: Account) => documents.filter(approvalsOf(account, 1)).length,
}

/**
 * An end of 2025-03-04 00:00:00 gives 2025-03-05. An empty or missing text gives null, not an
 * invalid date.
 */
const dayAfter = (text?: string | null) => text ? timeText(new Date(new Date(text).getTime() + day)) : null

/** The design in the codes of the forms. */
function designRecord({ number, storeNo, data: { design, former, contract } }: Document) {
  // The former contract comes first, so its tax details fill the form of a renewal until a
  // contract of its own is there. The design comes last and wins where names are shared.
  return {
    ...former, ...contract, ...design,
    contractNo: number, storeNo,
    riskLevel: design.serviceLevel ?? null,
    deviceDeposit: design.deviceDeposit ?? null,
    warehouseName: design.warehouseName ?? null,
    spareCard: design.spareCard ?? 0,
    // A renewal begins when the contract before it ends.
    signTime: contract?.signTime ?? (design.contractType === 'renew' ? dayAfter(design.endTime) : null),
  }
}

function siteFacts(state: State, { storeNo, data: { design, former, contract } }: Document) {
  const site = findSite(state, storeNo)
  // Before the design has passed there is no site, and the same fields are read from the design.
  // Afterwards the site counts, as its name or address may have been corrected.
  const { storeName, storeAddress, storeGpsx, storeGpsy, workspaceName, workspaceId, storeType, isRent } = site ?? design
  return {
    ...site, storeNo, storeName, storeAddress, storeGpsx, storeGpsy, workspaceName, workspaceId, storeType, isRent: Number(isRent),
    storeTypeName: businessTypes.find((known) => known.storeType === storeType)?.storeTypeName ?? null,
    isOtherPlace: Number(design.isOtherPlace), serviceLevel: design.serviceLevel,
    customerNo: (contract ?? former)?.customerNo ?? design.customerNo ?? null,
    storePics: design.storePics ?? [], constructionRemark: design.constructionRemark ?? null,
  }
}

export const methods: Methods = {
  storefront_app_conceptualDesignCommit: { answer: commit },

  storefront_app_approvalDesign: { answer: ({ contractNo }, visit) => judge(visit, documentNamed(visit.state, designKinds, contractNo), 'pass') },
  storefront_app_refuseDesign: {
    answer({ contractNo, remark }, visit) {
      // With an empty remark refuse throws while the arguments are still being worked out, so
      // judge isn't reached and the document stays as it was.
      judge(visit, documentNamed(visit.state, designKinds, contractNo), 'refuse', remark || refuse(400, '请输入退回原因'))
    },
  },
  storefront_app_cancelDesign: { answer: ({ contractNo, remark }, visit) => voidDocument(visit, designKinds, contractNo, remark) },

  storefront_app_queryDesignInfo: {
    answer(params, { state }) {
      // The form of a renewal knows its site alone, also when it corrects one that came back.
      const returned = params.contractNo ? undefined
        : state.documents.find(({ storeNo, step }) => storeNo === String(params.storeNo) && /^s[rc]_design_refuse$/.test(step))
      // The search for a returned form covers renewals and changes but not new designs. A
      // contractNo in the request skips it, and so that document is the one shown.
      const document = returned ?? designNamed(state, params)
      return { design: designRecord(document), info: siteFacts(state, document), device: document.data.device }
    },
  },

  storefront_query_app_designProcessList: { answer: (params, visit) => listOf(visit, params, ordersOf(visit.account, params.filter)) },
  storefront_app_queryProcessList: {
    // The same orders as in the list above, less the renewals and changes.
    answer: (params, visit) => listOf(visit, params, (document) => document.kind === 'design' && ordersOf(visit.account, params.filter)(document)),
  },
  storefront_query_app_approvalProcessList: { answer: (params, visit) => listOf(visit, params, approvalsOf(visit.account, params.filter)) },
  storefront_query_app_contractProcessList: { answer: (params, visit) => listOf(visit, params, contractsToSend(visit.account)) },

  /** What stands at a site now, from which its next contract is designed. */
  storefront_query_app_storeDevices: {
    answer: ({ storeNo }, { state }) => siteDevicesOf(state, storeNo).map((device) => installed(state, device)),
  },
}

/**
 * Turns a device at a site into a row of the design form, which keptDevices takes back unchanged
 * in meaning. It asks for the hosts alone, so a caller may pass a shortened list of them.
 */
export function installed(state: Pick<State, 'hosts'>, device: State['siteDevices'][number]) {
  // Rows with another isMain have no host to look for, and their userName and userAddress become
  // null.
  const host = device.isMain === 1 ? findHost(state, device.devPlantId) : undefined
  return {
    id: device.deviceId, isMain: device.isMain, isNew: device.newOrOld === '旧' ? 0 : 1, quantity: device.quantity, isRent: device.isRent,
    deviceModel: device.deviceModel, warehouseDeviceId: device.productNo, warehouseCategoryName: device.warehouseCategoryName, warehouseCategoryId: null,
    userName: host?.userName ?? null, userAddress: host?.userAddress ?? null,
  }
}
