/*
 * Builds the sample books of contract orders, payments and balances that the payment endpoints
 * start with. Orders and payments are made by the same oweContract, openPayment and settle that
 * the running program uses, so marks and statuses agree with each other. Twelve contract payments
 * and eight scattered ones are carried to different stages, then 32 unpaid orders follow. Dates
 * are counted from the current day, so the data does not age.
 */
import type { State } from '../../areas'
import { daysFromNow } from '../days'
import { seed as seedHosts } from '../hosts'
import { seed as seedSearches } from '../searches'
import type { Site } from '../sites'
import { day } from '../../methods'
import { customerOfSite, oweContract, type ContractOrder } from './orders'
import { linesOf, openPayment, settle, type Method, type Payment } from './payments'

// Yuan a year, at most two decimals
const prices = [1200, 3600, 980.5, 2400, 4860, 1680, 720.25, 5400]

/** How far each earlier payment has come. */
const histories: [Method, string[]][] = [
  ['offlinePay', []], ['offlinePay', ['paid']], ['offlinePay', ['paid', 'apply']], ['offlinePay', ['paid', 'apply', 'finance']],
  ['wxPay', []], ['wxPay', ['paid']], ['aliPay', ['paid', 'apply', 'finance', 'invoiced']], ['offlinePay', ['paid', 'apply', 'finance', 'invoiced']],
  ['taxBeforePay', []], ['taxBeforePay', ['apply', 'finance', 'invoiced']], ['taxBeforePay', ['apply', 'finance', 'invoiced', 'paid']],
  ['offlinePay', ['paid', 'apply', 'finance', 'invoiced', 'returned']],
]

interface Books {
  contractOrders: ContractOrder[]
  payments: Payment[]
  /** what may be deducted, in cents, by customer */
  balances: Map<string, number>
  /** whether customers may pay online at all */
  onlineCollection: boolean
}

export function seed(): Books {
  // The hosts and searches seeds are there for looking up sites and customers; only the payment
  // books are returned.
  const state = { ...seedHosts(), ...seedSearches(), contractOrders: [], payments: [], balances: new Map() } as unknown as State
  // Cents; the others have nothing to deduct.
  for (const [customerNo, balance] of [['C1021', 30000], ['C1022', 12050], ['C1024', 88000]] as const) state.balances.set(customerNo, balance)

  const served = state.sites.filter(({ processNode }) => processNode === '601').slice(0, 40)
  // `ends` is the day, counted from today, on which the new charge period starts. Each ninth turn
  // gets no end date, which stands for a charge paid once for all.
  const owe = (site: Site, turn: number, ends: number) => {
    // Every site used here must have a customer, or the seeding throws.
    const { customerNo } = customerOfSite(state, site)!
    return oweContract(state, {
      contractNo: `HT${site.storeNo.slice(2)}`, storeNo: site.storeNo, customerNo, amount: prices[turn % prices.length],
      chargeStartTime: daysFromNow(ends, 0), chargeEndTime: turn % 9 === 8 ? '' : daysFromNow(ends + 364, 23, 59),
    }, new Date())
  }

  histories.forEach(([paymentMethod, words], turn) => {
    const site = served[turn]
    const order = owe(site, turn + 3, -300 - turn * 4)
    begin(turn, { paymentType: 'contract', customerNo: order.customerNo, warehouseName: site.companyName, paymentMethod, lines: linesOf([order], 0) }, words)
  })
  // Turns 2 and 5 become 'scatter_other', the rest 'scatter_setup'. Amounts are cents: turn 1
  // gives 20000 + 3550, or 235.50 yuan.
  histories.slice(0, 8).forEach(([paymentMethod, words], turn) => {
    const site = served[turn * 2]
    const customerNo = customerOfSite(state, site)!.customerNo
    const paymentType = turn % 3 === 2 ? 'scatter_other' : 'scatter_setup'
    const lines = linesOf([{ orderNo: '', storeNo: site.storeNo, amount: 20000 + turn * 3550, chargeStartTime: '', chargeEndTime: '' }], 0)
    begin(turn, { paymentType, customerNo, warehouseName: site.companyName, paymentMethod, lines, taxDesc: turn % 3 === 2 ? '更换探测器电池' : '' }, words)
  })
  // No payment is begun for these, so they stay unpaid. Start days spread around today: turn 1
  // gives -6 + 1, five days ago, and turn 7 gives 18 + 7, in 25 days.
  served.slice(0, 32).forEach((site, turn) => owe(site, turn, [18, -6, 45, -31, 9, 2, 76][turn % 7] + turn))

  function begin(turn: number, given: Parameters<typeof openPayment>[1], words: string[]) {
    // Turn 0 was opened one day ago, turn 3 ten days ago; the steps then follow a quarter of a day
    // apart.
    const at = new Date(Date.now() - (turn * 3 + 1) * day)
    const payment = openPayment(state, given, at)
    words.forEach((word, place) => {
      const then = new Date(at.getTime() + (place + 1) * day / 4)
      // settle has no word 'apply' and would refuse it, so the fields that confirmTaxApply sets
      // are filled in here.
      if (word === 'apply') Object.assign(payment, { taxApply: 1, taxApplyTime: daysFromNow(-(turn * 3 + 1), 15), invoiceMobile: '13857120301', taxApplyRemark: '请按合同名称开票' })
      else settle(state, payment.paymentNo, word, then)
    })
  }
  const { contractOrders, payments, balances } = state
  return { contractOrders, payments, balances, onlineCollection: true }
}
