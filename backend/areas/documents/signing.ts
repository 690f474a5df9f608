/*
 * Takes a design through the site's details and the signing of its contract, and words the result
 * for reading. Details are accepted first and set the site to 301; the contract can follow only
 * when the document has left sf_info and its design steps. Both requests store what was sent as
 * JSON text in `document.sent`, by which a repeated request is known and answered without a second
 * move. The lists then show signed contracts, with a status drawn from the document's step, the
 * site's node and the end date.
 */
import type { State } from '../../areas'
import type { Account } from '../accounts'
import { dayText } from '../days'
import { businessTypes, findSite } from '../sites'
import { holds, pageOf, refuse, type Methods, type Params } from '../../methods'
import { contractEnd, designKinds, designNamed } from './contracts'
import { documentNamed, move, stepOf, type Document } from './life'

/** The same record sent once more after a lost answer. */
const isSentAgain = (document: Document, record: Params) => document.sent === JSON.stringify(record)

/**
 * Hands the document back, so that it can wrap a lookup; reading and sending a contract go through
 * the same gate.
 */
const mustHaveSite = (document: Document) => {
  if (document.step === 'sf_info') refuse(409, '请先提交网点信息')
  if (/_design_/.test(document.step)) refuse(409, '方案尚未通过审批')
  return document
}

function signed({ taxName, signTime, taxIdNo, ...rest }: Params) {
  if (!signTime) refuse(400, '请选择签约时间')
  if (!String(taxName ?? '').trim()) refuse(400, '请输入签约客户名称')
  if (!String(taxIdNo ?? '').trim()) refuse(400, '请输入纳税人识别号')
  // Blank names are refused, but what is stored keeps its spaces. signTime is cut to a day before
  // the record is compared or stored, so the first request and its repetition are in the same
  // form.
  return { ...rest, taxName, taxIdNo, signTime: dayText(signTime) }
}

/**
 * Both halves are needed: the step alone does not prove that contract data is there. An sf_build
 * document with a contract counts, a cancelled one does not.
 */
export const isSigned = ({ step, data }: Document) => !!data.contract && /_(build|service|succession|end)$/.test(step)

/** What a contract is called at its site. */
function statusOf(state: State, { step, storeNo, data }: Document, now: Date) {
  // An ended contract is settled first, because the node belongs to the site and may by now speak
  // for a later contract.
  if (step.endsWith('_end')) return '已结束'
  const node = findSite(state, storeNo)?.processNode
  // A paused or stopped site outranks the dates, so a contract past its end still reads as paused
  // at node 602.
  if (node === '602') return '暂停服务'
  if (node === '999') return '停止'
  // Expiry is tested only after the build step. An end time one second before `now` reads as
  // expired, one equal to it as still in service.
  return step.endsWith('_build') ? '待开通' : new Date(data.design.endTime).getTime() < now.getTime() ? '已到期' : '服务中'
}

/**
 * The keys are matched as strings, so a numeric isMain of 1 finds its name; an unlisted value is
 * worded as 其他.
 */
const deviceNames: Record<string, string> = { 1: '主机', 2: 'DVR/NVR', 3: 'IPC', 4: '萤石设备' }
/**
 * Any taxType other than these two falls back to the ordinary invoice.
 */
const invoiceKinds: Record<string, string> = { 1: '专用发票', 2: '增值税电子普通发票' }

/** The design, its contract and its invoices, worded for reading. */
function wording(state: State, document: Document) {
  const { number, storeNo, step, data: { design, device, contract } } = document
  const site = findSite(state, storeNo)
  // These defaults replace undefined, so dates not yet set reach the reader as null.
  const { startTime = null, endTime = null, frameContractNo = null } = design
  // With a start there must be an end too, as both are sliced. 2024-03-01 00:00:00 and 2025-02-28
  // 23:59:59 give 2024-03-01~2025-02-28; without a start the period is null.
  const period = startTime && `${startTime.slice(0, 10)}~${endTime.slice(0, 10)}`
  // Accepts 0 as a number or as text. It decides which of taxId and taxIdNo carries the stored
  // number; the other is null.
  const isPerson = String(contract?.taxKind) === '0'
  // In `info` the details sent with this document override those of the site, but processNode is
  // set last from the site, so an old copy can't hide its present stage.
  return {
    design: {
      contractNo: number, contractType: design.contractType, storeNo,
      storeName: site?.storeName ?? design.storeName, storeAddress: site?.storeAddress ?? design.storeAddress, workspaceName: site?.workspaceName ?? design.workspaceName,
      frameContractNo, frameNo: frameContractNo, frameName: design.frameContractName ?? null, frameSpecName: design.frameContractSpec?.frameSpecName ?? null,
      startTime, endTime,
      storeType: businessTypes.find(({ storeType }) => storeType === design.storeType)?.storeTypeName ?? '',
      isRent: Number(design.isRent), rentType: Number(design.isRent) === 1 ? '租赁公司设备' : '客户自己设备',
      department: '杭州营业部', companyName: design.companyName ?? null,
      otherPlace: Number(design.isOtherPlace) === 1 ? '异地' : '本地',
      serviceLevel: design.serviceLevel ?? null, indemnityAmount: design.indemnityAmount ?? null, projectCost: design.projectCost ?? null,
      constructionRemark: design.constructionRemark ?? null, remark: design.remark ?? null,
      serviceMonth: frameContractNo ? period : `${design.serviceMonth}个月`,
      standardAmount: design.standardAmount ?? null, amount: design.amount ?? null,
      taxIdNo: contract?.taxIdNo ?? null, storePics: design.storePics ?? [],
      approvalStatus: step.endsWith('_cancel') ? 'cancel' : null,
      devices: (device as Params[]).map(({ isMain, isNew, warehouseDeviceId, warehouseCategoryName, deviceModel, quantity }) => ({
        mainType: deviceNames[isMain] ?? '其他', newType: isNew === 1 ? '新' : '旧', quantity,
        modelType: warehouseDeviceId ? deviceModel : warehouseCategoryName.join('/'),
      })),
    },
    contract: contract ? {
      signTime: contract.signTime, standardType: Number(contract.isStandard) === 1 ? '标准合同' : '非标合同',
      processNo: Number(contract.isStandard) === 1 ? '' : contract.processNo, notStandardRules: contract.notStandardRules ?? null,
      operationNature: contract.operationNature, contacts: contract.contacts, contactsTel: contract.contactsTel,
      payCycleType: Number(contract.payCycleMonth), amount: design.amount, contractRemark: contract.contractRemark || null,
    } : null,
    invoice: contract ? {
      taxName: contract.taxName, taxKind: isPerson ? '个人' : '企业', taxType: invoiceKinds[contract.taxType] ?? '增值税普通发票',
      taxId: isPerson ? null : contract.taxIdNo, taxIdNo: isPerson ? contract.taxIdNo : null,
      taxAddress: contract.taxAddress || null, taxBankers: contract.taxBankers || null, taxAccount: contract.taxAccount || null, taxTel: contract.taxTel || null,
    } : null,
    info: site ? { ...site, ...document.data.info, processNode: site.processNode } : null,
    device,
  }
}

/** Scans and documents of a contract. A few were never filed. */
const filesOf = ({ number, data: { contract } }: Document) => Number(number.slice(-3)) % 11 === 8 ? [] : [
  `/kms/sample/服务合同-${number}.pdf`, `/kms/sample/合同签字页-${contract.taxName}.svg`, `/kms/sample/营业执照-${contract.taxName}.svg`,
  ...contract.notStandardRules ? [`/kms/sample/补充条款-${number}.pdf`] : [],
]

/** One row for each site: a contract that has ended lies with the one after it. */
const filedFor = ({ accId }: Account) => (document: Document) => isSigned(document) && !document.step.endsWith('_end') && document.creator === accId

export const methods: Methods = {
  storefront_app_queryStoreInfo: {
    answer(params, { state }) {
      const document = designNamed(state, params)
      const site = findSite(state, document.storeNo)
      // The details sent with this document come after the site's own and win. Before any are
      // sent, `info` is null while the devices are still given.
      return { info: document.data.info && site ? { ...site, ...document.data.info } : null, device: document.data.device }
    },
  },

  storefront_app_createStorefrontInfo: {
    answer({ info, device }, visit) {
      const { state } = visit
      const ofSite = state.documents.filter(({ kind, storeNo }) => kind === 'design' && storeNo === String(info?.storeNo))
      // The latest design waiting for details is preferred. Falling back to the last one lets a
      // repeated request find the document that has already moved on, so that the comparison below
      // can recognise it.
      const document = ofSite.findLast(({ step }) => step === 'sf_info') ?? ofSite.at(-1) ?? refuse(404, '该网点没有待提交的网点信息')
      if (isSentAgain(document, info)) return
      if (!String(info.storeName ?? '').trim()) refuse(400, '请输入网点名称')
      // The name is checked before the move and the data is written after it, so a request turned
      // down for its name leaves document and site untouched.
      move(visit, document, 'inform', { told: '提交网点信息' })
      const { storeNo, storeName, storeAddress, storeGpsx, storeGpsy, storeContacts, storeTel } = info
      document.data.info = info
      // One text is kept for each document; the contract sent later takes its place.
      document.sent = JSON.stringify(info)
      // An empty address spreads nothing, and coordinates are taken only as a pair, so a longitude
      // without a latitude changes neither.
      Object.assign(findSite(state, storeNo)!, {
        storeName, storeContacts: storeContacts ?? '', storeTel: storeTel ?? '', processNode: '301',
        // A place that wasn't picked anew stays what it was.
        ...storeAddress && { storeAddress }, ...storeGpsx && storeGpsy && { storeGpsx: String(storeGpsx), storeGpsy: String(storeGpsy) },
      })
      for (const host of (device ?? []) as Params[]) {
        // Ids are compared as strings. Only the name and address of a known row change; a host
        // that isn't in the document's device list is dropped.
        const row = document.data.device.find(({ id }: Params) => String(id) === String(host.id))
        if (row) Object.assign(row, { userName: host.userName, userAddress: host.userAddress })
      }
    },
  },

  storefront_app_queryContractInfo: {
    answer({ contractNo }, { state }) {
      const { data: { design, contract } } = mustHaveSite(documentNamed(state, designKinds, contractNo))
      // The amount is the design's and overrides one in the contract. Before signing, the answer
      // holds just the number, the amount and a null signTime.
      return { ...contract, contractNo, amount: design.amount, signTime: contract ? `${contract.signTime} 00:00:00` : null }
    },
  },

  storefront_query_app_contractExpiryTime: {
    answer({ signTime, contractNo }, { state }) {
      const { data: { design } } = documentNamed(state, designKinds, contractNo)
      return signTime ? contractEnd(design, signTime) : refuse(400, '请选择签约时间')
    },
  },

  storefront_app_createOrUpdateContract: {
    answer({ contractNo, ...record }, visit) {
      const document = mustHaveSite(documentNamed(visit.state, designKinds, contractNo))
      const contract = signed(record)
      // A repeated record is passed over only where the step no longer offers `contract`. Where it
      // does, even an unchanged one is a real submission and has to move the document.
      if (!stepOf(document).to?.contract && isSentAgain(document, contract)) return
      move(visit, document, 'contract', { told: '提交合同' })
      // Stored after the move, and in the form that `signed` returned, which is also the form
      // compared next time.
      document.data.contract = contract
      document.sent = JSON.stringify(contract)
    },
  },

  storefront_app_queryCustomerInfo: {
    // The test of taxIdNo itself keeps an empty number from matching a customer; the answer is
    // then null.
    answer: ({ taxIdNo }, { state }) => state.customers.find((customer) => taxIdNo && customer.taxIdNo === String(taxIdNo)) ?? null,
  },

  storefront_query_app_designInfo: { answer: (params, { state }) => wording(state, designNamed(state, params)) },

  storefront_app_queryContractList: {
    answer({ page, pageSize, keyword }, { state, account }) {
      // Pictures depend on the last three digits of the number: 008 and 019 both leave 8 when
      // divided by 11 and show none, while 010 shows its scans.
      const found = state.documents.filter(filedFor(account))
        .map((document) => ({ contractNo: document.number, storeName: findSite(state, document.storeNo)?.storeName ?? document.data.design.storeName, picUrls: filesOf(document) }))
        .filter(({ storeName, contractNo }) => holds(keyword, storeName, contractNo)).toReversed()
      // Counted after the keyword filter but before paging, so `count` covers all pages.
      return { list: pageOf(found, page, pageSize), count: found.length }
    },
  },

  storefront_info_contract_list: {
    answer({ storeNo }, { state, now }) {
      // Only the first row of a paused site, the last signed document in the state, carries days
      // and an amount without service; the others show 0. Ended contracts are listed here too,
      // unlike in the account's own list.
      const paused = findSite(state, storeNo)?.processNode === '602'
      return state.documents.filter((document) => document.storeNo === String(storeNo) && designKinds.includes(document.kind) && isSigned(document)).toReversed()
        .map((document, place) => ({
          contractNo: document.number, storeNo: document.storeNo, createTime: document.createTime,
          startTime: document.data.design.startTime?.slice(0, 10) ?? '', endTime: document.data.design.endTime?.slice(0, 10) ?? '',
          status: statusOf(state, document, now),
          unServiceDays: paused && !place ? 16 : 0, unServiceAmount: paused && !place ? 157.8 : 0,
        }))
    },
  },
}
