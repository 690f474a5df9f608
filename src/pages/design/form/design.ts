import { isGiven } from '@/components/form/rows'
import type { FormCheck } from '@/components/form/fields'
import { layTogether } from '@/common/changesOf'
import { deviceRows, type Equipment } from '@/domain/equipment'
import type { FrameSize } from '@/domain/records'

/** One form serves the design of a new site, a renewal and a change; this is what it holds. */
export interface Design {
  /** 1: a site of a chain, priced by its frame contract */
  userType: number
  storeName: string
  storeAddress: string
  storeGpsx: string | number
  storeGpsy: string | number
  workspaceName: string
  workspaceId: string
  storeType: string
  storeTypeName: string
  /** 1 the leasing company's devices, 0 the customer's own */
  isRent: number | ''
  companyCode: string | number
  companyName: string
  frameContractNo: string
  frameContractSpec: Partial<FrameSize> | ''
  frameName: string
  frameNote: string
  /** of the frame contract */
  period: string
  sbList: Equipment[]
  modeType: number
  isOtherPlace: number | ''
  indemnityAmount: string | number
  serviceLevel: string
  /** 1: the company keeps a spare card; told of sites in service */
  spareCard: number | string
  projectCost: string | number
  constructionRemark: string
  baseMonths: string
  /** 0 yes, 1 no */
  isGive: number | ''
  giftMonths: string
  months: string | number
  /** what a design that was there before runs for */
  storedMonths: string
  /** the company's cost as the server reckoned it, and what for */
  standardAmount: string | number
  reckonedFor: string
  /** the quote of the contract before */
  historyAmount: string | number
  amount: string | number
  storePics: string[]
  remark: string
}

export const emptyDesign = (userType: number): Design => ({
  userType, storeName: '', storeAddress: '', storeGpsx: '', storeGpsy: '', workspaceName: '', workspaceId: '', storeType: '', storeTypeName: '', isRent: '',
  companyCode: '', companyName: '', frameContractNo: '', frameContractSpec: '', frameName: '', frameNote: '', period: '',
  sbList: [], modeType: 0, isOtherPlace: '', indemnityAmount: '', serviceLevel: '', spareCard: '', projectCost: '', constructionRemark: '',
  baseMonths: '', isGive: '', giftMonths: '', months: '', storedMonths: '', standardAmount: '', reckonedFor: '', historyAmount: '', amount: '', storePics: [], remark: '',
})

/** How long the contract runs: the paid months and the given ones; as long as before until any are entered. */
export function contractMonths({ baseMonths, isGive, giftMonths, storedMonths }: Pick<Design, 'baseMonths' | 'isGive' | 'giftMonths' | 'storedMonths'>) {
  if (isGive === 0) return baseMonths && giftMonths ? Number.parseInt(baseMonths) + Number.parseInt(giftMonths) : ''
  return isGive === 1 ? baseMonths : baseMonths || storedMonths
}

/** What the company's cost depends on: when this changes, the cost on the screen is an old one. */
export const costBasis = ({ isRent, projectCost, months, sbList, modeType }: Design) =>
  JSON.stringify([isRent, Number(projectCost), Number(months), deviceRows({ sbList, modeType })])

export const layDesign = layTogether<Design>('months', 'standardAmount', 'reckonedFor')

const filled = (key: keyof Design) => (form: Design) => isGiven(form[key])
/** A chain's price stands in its frame contract. */
const single = (passes: (form: Design) => boolean) => (form: Design) => form.userType === 1 || passes(form)

const source: FormCheck<Design> = ['isRent', filled('isRent'), '请选择客户设备来源']
const company: FormCheck<Design> = ['companyName', filled('companyCode'), '请选择签约公司']
const parameters: FormCheck<Design>[] = [
  ['isOtherPlace', filled('isOtherPlace'), '请选择是否异地'],
  ['serviceLevel', filled('serviceLevel'), '请选择客户服务等级'],
  ['indemnityAmount', filled('indemnityAmount'), '请输入理赔额'],
  ['projectCost', filled('projectCost'), '外包施工费不能为空'],
]
const duration: FormCheck<Design> = ['months', single(filled('months')), '请输入执行时长']
const quote: FormCheck<Design> = ['amount', single(filled('amount')), '请输入报价']

/** Before the company's cost can be asked for, and before the whole is sent. */
export const newSiteChecks: { cost: FormCheck<Design>[]; whole: FormCheck<Design>[] } = {
  cost: [source, company, ['sbList', ({ sbList }) => sbList.length > 0, '请选择设备清单'], ...parameters, duration],
  whole: [
    ['storeName', filled('storeName'), '请输入网点名称'],
    ['storeAddress', filled('storeAddress'), '请输入网点地址'],
    ['storeAddress', ({ storeGpsx, storeGpsy }) => !!Number(storeGpsx) && !!Number(storeGpsy), '经纬度不能为空，请重新选择网点地址获取'],
    ['workspaceName', filled('workspaceId'), '请选择网点工作区'],
    source,
    ['frameName', ({ userType, frameContractNo }) => userType !== 1 || !!frameContractNo, '请选择框架合同'],
    company,
    ['sbList', ({ sbList }) => sbList.length > 0, '设备不能为空'],
    ['sbList', ({ sbList }) => sbList.some(({ type }) => type === 0), '请至少选择一个主机'],
    ['sbList', ({ sbList }) => sbList.every(({ num }) => Number(num) > 0), '设备数量为0的设备不能添加'],
    ...parameters,
    ['isGive', single(({ isGive, baseMonths, storedMonths }) => isGiven(isGive) || !baseMonths || !!storedMonths), '请选择是否赠送'],
    duration,
    quote,
    ['standardAmount', single(filled('standardAmount')), '公司成本不能为空'],
    ['storePics', ({ storePics }) => storePics.length > 0, '请先上传图片'],
    ['constructionRemark', filled('constructionRemark'), '请输入施工备注'],
    ['remark', filled('remark'), '请输入备注'],
  ],
}

const costOfRenewal: FormCheck<Design>[] = [
  ['indemnityAmount', filled('indemnityAmount'), '请输入理赔额'],
  ['projectCost', filled('projectCost'), '请输入外包施工费'],
  duration,
]
export const renewalChecks: typeof newSiteChecks = {
  cost: costOfRenewal,
  whole: [
    ...costOfRenewal,
    ['months', single(({ months }) => /^\d+$/.test(String(months))), '请输入整数的合同执行时长'],
    quote,
    ['remark', filled('remark'), '请输入备注'],
  ],
}
