import { isGiven } from '@/components/form/rows'
import type { FieldRow, FormCheck } from '@/components/form/fields'
import { agrees } from '@/components/agrees'
import type { StoredCustomer, StoredDesign } from '@/components/designs/storedDesign'
import { layTogether } from '@/common/changesOf'
import { isIdentityNumber } from '@/common/format/checks'
import { dateOf } from '@/common/format/dates'
import { account } from '@/common/server/session'

/** Whom invoices go to, as lists of customers, designs and contracts hold it. */
export interface Customer {
  taxName: string
  /** "0" a person, "1" a company */
  taxKind: string
  /** "1" special invoice, "2" electronic ordinary invoice */
  taxType: string
  taxIdNo: string
  taxAddress: string
  taxBankers: string
  taxAccount: string
  taxTel: string
  operationNature: string
  contacts: string
  contactsTel: string
}

export interface Contract extends Customer {
  isStandard: number
  signTime: string
  /** the last day of the term, as the server reckons it */
  endTime: string
  processNo: string
  notStandardRules: string
  amount: string | number
  /** 1: the company's address and bank are entered, which a special invoice always needs */
  details: number
  contractRemark: string
  /** a customer that the server knows: what it holds of them is not to be changed here */
  known: (Customer & { customerNo: string }) | null
  /** the contract goes on with the same customer, from a day that is settled */
  renewal: boolean
}

const customerKeys = [
  'taxName', 'taxKind', 'taxType', 'taxIdNo', 'taxAddress', 'taxBankers', 'taxAccount', 'taxTel', 'operationNature', 'contacts', 'contactsTel',
] as const
type CustomerKey = (typeof customerKeys)[number]

/** A contract as the server has it, before and after it was signed. */
export type SavedContract = StoredCustomer & {
  amount?: string | number
  isStandard?: string | number
  processNo?: string
  notStandardRules?: string
  signTime?: string
  contractRemark?: string
}

const text = (value: unknown) => String(value ?? '')
const customerOf = (stored?: StoredCustomer) => Object.fromEntries(customerKeys.map((key) => [key, text(stored?.[key])])) as unknown as Customer

export const emptyContract = (): Contract => ({
  ...customerOf({ taxType: '2' }), isStandard: 1, signTime: '', endTime: '', processNo: '', notStandardRules: '', amount: '', details: 0, contractRemark: '', known: null, renewal: false,
})

/** What a customer from the list, or of the contract before, puts into the form. */
export function knownCustomer(stored?: StoredCustomer): Partial<Contract> {
  const customer = customerOf(stored)
  const isPerson = customer.taxKind === '0'
  return {
    ...customer,
    taxType: isPerson ? '2' : customer.taxType || '2',
    details: customer.taxAddress ? 1 : 0,
    known: { ...customer, customerNo: text(stored?.customerNo) },
  }
}

/** A customer was picked: whom to call and what they do stays as typed where the list has nothing. */
export function takeCustomer(form: Contract, stored: StoredCustomer) {
  const customer = knownCustomer(stored)
  for (const key of ['operationNature', 'contacts', 'contactsTel'] as const) {
    if (!customer[key] && form[key] !== form.known?.[key]) customer[key] = form[key]
  }
  Object.assign(form, customer)
}

/** The form as it opens: a renewal goes on with its customer, and what was returned comes back as it was sent. */
export function contractOf(saved: SavedContract | undefined, design: StoredDesign['design'], returned: boolean): Contract {
  const renewal = design?.contractType === 'renew'
  return {
    ...emptyContract(),
    ...(renewal && { ...knownCustomer(design), renewal, signTime: dateOf(design!.signTime) }),
    ...(returned && {
      ...customerOf(saved),
      // Kinds of invoice that are no longer offered stay named.
      taxType: ['1', '2'].includes(text(saved?.taxType)) ? text(saved?.taxType) : '0',
      taxKind: text(saved?.taxKind) === '0' ? '0' : '1',
      details: saved?.taxAddress ? 1 : 0,
      isStandard: Number(saved?.isStandard) === 0 ? 0 : 1,
      processNo: text(saved?.processNo), notStandardRules: text(saved?.notStandardRules),
      signTime: dateOf(saved?.signTime), contractRemark: text(saved?.contractRemark),
    }),
    amount: text(saved?.amount),
  }
}

export const layContract = layTogether<Contract>('endTime', 'amount', 'known')

type Form = Partial<Contract>
const isKnown = ({ known, taxName }: Form) => !!known && !!taxName && known.taxName === taxName
/** Only what the server has of a customer is settled: whatever it lacks is entered here. */
const settled = (key: CustomerKey) => (form: Form) => isKnown(form) && isGiven(form.known![key]) && form.known![key] === form[key]
const isCompany = ({ taxKind }: Form) => taxKind !== '0'
const hasDetails = (form: Form) => isCompany(form) && (form.taxType === '1' || form.details === 1)

/** The name field was left: what came with the picked customer goes with them, what was typed stays. */
export function followName(form: Contract) {
  const { known } = form
  if (!known?.taxIdNo) return
  if (isKnown(form)) form.taxIdNo ||= known.taxIdNo
  else if (form.taxIdNo === known.taxIdNo) form.taxIdNo = ''
}

export const natures = [
  '餐饮食品类', '仓储及物流类', '家庭类', '银行', '金融服务', '烟酒类', '商超类', '鞋服类', '家居类', '医药类', '珠宝首饰类', '收藏品类', '手机数码类', '其他零售类',
  '特业市场类', '厂矿类', '服务业类', '通讯运营商类', '医疗卫生类', '教育培训', '酒店及娱乐场所', '办公场所', '企事业单位', '公安司法', '能源类',
].map((desc) => ({ code: desc, desc }))
export const customerKinds = [{ code: '0', desc: '个人' }, { code: '1', desc: '企业' }]
const invoiceKinds = [{ code: '1', desc: '专用发票' }, { code: '2', desc: '增值税电子普通发票' }]
const formerKind = { code: '0', desc: '增值税普通发票' }
export const invoiceKindOf = ({ taxType }: Form) => [...invoiceKinds, formerKind].find(({ code }) => code === taxType)?.desc

const notStandard = ({ isStandard }: Form) => isStandard === 0
const invoiceRow = (label: string, key: CustomerKey, control: 'text' | 'tel' | 'number' | 'area' = 'text'): FieldRow<Contract> =>
  ({ key, label, control, required: true, readonly: settled(key), shown: hasDetails })

export const termFields: FieldRow<Contract>[] = [
  { key: 'isStandard', label: '是否标准化合同', control: 'option', face: 'chips', options: [{ code: 1, desc: '标准合同' }, { code: 0, desc: '非标合同' }] },
  {
    key: 'signTime', label: '签约时间', control: 'date', required: true, placeholder: '选择签约时间', readonly: ({ renewal }) => renewal,
    note: ({ signTime, endTime }) => (signTime && endTime ? `合同执行期限：${signTime}至${endTime}` : ''),
  },
  { key: 'processNo', label: '合同审批流程编号', control: 'text', required: true, shown: notStandard },
  { key: 'notStandardRules', label: '非标条款', control: 'area', required: true, shown: notStandard },
]
export const customerFields: FieldRow<Contract>[] = [
  {
    key: 'taxName', label: '签约客户名称', control: 'text', required: true, placeholder: '请输入或选择签约客户名称', readonly: ({ renewal }) => renewal,
    note: '注意\n1、若客户需要专用发票，则此处填写其公司名称\n2、若客户需要个人发票，则此处填写其个人名称',
  },
  { key: 'operationNature', label: '客户经营性质', control: 'pick', required: true, placeholder: '选择客户经营性质' },
  { key: 'contacts', label: '客户联系人', control: 'text', required: true, placeholder: '请输入客户联系人姓名' },
  { key: 'contactsTel', label: '联系电话', control: 'tel', required: true, placeholder: '请输入客户联系电话' },
  { key: 'amount', label: '合同签订总金额', control: 'text', unit: '元', readonly: true },
]
export const invoiceRows = (isPerson: boolean): FieldRow<Contract>[] => [
  { key: 'taxKind', label: '开票客户性质', control: 'option', required: true, placeholder: '选择开票客户性质', options: customerKinds, readonly: settled('taxKind') },
  {
    key: 'taxType', label: '发票类型', control: 'option', face: 'sheet', required: true, placeholder: '选择发票类型',
    options: ({ taxType }) => (taxType === formerKind.code ? [...invoiceKinds, formerKind] : invoiceKinds),
    readonly: (form) => !isCompany(form) || settled('taxType')(form),
  },
  { key: 'taxIdNo', label: isPerson ? '身份证号' : '纳税人识别号', control: 'text', required: true, readonly: settled('taxIdNo') },
  {
    key: 'details', label: '填写详细信息', control: 'option', options: [{ code: 0, desc: '否' }, { code: 1, desc: '是' }],
    shown: (form) => isCompany(form) && form.taxType !== '1' && !isKnown(form),
  },
  invoiceRow('开票地址', 'taxAddress', 'area'),
  invoiceRow('开户银行', 'taxBankers'),
  invoiceRow('银行账号', 'taxAccount', 'number'),
  invoiceRow('开票电话', 'taxTel', 'tel'),
]

const filled = (key: keyof Contract, message: string, when: (form: Contract) => boolean = () => true): FormCheck<Contract> =>
  [key, (form) => !when(form) || isGiven(form[key]), message, 2000]

export const contractChecks: FormCheck<Contract>[] = [
  filled('signTime', '请选择签约时间'),
  filled('processNo', '请输入合同审批流程编号', notStandard),
  filled('notStandardRules', '请输入非标条款', notStandard),
  filled('taxName', '请输入签约客户名称'),
  filled('taxKind', '选择开票客户性质'),
  filled('operationNature', '选择客户经营性质'),
  filled('contacts', '请输入客户联系人姓名'),
  filled('contactsTel', '请输入客户联系电话'),
  filled('taxType', '选择发票类型'),
  filled('contractRemark', '请输入备注'),
  filled('taxAddress', '请输入开票地址', hasDetails),
  filled('taxBankers', '请输入开户银行', hasDetails),
  filled('taxAccount', '请输入银行账号', hasDetails),
  filled('taxTel', '请输入开票电话', hasDetails),
  ['taxName', ({ taxName }) => taxName.length <= 35, '请输入正确的签约客户名称', 2000],
  ['taxIdNo', (form) => isCompany(form) || isIdentityNumber(form.taxIdNo), '请输入正确的身份证号码', 2000],
  filled('taxIdNo', '请输入纳税人识别号', isCompany),
]

/** What is shown is what is sent: details that are not on the screen go empty. */
export function contractRecord(form: Contract, contractNo: string) {
  const detail = (key: 'taxAddress' | 'taxTel' | 'taxBankers' | 'taxAccount') => (hasDetails(form) ? form[key] : '')
  return {
    signTime: form.signTime, operationNature: form.operationNature, contacts: form.contacts, contactsTel: form.contactsTel,
    taxName: form.taxName, taxIdNo: form.taxIdNo,
    taxAddress: detail('taxAddress'), taxTel: detail('taxTel'), taxBankers: detail('taxBankers'), taxAccount: detail('taxAccount'),
    customerNo: isKnown(form) ? form.known!.customerNo : '', operator: account().accId, contractNo,
    processNo: form.processNo, notStandardRules: form.notStandardRules, isStandard: form.isStandard, payCycleMonth: '-1',
    taxType: invoiceKinds.some(({ code }) => code === form.taxType) ? form.taxType : '', taxKind: form.taxKind, contractRemark: form.contractRemark,
  }
}

/** Whether the server has just this contract; one without a name was never signed. */
export function isSaved(record: ReturnType<typeof contractRecord>, saved?: SavedContract) {
  // New customers get their number there.
  const ofServer = { customerNo: '', payCycleMonth: '' }
  return !!saved?.taxName && agrees({ ...record, ...ofServer }, { ...saved, ...ofServer })
}
