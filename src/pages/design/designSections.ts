/*
 * Words a stored design as sections for three readers: one following a new site, one approving a
 * design, and one approving a renewal or change. The three builders share small helpers for the
 * frame contract, devices, charges, term and price, so a change to a helper shows in each builder
 * that uses it. They differ in where they look: whether equipment is rented comes from the design,
 * from `info` or from the first device.
 */
import { deviceCards } from '@/components/documents/deviceCards'
import type { RecordSection } from '@/components/documents/recordSections'
import type { Fact } from '@/components/facts'
import type { StoredDesign } from '@/components/designs/storedDesign'
import { dateOf } from '@/common/format/dates'
import { price } from '@/common/format/money'

type Own = NonNullable<StoredDesign['design']>
/**
 * Takes 1 or '1' as rented; anything else, a missing value included, reads as the customer's own
 * equipment.
 */
const source = (isRent: unknown) => (Number(isRent) === 1 ? '租赁公司设备' : '客户自己设备')

/** Sites of a chain run as long as their frame contract. */
const term = ({ frameContractNo, startTime, endTime, serviceMonth }: Own): Fact =>
  frameContractNo ? ['合同执行期限', startTime && `${dateOf(startTime)}~${dateOf(endTime)}`] : ['合同执行时长', `${serviceMonth ?? ''}个月`]

/**
 * The caller chooses what names the contract: the approver's view passes its name, the other two
 * its number.
 */
const frame = (name: unknown, { frameContractSpec }: Own): Fact[] => [['框架合同', name, '无'], ['合同规格', frameContractSpec?.content, '无']]
/**
 * The warehouse goes before the company, and `||` lets an empty warehouse name fall through too.
 */
const devices = (label: string, { warehouseName, companyName }: Own, device: StoredDesign['device']): RecordSection =>
  ({ title: '设备信息', rows: [[label, warehouseName || companyName, '无']], cards: deviceCards(device ?? []) })
/**
 * The indemnity is passed on as stored with '0' as its fallback, while the other two go through
 * `price`.
 */
const charges = ({ indemnityAmount, deviceDeposit, projectCost }: Own): Fact[] =>
  [['理赔额', indemnityAmount, '0'], ['设备押金', price(deviceDeposit)], ['外包施工费', price(projectCost)]]
/**
 * The empty third entry holds the place of the fallback, so that the tone lands in fourth
 * position.
 */
const quote = (label: string, amount: unknown): Fact => [label, price(amount), '', { tone: 'strong' }]

/** The design of a new site on its way. */
export function designSections({ design, device }: StoredDesign): RecordSection[] {
  const own = design ?? {}
  return [
    { title: '基本信息', rows: [...(own.frameContractNo ? frame(own.frameContractNo, own) : []), ['客户设备来源', source(own.isRent)]] },
    devices('签约公司', own, device),
    { title: '报价参数', rows: [['客户服务等级', own.riskLevel, '无'], ...charges(own), term(own), ['成本价', price(own.standardAmount)], quote('报价', own.amount)] },
    { title: '备注', rows: [['施工备注', own.constructionRemark, '无'], ['备注', own.remark, '无']] },
  ]
}

/**
 * A design without a contract type uses the '' entry, because `approvalSections` defaults to it. A
 * type not listed here gets an empty label, though its price is still shown.
 */
const quoteLabels: Record<string, string> = { create: '报价', '': '报价', renew: '续费报价', change: '变更报价' }

/** Any design for its approver. */
export function approvalSections({ design, info, device }: StoredDesign): RecordSection[] {
  const own = design ?? {}
  // Besides the label, the type decides on the former price: only 'renew' and 'change' show it,
  // and for others the row is `false`.
  const { contractType = '' } = own
  return [
    { title: '基本信息', rows: [...frame(own.frameContractName, own), ['客户设备来源', source(info?.isRent)]] },
    devices('签约公司', own, device),
    {
      title: '报价参数',
      rows: [
        ['是否异地', Number(own.isOtherPlace) === 1 ? '是' : '否'],
        ['客户服务等级', info?.serviceLevel, '无'],
        ...charges(own),
        own.frameContractNo ? ['合同执行期限', '见框架合同'] : term(own),
        ['renew', 'change'].includes(contractType) && ['历史报价', price(own.historyAmount)],
        ['公司成本', price(own.standardAmount)],
        quote(quoteLabels[contractType] ?? '', own.amount),
        ['备注', own.remark, '无'],
      ],
    },
  ]
}

/** A renewal or change that waits for its approval; `quoted` when its price is that of a frame contract. */
export function renewalSections({ design, device }: StoredDesign, quoted: boolean): RecordSection[] {
  // Without a design the sections still come out, with their rows reading undefined fields.
  const own = design ?? {}
  return [
    {
      title: '基本信息',
      rows: [['网点名称', own.storeName, '无'], ...(quoted ? frame(own.frameContractNo, own) : []), ['客户设备来源', device?.length ? source(device[0].isRent) : '', '无']],
    },
    devices('仓库', own, device),
    {
      title: '报价参数',
      rows: [
        ['是否异地', Number(own.isOtherPlace) === 1 ? '异地' : '本地'],
        ['客户服务等级', own.riskLevel, '无'],
        ...charges(own),
        term(own),
        ['历史报价', price(own.historyAmount)],
        ['公司成本', price(own.standardAmount)],
        quote('续费报价', own.amount),
        ['备注', own.remark, '无'],
      ],
    },
  ]
}
