import { randomUUID } from 'node:crypto'
import type { State } from '../../areas'
import { numberOn } from '../days'
import { findSite } from '../sites'
import { refuse, timeText, type Visit } from '../../methods'
import { cents, findCustomer, type ContractOrder } from './orders'

export type Method = 'wxPay' | 'aliPay' | 'offlinePay' | 'taxBeforePay'

/** One payment: of contract orders, or a scattered one for a site. Sums are kept in cents. */
export interface Payment {
  paymentNo: string
  paymentType: 'contract' | 'scatter_setup' | 'scatter_other'
  customerNo: string
  warehouseName: string
  paymentMethod: Method
  status: 'wait' | 'payment' | 'cancel'
  /** what the online payment page said last */
  failed?: boolean
  /** opens the payment page to whoever has its address */
  key: string
  lines: { orderNo: string; storeNo: string; amount: number; offset: number; chargeStartTime: string; chargeEndTime: string }[]
  createTime: string
  /** 0 none, 1 applied, 2 with finance, 3 issued, -1 returned */
  taxApply: number
  /** 0 none; with the invoice first: 1 applied, 2 received; else 1 received */
  payApply: number
  taxApplyRemark: string
  payApplyRemark: string
  taxApplyTime: string
  taxConfirmTime: string
  invoiceTime: string
  invoiceMobile: string
  invoiceExpressNo: string
  invoicePdf: string
  /** where a paper invoice goes */
  postal?: Record<string, string>
  taxDesc: string
}

type Books = Pick<State, 'payments' | 'contractOrders' | 'balances'>
export type Line = Payment['lines'][number]

export const findPayment = (state: Pick<State, 'payments'>, paymentNo: unknown) =>
  state.payments.find((payment) => payment.paymentNo === String(paymentNo)) ?? refuse(404, '付款单不存在')

const sum = (amounts: number[]) => amounts.reduce((all, amount) => all + amount, 0)
export const grossOf = (lines: Line[]) => sum(lines.map(({ amount }) => amount))
const offsetOf = (lines: Line[]) => sum(lines.map(({ offset }) => offset))

/** An amount as the app sends it; nothing typed is nothing. */
export function amountOf(text: unknown) {
  const given = String(text ?? '')
  if (given && !/^\d+(\.\d{1,2})?$/.test(given)) refuse(400, '金额格式错误')
  return cents(given)
}

/** A deduction is used up from the first line on. */
export function linesOf(orders: Pick<ContractOrder, 'orderNo' | 'storeNo' | 'amount' | 'chargeStartTime' | 'chargeEndTime'>[], deduction: number): Line[] {
  let left = deduction
  return orders.map(({ orderNo, storeNo, amount, chargeStartTime, chargeEndTime }) => {
    const offset = Math.min(left, amount)
    left -= offset
    return { orderNo, storeNo, amount, offset, chargeStartTime, chargeEndTime }
  })
}

export function checkDeduction({ balances }: Pick<State, 'balances'>, customerNo: string, deduction: number, amount: number) {
  if (deduction > (balances.get(customerNo) ?? 0)) refuse(400, '抵扣额超过可用余额')
  if (deduction > amount) refuse(400, '抵扣额不能大于付款金额')
}

export function openPayment(state: Books, given: Pick<Payment, 'paymentType' | 'customerNo' | 'warehouseName' | 'paymentMethod' | 'lines'> & { taxDesc?: string }, at: Date) {
  const payment: Payment = {
    taxDesc: '', ...given,
    paymentNo: numberOn('FK', at, state.payments.length + 1),
    status: 'wait', key: randomUUID(), createTime: timeText(at), taxApply: 0, payApply: 0,
    taxApplyRemark: '', payApplyRemark: '', taxApplyTime: '', taxConfirmTime: '', invoiceTime: '', invoiceMobile: '', invoiceExpressNo: '', invoicePdf: '',
  }
  for (const { orderNo } of payment.lines) {
    // One payment for each line, whoever asks twice.
    if (!orderNo) continue
    const order = state.contractOrders.find((order) => order.orderNo === orderNo)!
    if (order.paymentNo) refuse(409, '订单已提交付款')
    order.paymentNo = payment.paymentNo
  }
  moveBalance(state, payment, -1)
  state.payments.push(payment)
  return payment
}

function moveBalance({ balances }: Books, { customerNo, lines }: Payment, sign: 1 | -1) {
  const offset = offsetOf(lines)
  if (offset) balances.set(customerNo, (balances.get(customerNo) ?? 0) + sign * offset)
}

function release(state: Books, payment: Payment) {
  payment.status = 'cancel'
  for (const order of state.contractOrders) if (order.paymentNo === payment.paymentNo) order.paymentNo = ''
  moveBalance(state, payment, 1)
}

export function cancelPayment(state: Books, payment: Payment) {
  if (payment.status === 'payment') refuse(409, '订单已完成付款，不能取消')
  if (payment.status === 'cancel') refuse(409, '订单已取消')
  if (payment.taxApply > 0) refuse(409, '已申请开票，不能取消')
  release(state, payment)
}

/** Nothing is owed any more for a contract that was given up, and nobody can pay it; what was paid stays in the books. */
export function dropOrders(state: Books, contractNo: string) {
  const numbers = state.contractOrders.filter((order) => order.contractNo === contractNo).map(({ paymentNo }) => paymentNo)
  for (const payment of state.payments) {
    if (payment.status !== 'wait' || !numbers.includes(payment.paymentNo)) continue
    release(state, payment)
    if (payment.taxApply > 0) payment.taxApply = -1
  }
  state.contractOrders = state.contractOrders.filter((order) => order.contractNo !== contractNo || order.paymentNo)
}

const typeTexts = { contract: '合同付款', scatter_setup: '安装调试费', scatter_other: '其他' }

/** A payment, or what one would be, as the app reads it. */
export function paymentRecord({ state, address }: Pick<Visit, 'state' | 'address'>, payment: Pick<Payment, 'customerNo' | 'lines'> & Partial<Payment>) {
  const { lines, key: _key, failed: _failed, postal, invoiceTime, invoicePdf, ...own } = payment
  const { taxName, taxIdNo, taxAddress, taxTel, taxBankers, taxAccount, taxType } = findCustomer(state, payment.customerNo) ?? refuse(404, '客户不存在')
  return {
    ...own, ...postal, taxName, taxIdNo, taxAddress, taxTel, taxBankers, taxAccount, taxType,
    ...(payment.paymentType && { paymentTypeMsg: typeTexts[payment.paymentType] }),
    ...(payment.paymentNo && { invoicePdf: invoicePdf && `${address}/internetmgr/api/file/img?url=${encodeURIComponent(invoicePdf)}` }),
    orderNo: lines.map(({ orderNo }) => orderNo).join(),
    paymentAmount: (grossOf(lines) - offsetOf(lines)) / 100,
    orderList: lines.map(({ storeNo, amount, offset, chargeStartTime, chargeEndTime }) => ({
      storeNo, storeName: findSite(state, storeNo)?.storeName ?? '', paymentAmount: amount / 100, offsetAmount: offset / 100, chargeStartTime, chargeEndTime, invoiceTime: invoiceTime ?? '',
    })),
  }
}

const words: Record<string, (payment: Payment, at: Date) => void> = {
  /** the money has come, online or to the account */
  paid(payment) {
    payment.status = 'payment'
    payment.failed = false
    payment.payApply = payment.paymentMethod === 'taxBeforePay' ? 2 : 1
  },
  /** the customer's payment page gave up; the payment still waits */
  failed: (payment) => void (payment.failed = true),
  /** nobody knows yet */
  open: (payment) => void (payment.failed = undefined),
  finance(payment, at) {
    payment.taxApply = 2
    payment.taxConfirmTime = timeText(at)
  },
  returned: (payment) => void (payment.taxApply = -1),
}

/** What happens to a payment outside the app. */
export function settle(state: State, paymentNo: string, word: string, at = new Date()) {
  const payment = findPayment(state, paymentNo)
  if (payment.status === 'cancel') refuse(409, '订单已取消')
  if (word === 'invoiced') {
    Object.assign(payment, { taxApply: 3, taxConfirmTime: payment.taxConfirmTime || timeText(at), invoiceTime: timeText(at) })
    const { taxType, taxName } = findCustomer(state, payment.customerNo)!
    if (taxType === '1') payment.invoiceExpressNo = `SF${payment.paymentNo.slice(2)}`
    else payment.invoicePdf = `/kms/sample/电子发票 ${taxName} ${(grossOf(payment.lines) - offsetOf(payment.lines)) / 100}元.pdf`
  } else (words[word] ?? refuse(400, `不能${word}`))(payment, at)
  return payment
}
