import type { RecordSection } from '@/components/documents/recordSections'
import { isGiven } from '@/components/form/rows'
import { dateOf } from '@/common/format/dates'
import { cents, sumText } from '@/common/format/money'
import type { StateTone } from '@/domain/stateTone'

type Given = string | number

/** One payment, or the preview of one. The server may leave any field out. */
export interface PaymentRecord {
  paymentNo?: string
  orderNo?: string
  paymentMethod?: string
  paymentType?: string
  paymentTypeMsg?: string
  status?: string
  taxApply?: Given
  payApply?: Given
  taxType?: Given
  taxName?: string
  warehouseName?: string
  taxIdNo?: string
  taxAddress?: string
  taxTel?: string
  taxBankers?: string
  taxAccount?: string
  paymentAmount?: Given
  createTime?: string
  taxApplyRemark?: string
  payApplyRemark?: string
  taxApplyTime?: string
  taxConfirmTime?: string
  invoiceMobile?: string
  invoiceExpressNo?: string
  invoicePdf?: string
  orderList?: PaidOrder[]
}

interface PaidOrder {
  storeName?: string
  storeNo?: string
  paymentAmount?: Given
  offsetAmount?: Given
  chargeStartTime?: string
  chargeEndTime?: string
  invoiceTime?: string
}

const methods: Record<string, string> = { wxPay: '线上付款', aliPay: '线上付款', offlinePay: '线下付款', taxBeforePay: '先票后款' }
export const methodLabel = (code: unknown) => methods[String(code)] ?? '---'
const isOnline = ({ paymentMethod }: PaymentRecord) => methodLabel(paymentMethod) === '线上付款'

export const deducted = ({ orderList }: PaymentRecord) => sumText((orderList ?? []).reduce((sum, { offsetAmount }) => sum + cents(offsetAmount), 0) / 100)

/** Whole times as the server writes them, or their dates alone. */
export function periodText({ chargeStartTime, chargeEndTime }: PaidOrder, whole = false) {
  if (!chargeEndTime) return '一次性付清'
  const [start, end] = [chargeStartTime ?? '', chargeEndTime].map((time) => (whole ? time : dateOf(time)))
  return `${start}至${end}`
}

export const invoiceKind = (taxType: unknown, missing = '普通发票') =>
  !isGiven(taxType) ? missing : String(taxType) === '1' ? '专用发票' : '普通发票'

const isNumber = (given: unknown, number: number) => isGiven(given) && Number(given) === number

const invoiceStates: Record<string, [text: string, tone: StateTone]> = {
  0: ['未开票', 'over'], 1: ['已申请', 'underWay'], 2: ['已提交财务', 'underWay'], 3: ['已开票', 'done'], '-1': ['已退票', 'over'],
}
export const invoiceState = (taxApply: unknown) => invoiceStates[String(taxApply)] ?? ['---', 'over']

export type Collection = 'open' | 'doubtful' | 'received' | 'returned' | 'cancelled' | 'deducted'

/** How the money of a payment stands. One that waits is never called paid because its confirmation was applied for. */
export function collectionOf(payment: PaymentRecord): Collection {
  const { status, payApply, paymentMethod, paymentAmount } = payment
  if (status === 'cancel') return 'cancelled'
  if (isNumber(payApply, -1)) return 'returned'
  if (status === 'payment' || (paymentMethod === 'taxBeforePay' && Number(payApply ?? 0) > 1)) return 'received'
  if (isNumber(payApply, 1)) return status === 'wait' || paymentMethod === 'taxBeforePay' ? 'doubtful' : 'received'
  // Nothing is left to be collected.
  return isNumber(paymentAmount, 0) && paymentMethod !== 'taxBeforePay' ? 'deducted' : 'open'
}

interface Application {
  text: string
  /** can be applied for */
  open?: boolean
}

const receipts: Record<Collection, Application> = {
  open: { text: '申请收款确认', open: true },
  doubtful: { text: '收款确认中…' },
  received: { text: '已收款' },
  returned: { text: '已退票' },
  cancelled: { text: '已取消' },
  deducted: { text: '已全额抵扣' },
}
const firstInvoices: Record<string, Application> = {
  0: { text: '申请开票', open: true }, 1: { text: '开票中…' }, 2: { text: '开票中…' }, 3: { text: '已开票' }, '-1': { text: '已退票' },
}

/** The two applications of a payment whose invoice comes before its money. */
export function applicationsOf(payment: PaymentRecord) {
  const collection = collectionOf(payment)
  // Whatever was said about the money is no invitation to ask once more.
  const money = collection === 'open' && Number(payment.payApply ?? 0) ? receipts.doubtful : receipts[collection]
  return { money, invoice: collection === 'cancelled' ? receipts.cancelled : (firstInvoices[Number(payment.taxApply ?? 0)] ?? { text: '---' }) }
}

/** An online payment has no invoice before its money has come. */
export const awaitsOnlinePayment = (payment: PaymentRecord) => isOnline(payment) && payment.status === 'wait'

/** The page on which the invoice of a payment is applied for, or followed. */
export function invoicePage(payment: PaymentRecord) {
  if (payment.paymentMethod === 'taxBeforePay') return 'afterPayApplyInvoice'
  if (awaitsOnlinePayment(payment) || methodLabel(payment.paymentMethod) === '---') return undefined
  if (Number(payment.taxApply ?? 0)) return 'applyOnlineInvoicePaperDetail'
  return isOnline(payment) ? 'applyOnlineInvoicePaper' : 'applyOfflineInvoicePaper'
}

/** How far an invoice has come, and the word for it. */
export function invoiceProgress({ taxApply, taxApplyTime, taxConfirmTime, orderList }: PaymentRecord) {
  const state = Number(taxApply ?? 0)
  const steps = [['申请开票', taxApplyTime], ['已提交财务', taxConfirmTime], ['已开票', orderList?.[0]?.invoiceTime]] as [string, string | undefined][]
  const done = state === -1 ? 4 : state === 2 || state === 3 ? state : 1
  if (state === -1) steps.push(['已退票', ''])
  const dated = state === -1 ? 3 : [1, 2, 3].includes(state) ? state : 0
  return {
    steps: steps.map(([name, date], index) => ({ name, date: (index < dated && date) || '' })),
    done,
    text: steps[done - 1][0],
  }
}

/** What the invoice screens tell differently. */
export interface SummaryLook {
  /** for a payment without an invoice kind */
  noKind?: string
  period?: string
  /** times with their hours */
  whole?: boolean
}

const amount = (given: unknown) => (isGiven(given) ? `￥${sumText(given)}` : undefined)

export const invoiceFacts = (payment: PaymentRecord, { noKind }: SummaryLook = {}): RecordSection => ({
  title: '发票详情',
  rows: [
    ['客户名称', payment.taxName, '---'],
    ['纳税人识别号', payment.taxIdNo, '---'],
    ['开票类型', invoiceKind(payment.taxType, noKind)],
    ['开票地址', payment.taxAddress, '---'],
    ['开票电话', payment.taxTel, '---'],
    ['开户银行', payment.taxBankers, '---'],
    ['银行卡号', payment.taxAccount, '---'],
  ],
})

export const amountFacts = (payment: PaymentRecord, { period = '续费周期', whole }: SummaryLook = {}): RecordSection[] => [
  {
    title: '金额',
    cards: (payment.orderList ?? []).map((order) => ({
      title: order.storeName || '---',
      note: amount(order.paymentAmount),
      sum: true,
      rows: [[period, periodText(order, whole)], ['网点编号', order.storeNo, '---']],
    })),
  },
  {
    title: '付款信息',
    rows: [
      ['付款方式', methodLabel(payment.paymentMethod)],
      ['抵扣额', `${deducted(payment)}元`],
      ['合计', amount(payment.paymentAmount), '---', { tone: 'strong' }],
    ],
  },
]
