/*
 * Holds the state, rows, checks and server record of the form for a scattered payment. `untouched`
 * makes the empty form, the field rows edit it, `checks` judges it and `scatteredRecord` turns it
 * into what is sent. That last step reads site, company and customer without a guard, so the
 * checks must have passed first. `isSame` then recognises the sent payment among the server's
 * records.
 */
import { fullMoney } from '@/components/form/units'
import type { FieldRow, FormCheck } from '@/components/form/fields'
import { cents } from '@/common/format/money'
import type { SiteRow } from '@/domain/records'
import type { PaymentRecord } from '../paymentRecord'

/** Who signed for the site; `balanceAmount` may be deducted, and is true only at the moment it was told. */
export interface Customer { customerName: string; customerNo: string; contractNo?: string; balanceAmount?: string | number }
export interface Company { warehouseName: string; warehouseCode: string }

/** What belongs to one site. */
export const ofSite = () => ({ customer: undefined as Omit<Customer, 'balanceAmount'> | undefined, company: undefined as Company | undefined, deduction: '0.00' })
/**
 * Each call builds a new object, so forms share no state. The deduction starts at 0.00 and passes
 * the check for an empty field untouched, while the amount starts empty and must be typed.
 */
export const untouched = () => ({ site: undefined as SiteRow | undefined, ...ofSite(), type: '', amount: '', reason: '' })
/** `site` fills two rows. */
export type Scattered = ReturnType<typeof untouched> & Partial<Record<'storeNo' | 'storeName', never>>

/**
 * The comparison is strict, so the type has to stay the string code from the options. It decides
 * whether a reason is shown, required and sent.
 */
export const isOther = ({ type }: Scattered) => type === '3'
/** in cents */
export const net = ({ amount, deduction }: Scattered) => cents(amount) - cents(deduction)

/**
 * For display only: neither value goes into the record.
 */
export const siteFacts: FieldRow<SiteRow>[] = [
  { key: 'storeAddress', label: '网点地址', control: 'text', readonly: true, fallback: '自动带出无需填写' },
  { key: 'workspaceName', label: '工作区', control: 'text', readonly: true, fallback: '自动带出无需填写' },
]

/**
 * `available` is a function so that the note reads the balance when it is evaluated, not when the
 * rows are built.
 */
export const payFields = (available: () => unknown): FieldRow<Scattered>[] => [
  { key: 'type', label: '付款类型', control: 'option', required: true, options: [{ code: '2', desc: '安装调试费' }, { code: '3', desc: '其他' }], placeholder: '请选择付款类型' },
  { key: 'amount', label: '付款金额', control: 'digit', unit: '元', max: 10, required: true },
  { key: 'deduction', label: '使用抵扣额', control: 'digit', unit: '元', max: 10, required: true, note: () => `可用抵扣额：${available() ?? '--'}元` },
  { key: 'reason', label: '开票事由（将显示在发票备注中）', control: 'area', required: true, shown: isOther, placeholder: '请输入开票事由' },
]

/**
 * The deduction has two limits, and equality passes both. With 80 available and an amount of 100,
 * 90 fails the first; with 200 available, 120 fails only the second. An unknown balance counts as
 * 0, so only a zero deduction passes.
 */
export const checks = (available: () => unknown): FormCheck<Scattered>[] => [
  ['storeNo', ({ site }) => !!site?.storeNo, '请选择网点编号'],
  ['storeName', ({ site }) => !!site?.storeName, '请选择网点名称'],
  ['customer', ({ customer }) => !!customer?.customerName, '请选择签约客户名称'],
  ['company', ({ company }) => !!company?.warehouseName, '请选择签约公司'],
  ['type', ({ type }) => !!type, '请选择付款类型'],
  ['amount', ({ amount }) => cents(amount) > 0, '请输入付款金额'],
  ['deduction', ({ deduction }) => !!deduction, '请输入使用抵扣额'],
  ['deduction', ({ deduction }) => cents(deduction) <= cents(available()), () => `输入抵扣额不能大于${available() ?? '0.00'}`],
  ['deduction', ({ deduction, amount }) => cents(deduction) <= cents(amount), '输入抵扣额不能大于付款金额'],
  ['reason', (form) => !isOther(form) || !!form.reason, '请输入开票事由'],
]

/** In the order in which it is signed. */
export const scatteredRecord = (form: Scattered) => ({
  storeNo: form.site!.storeNo,
  paymentType: isOther(form) ? 'scatter_other' : 'scatter_setup',
  paymentAmount: fullMoney(form.amount),
  taxDesc: isOther(form) ? form.reason : '',
  offsetAmount: fullMoney(form.deduction),
  warehouseCode: form.company!.warehouseCode,
  customerNo: form.customer!.customerNo,
  contractNo: form.customer!.contractNo,
})
/**
 * `paymentAmount` here is the sum before the deduction, whereas the server's record has it after:
 * 100.00 sent with 30.00 deducted matches a payment of 70.00.
 */
type Sent = Pick<ReturnType<typeof scatteredRecord>, 'storeNo' | 'paymentType' | 'paymentAmount' | 'offsetAmount'>

/** Whether a payment is the one that was sent: equal sums alone are common. */
export const isSame = (sent: Sent, { paymentType, paymentAmount, orderList }: PaymentRecord) =>
  paymentType === sent.paymentType
  && cents(paymentAmount) === cents(sent.paymentAmount) - cents(sent.offsetAmount)
  && orderList?.length === 1 && orderList[0].storeNo === sent.storeNo && cents(orderList[0].offsetAmount) === cents(sent.offsetAmount)
