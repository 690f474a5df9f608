/*
 * Fills a state with example contracts at every stage, from plans still to be judged to contracts
 * that have ended. For each one, add has dataOf make up the form data, begins a document with it
 * and lets walk put it through its steps with dates that follow one another. A running number,
 * turn, picks the variants by remainder, so the same turn gives the same choices. The state must
 * already hold its sites, devices, hosts and frame contracts. Contracts of served sites come
 * first, because the renewals and changes at the end look up the contract they follow.
 */
import type { State } from '../../areas'
import { costOf } from '../catalogue'
import { dateText } from '../days'
import { awaitsOpening, type Site } from '../sitesSeed'
import type { Params } from '../../methods'
import { ownerOf } from '../payments/orders'
import { designKinds } from './contracts'
import { installed } from './designs'
import { begin, kindOf, put, type Document } from './life'
import { ago, hours, sitesAt } from './samples'

/**
 * Keyed by the storeType of a site. A type that is missing here gets 其他零售类 in dataOf.
 */
const natures: Record<string, string> = { storefront: '其他零售类', isc: '办公场所', ezviz: '餐饮食品类', cloudVisual: '仓储及物流类' }

/** A number that passes the check of its last figure. */
function identityNumber(turn: number) {
  // This gives 17 figures: six fixed ones, a year from 1962 to 1995, a month from 01 to 09, a day
  // from 10 to 27 and three figures from 103 to 902. Each part keeps its width for any turn from 0
  // up, which the weights below rely on, as they go by place.
  const figures = `330106${1962 + (turn % 34)}0${1 + (turn % 9)}${10 + (turn % 18)}${String(103 + (turn * 7) % 800)}`
  // The weights are powers of two modulo 11, from 7 at the first place down to 2 at the
  // seventeenth. For turn 0 the sum is 163, its remainder 9, and the figure at index 9 of the
  // string below is 3.
  const sum = [...figures].reduce((total, figure, place) => total + Number(figure) * (2 ** (17 - place) % 11), 0)
  return figures + '10X98765432'[sum % 11]
}

/**
 * Used for a site without devices of its own. The last two numbers of a row are the quantity and
 * isMain, in that order.
 */
const usualDevices: [string[], string[], string | null, string | null, number, number][] = [
  [['主机', '报警主机', '网络报警主机'], ['11', '111', '1101'], '6001', '网络报警主机 32防区', 1, 1],
  [['报警配件', '探测器', '红外探测器'], ['12', '121', '1102'], '6007', '双鉴红外探测器', 4, 0],
  [['报警配件', '探测器', '门磁'], ['12', '121', '1104'], '6009', '卷帘门门磁', 2, 0],
  [['视频监控', '摄像机'], ['13', '1201'], '6015', '400万半球摄像机', 2, 3],
]

type Equipment = ReturnType<typeof installed>[]

/** What stands at each site, found in one pass. */
function equipmentBySite({ siteDevices, hosts }: State) {
  // Looked up by userPlatid, so each device finds its host without a walk through all hosts. If
  // two hosts shared a number, the later one would win.
  const numbered = new Map(hosts.map((host) => [host.userPlatid, host]))
  const found = new Map<string, Equipment>()
  for (const device of siteDevices) {
    const host = numbered.get(device.devPlantId)
    // installed gets a list with the one matching host or none, which keeps its own search short.
    // The result matches the rows the server gives for a site's devices, so samples and real
    // renewals start from the same shape.
    found.set(device.storeNo, [...found.get(device.storeNo) ?? [], installed({ hosts: host ? [host] : [] }, device)])
  }
  return found
}

/**
 * Without signedOn only the design and the devices come back. With it the site information and the
 * contract are added, so the caller decides by the step how much has been filled in. As an
 * example, turn 4 gives 12 months and a private person as the customer, since 4 % 3 is 1.
 */
function dataOf(state: State, site: Site, turn: number, contractType: string, there: Equipment = [], signedOn?: Date): Params {
  const months = [12, 24, 12, 36][turn % 4]
  const isCompany = turn % 3 !== 1
  const owner = ownerOf(state, site)
  const company = owner?.taxKind === '1' ? owner : undefined
  // Frame terms need three things: a site of contractType 1, an owner that is a company, and a
  // frame contract with the same customerNo. If one is lacking, frame is false or undefined and
  // the spread further down adds nothing. An empty list of specs ends the same way, because the
  // remainder by 0 finds no entry.
  const frame = site.contractType === '1' && company && state.frameContracts.find(({ customerNo }) => customerNo === company.customerNo)
  const spec = frame && frame.frameContractSpec[turn % frame.frameContractSpec.length]
  // The frame's terms are spread last so that they replace the made-up amount, indemnity and
  // months. Without a frame, turn 4 gives an amount of 2400 + 4 * 360 = 3840 and, for a renewal, a
  // historyAmount of 2280 + 4 * 360 = 3720.
  const design = {
    storeName: site.storeName, storeAddress: site.storeAddress, storeGpsx: site.storeGpsx, storeGpsy: site.storeGpsy,
    workspaceName: site.workspaceName, workspaceId: site.workspaceId, storeType: site.storeType, isRent: site.isRent,
    storePics: turn % 7 === 6 ? null : [`/kms/sample/设备分布图-${site.storeName}.svg`, `/kms/sample/店面-${site.storeName}.svg`],
    serviceLevel: ['一星', '二星', '五星'][turn % 3], companyCode: '301', companyName: site.companyName,
    amount: 2400 + (turn % 9) * 360, indemnityAmount: [50000, 100000, 200000][turn % 3], projectCost: 200 + (turn % 6) * 50, standardAmount: 0,
    historyAmount: contractType === 'create' ? null : 2280 + (turn % 9) * 360,
    serviceMonth: String(months), contractType, isOtherPlace: turn % 8 === 5 ? 1 : 0, otherCost: '0', talkerName: '',
    constructionRemark: turn % 5 === 3 ? null : '走线从吊顶内穿管，营业结束后施工', remark: turn % 6 === 4 ? null : '客户要求节前完工',
    ...frame && spec && {
      frameContractNo: frame.frameContractNo, frameContractName: frame.contractFrameName || null, frameContractSpec: spec,
      amount: spec.frameSpecAmount, indemnityAmount: spec.frameSpecIndemnityAmount, serviceMonth: '1',
      startTime: `${frame.startTime} 00:00:00`, endTime: `${frame.endTime} 00:00:00`, customerNo: frame.customerNo,
    },
  }
  // Rows are copied because several contracts of one site are made from the same list; without the
  // copies a change to one contract's devices would show in the others.
  const device = there.length ? there.map((row) => ({ ...row })) : usualDevices.map(([warehouseCategoryName, warehouseCategoryId, warehouseDeviceId, deviceModel, quantity, isMain], place) => ({
    id: place + 1, isMain, isNew: (turn + place) % 5 === 4 ? 0 : 1, quantity, isRent: site.isRent,
    warehouseCategoryName, warehouseCategoryId, warehouseDeviceId, deviceModel, userName: null, userAddress: null,
  }))
  if (!signedOn) return { design, device }

  // Cuts the name at the first full-width bracket, so the branch in brackets doesn't get into the
  // company name.
  const name = site.storeName.replace(/（.*/, '')
  // The made-up tax details go by isCompany. When the site has a company as its owner, the spread
  // at the end replaces them with the owner's own, so contract and customer agree. The three
  // fields about other than standard terms change together, at turns such as 2 and 8.
  const contract = {
    signTime: dateText(signedOn), operationNature: natures[site.storeType] ?? '其他零售类', contacts: site.storeContacts, contactsTel: site.storeTel,
    taxName: isCompany ? `杭州${name}有限公司` : site.storeContacts, taxIdNo: isCompany ? `91330106MA2C${String(20417 + turn * 31)}${turn % 10}` : identityNumber(turn),
    taxAddress: isCompany ? site.storeAddress : null, taxTel: isCompany ? site.storeTel : null,
    taxBankers: isCompany ? '中国工商银行杭州武林支行' : null, taxAccount: isCompany ? `12020201${String(9900012345 + turn * 7919)}` : null,
    taxKind: isCompany ? '1' : '0', taxType: isCompany && turn % 2 ? '1' : '2', customerNo: null as string | null,
    isStandard: turn % 6 === 2 ? 0 : 1, processNo: turn % 6 === 2 ? `FB${2023100 + turn}` : null, notStandardRules: turn % 6 === 2 ? '逾期付款违约金按日万分之三计算' : null,
    payCycleMonth: turn % 4 === 3 ? '-1' : '12', contractRemark: turn % 3 ? '' : '按年付费，到期前一个月提醒',
    ...company && Object.fromEntries(['customerNo', 'taxName', 'taxIdNo', 'taxAddress', 'taxTel', 'taxBankers', 'taxAccount', 'taxKind', 'taxType'].map((field) => [field, company[field as 'taxName']])),
  }
  const info = {
    storeNo: site.storeNo, storeName: site.storeName, storeContacts: site.storeContacts, storeTel: site.storeTel, belongArea: site.workspaceName.replace('工作区', '区'),
    isCity: '1', useNetworkCable: '1', useSimCard: turn % 2 ? '1' : '0', usePhoneWire: '0', siteTel1: site.storeTel, siteTel2: turn % 3 ? '' : '0571-87561203',
    store_pics: [`/kms/sample/设备分布图-${site.storeName}.svg`], storeGpsx: site.storeGpsx, storeGpsy: site.storeGpsy, storeAddress: site.storeAddress,
  }
  return { design, device, info, contract }
}

/**
 * Steps are named by prefix and step, as in sr_contract. These prefixes must stay the same as
 * those that lifeOf is called with in designs.ts.
 */
const prefixes: Record<string, string> = { design: 'sf', renewal: 'sr', change: 'sc' }
const types: Record<string, string> = { design: 'create', renewal: 'renew', change: 'change' }

/** The road of a contract, and how each of its steps was reached. */
const road: [step: string, by: 'applicant' | 'approver' | 'office', comment: string][] = [
  ['design_quote', 'applicant', '提交'], ['info', 'approver', '审批通过'], ['contract', 'applicant', '提交网点信息'],
  ['contract_check', 'applicant', '提交合同'], ['build', 'office', '审批通过'], ['service', 'office', '网点已开通'],
]

/**
 * Puts the document through the road up to last, beginning at from. Renewals and changes have no
 * info or build step; their contract step therefore follows straight on the approval and is put
 * down to the approver.
 */
function walk(state: State, document: Document, last: string, from: Date, approver: string) {
  const prefix = prefixes[document.kind]
  const refused = last.endsWith('_refuse')
  // Steps that lie off the road are mapped to the road step they branch from; others stand for
  // themselves. With contract_refuse, a new design passes quote, info, contract and contract_check
  // at 0, 5, 10 and 15 hours, and is refused at 20.
  const until = { design_refuse: 'design_quote', contract_refuse: 'contract_check', cancel: 'design_quote', end: 'service', succession: 'service' }[last] ?? last
  let at = from
  // Moves the clock on by 5 hours after each step, so the history of a document stays in order.
  const act = (step: string, by: string, comment: string) => {
    const accId = { applicant: document.creator, approver, office: '1002' }[by]!
    put(state, document, `${prefix}_${step}`, accId, comment, at)
    at = hours(at, 5)
  }
  for (const [step, by, comment] of road) {
    // Only a new site is described and built.
    if (kindOf(document).steps[`${prefix}_${step}`]) act(step, prefix !== 'sf' && step === 'contract' ? 'approver' : by, prefix !== 'sf' && step === 'contract' ? '审批通过' : step === 'design_quote' ? `提交${kindOf(document).name}` : comment)
    if (step === until) break
  }
  // The road is done by now, and at most one of these four adds the closing step that isn't on it.
  if (refused) act(last, last.startsWith('design') ? 'approver' : 'office', last.startsWith('design') ? '驳回：理赔额与客户服务等级不符，请重新核算' : '驳回：开票信息有误，请与客户核对')
  if (last === 'cancel') act(last, 'applicant', '作废：客户暂不开店')
  if (last === 'end') act(last, 'office', '由新合同接替')
  if (last === 'succession') act(last, 'applicant', '提交续签方案')
}

/**
 * The Date constructor carries days over into the next or the previous month. From 2025-03-04, -1
 * year and 1 day give 2024-03-05, the first day of a one-year term that ends on 2025-03-04.
 */
const wholeYears = (date: Date, years: number, days = 0) => new Date(date.getFullYear() + years, date.getMonth(), date.getDate() + days)

/** A design is begun some days before its contract, the first one before the site is opened. */
const signedBefore = (starts: Date, site: Site) => hours(new Date(Math.max(starts.getTime(), new Date(site.openTime).getTime())), -240)

export function designSamples(state: State) {
  const equipment = equipmentBySite(state)
  const creatorOf = (turn: number) => turn % 6 === 1 ? '1003' : ['1002', '1005'][turn % 2]
  // When ends is given, the step must be one that counts as signed, because the signTime of the
  // contract is then set to the start of the term.
  const add = (kind: string, site: Site, turn: number, step: string, at: Date, { creator = '1003', approver = '1002', number, ends, term = 1 }: { creator?: string; approver?: string; number?: string; ends?: Date; term?: number } = {}) => {
    // The underscore in contract_ matters: contract_check and contract_refuse count as signed, the
    // bare contract step doesn't.
    const isSigned = /build|service|succession|end|contract_/.test(step)
    const data = dataOf(state, site, turn, types[kind], equipment.get(site.storeNo), isSigned || step === 'contract' ? at : undefined)
    // At this step the site has been described but nothing is signed. dataOf was given a date for
    // the sake of info, so the contract it also made is taken out again.
    if (step === 'contract') delete data.contract
    if (ends) {
      const years = wholeYears(ends, -term, 1)
      // The first one begins with the site.
      const opened = new Date(site.openTime)
      const starts = opened > years ? opened : years
      // The divisor is about 30.4 days. A one-year term spans 364 days between its first and last
      // day, which gives 11.96 and rounds to 12 months; a very short first term still counts as 1.
      Object.assign(data.design, { startTime: `${dateText(starts)} 00:00:00`, endTime: `${dateText(ends)} 00:00:00`, serviceMonth: data.design.frameContractNo ? '1' : String(Math.max(1, Math.round((ends.getTime() - starts.getTime()) / 2_630_000_000))) })
      data.contract.signTime = dateText(starts)
    }
    // Worked out after the dates and months are settled, since costOf is given the whole data. It
    // replaces the 0 from dataOf.
    data.design.standardAmount = costOf(state, data).total
    const document = begin(state, kind, { storeNo: site.storeNo, creator, data, number }, at)
    walk(state, document, step, at, approver)
    return document
  }

  // Every site in service, paused or stopped has its contracts, most for a year.
  state.sites.forEach((site, turn) => {
    if (!site.contractEndTime) return
    const end = new Date(`${site.contractEndTime.slice(0, 10)} 00:00:00`)
    // The number of contracts in a row, from 1 to 3. A site opened 1.2 years before its end gets
    // 2, one opened five years before gets 3.
    const years = Math.min(3, Math.max(1, Math.ceil((end.getTime() - new Date(site.openTime).getTime()) / (365 * 24 * 3600_000))))
    // True when the end is more than a year and 20 days away. A last contract of one year would
    // then begin in the future, though it should be in service already.
    const isLong = wholeYears(end, -1, -20).getTime() > Date.now()
    // Runs from the oldest contract to the newest, so that a later findLast meets the newest one.
    for (let back = years - 1; back >= 0; back--) {
      // The newest may have been signed for two years.
      const ends = wholeYears(end, -back - (back && isLong ? 1 : 0))
      // With an end of 2026-06-30 and isLong, the newest contract runs from 2024-07-01, and the
      // one before it ends on 2024-06-30, two years back instead of one.
      const term = !back && isLong ? 2 : 1
      // Older contracts have ended, and so has the newest if the site stands at 999. Of three
      // contracts the oldest has the suffix -1, the next -2, and the newest has none.
      add(back === years - 1 ? 'design' : 'renewal', site, turn, back || site.processNode === '999' ? 'end' : 'service', signedBefore(wholeYears(ends, -term, 1), site),
        { creator: creatorOf(turn), ends, term, number: `HT${site.storeNo.slice(2)}${back ? `-${years - back}` : ''}`, approver: turn % 12 === 1 ? '1003' : '1002' })
    }
    const opened = new Date(site.openTime)
    // The opening is a document of its own, begun 90 hours before the site opens and finished at
    // the very openTime.
    const opening = begin(state, 'opening', { storeNo: site.storeNo, creator: creatorOf(turn), data: { storeNo: site.storeNo, openTime: site.openTime.slice(0, 10) } }, hours(opened, -90))
    put(state, opening, 'sf_info_open', '1002', '合同通过，待施工与资料上报', hours(opened, -90))
    put(state, opening, 'sf_info_open_approve', opening.creator, '提交网点开通', hours(opened, -20))
    put(state, opening, 'sf_info_open_finish', '1002', '审批通过', opened)
  })

  // Sites on their way to the opening.
  state.sites.filter(awaitsOpening).forEach((site, turn) => add('design', site, turn, 'build', ago(200 + turn * 20), { creator: creatorOf(turn) }))
  // From the processNode of a site to the steps its contract may stand at; several steps are dealt
  // out in turn.
  const stages: Record<string, string[]> = { 201: ['info'], 301: ['contract', 'contract_refuse'], 302: ['contract_check'], 303: ['build'] }
  for (const [node, steps] of Object.entries(stages)) {
    sitesAt(state, node).forEach((site, turn) => add('design', site, turn + Number(node), steps[turn % steps.length], ago(60 + turn * 31 + (Number(node) % 100) * 40)))
  }

  // Shops that are still a plan, and contracts that are to go on or to change.
  const served = sitesAt(state, '601').slice(40)
  const plans: [name: string, street: string, step: string, creator: string][] = [
    ['半山咖啡馆', '拱墅区半山路18号', 'design_quote', '1003'], ['云上花艺', '西湖区文一西路522号', 'design_refuse', '1003'],
    ['星河儿童摄影', '滨江区江陵路1916号', 'design_quote', '1005'], ['老杭帮面馆 & 小吃', '上城区中河南路37号', 'design_quote', '1002'],
    ['鲜果时光', '下城区建国北路650号', 'cancel', '1003'], ['青竹茶舍', '西湖区龙井路9号', 'design_refuse', '1003'],
  ]
  // Planned shops are numbered above the highest site. They aren't added to the sites, so turn has
  // to keep their numbers apart: after 1200 come HZ1201, HZ1202 and so on.
  const places = Math.max(...state.sites.map(({ storeNo }) => Number(storeNo.slice(2))))
  plans.forEach(([storeName, street, step, creator], turn) => add('design', {
    ...served[turn], contractType: '0', storeName, storeAddress: `浙江省杭州市${street}`, storeNo: `HZ${places + turn + 1}`,
  }, 400 + turn, step, ago(3 + turn * 19), { creator }))

  const next: [kind: string, step: string, creator: string][] = [
    ['renewal', 'design_quote', '1003'], ['change', 'design_quote', '1003'], ['renewal', 'design_refuse', '1003'], ['change', 'design_refuse', '1003'],
    ['renewal', 'contract', '1003'], ['renewal', 'contract_check', '1003'], ['change', 'contract_refuse', '1003'], ['renewal', 'cancel', '1003'],
    ['renewal', 'design_quote', '1002'], ['change', 'design_quote', '1005'],
  ]
  // Sites whose contracts end soonest come first. The times are texts that begin with the year, so
  // comparing them as text sorts them by date.
  const ending = served.toSorted((one, other) => one.contractEndTime.localeCompare(other.contractEndTime))
  next.forEach(([kind, step, creator], turn) => {
    const site = ending[turn * 2]
    // Must be looked up before add is called, because the new document has the same storeNo and
    // would itself be the last one found.
    const before = state.documents.findLast((document) => designKinds.includes(document.kind) && document.storeNo === site.storeNo)!
    const at = ago(8 + turn * 23)
    const document = add(kind, site, turn + 500, step, at, { creator })
    // The same carrying over as in commit of designs.ts: the signed contract becomes former, and
    // info and the old term stay with the new design.
    document.data.former = before.data.contract
    document.data.info = before.data.info
    Object.assign(document.data.design, { startTime: before.data.design.startTime, endTime: before.data.design.endTime })
    // The contract before shows that a successor is under way, with a step of its own prefix. A
    // cancelled successor leaves it in service.
    if (step !== 'cancel') put(state, before, `${prefixes[before.kind]}_succession`, creator, kind === 'renewal' ? '提交续签方案' : '提交变更方案', at)
  })
}
