/*
 * Answers requests to list, price, open, cancel and invoice payments, and serves the web page on
 * which a customer confirms or gives up an online one. Order numbers become orders in ordersOf,
 * linesOf spreads the deduction over them, checkDeduction compares it with the customer's balance,
 * and openPayment marks the orders and takes the deduction. The handlers share the payments,
 * contract orders and balances of the state, which are kept in cents, while amounts in requests
 * and answers are yuan. A refusal throws, so the handlers check before they change anything.
 */
import type { State } from '../../areas'
import { staffOnly } from '../accounts'
import { runningContract } from '../documents/contracts'
import { findSite } from '../sites'
import { holds, pageOf, refuse, timeText, type Methods, type Params, type Queries, type SignedIn, type Visit } from '../../methods'
import { escaped, webPage, type Pages } from '../../pages'
import { customerOfSite, findCustomer, unpaidOrders } from './orders'
import {
  amountOf, cancelPayment, checkDeduction, findPayment, grossOf, linesOf, openPayment, paymentRecord, settle, type Payment,
} from './payments'

export { seed } from './seeds'
export { settle } from './payments'

/** The chips of the lists: not applied for, under way, issued. */
const invoiceChips: Record<string, number[]> = { 1: [0], 2: [1, 2], 3: [3] }

/** All payments, or those of one type; the list of scattered ones asks for the first of their types. */
function listOf(visit: SignedIn, { keyword, taxFilter, paymentType }: Params, page: unknown, size: unknown) {
  // Both list endpoints rely on this check, as neither makes one of its own.
  staffOnly(visit.account)
  // Without a matching chip the lookup gives undefined and `?? true` lets the payment through, so
  // an empty taxFilter also shows returned invoices at -1. The newest come first, with the payment
  // number deciding between equal times. The keyword is applied after paymentRecord because the
  // customer and shop names are not on the payment itself.
  const found = visit.state.payments
    .filter((payment) => (!paymentType || payment.paymentType === String(paymentType) || (paymentType === 'scatter_setup' && payment.paymentType === 'scatter_other')) && payment.status !== 'cancel' && (invoiceChips[String(taxFilter)]?.includes(payment.taxApply) ?? true))
    .toSorted((one, other) => other.createTime.localeCompare(one.createTime) || other.paymentNo.localeCompare(one.paymentNo))
    .map((payment) => paymentRecord(visit, payment))
    .filter(({ taxName, paymentNo, orderList }) => holds(keyword, taxName, paymentNo ?? '', ...orderList.map(({ storeName }) => storeName)))
  // The count is taken before paging, so it covers the matches on other pages too.
  return { list: pageOf(found, page, size), count: found.length }
}

/**
 * Duplicates fall out in the Set, so asking for A, A and B charges A once. The orders keep the
 * sequence of the request, which decides where linesOf uses up the deduction first.
 */
function ordersOf(state: State, orderNos: unknown) {
  const numbers = Array.isArray(orderNos) ? [...new Set(orderNos.map(String))] : []
  const orders = numbers.map((number) => state.contractOrders.find(({ orderNo }) => orderNo === number) ?? refuse(404, '订单不存在'))
  // Callers read orders[0] unasked; this refusal guarantees that it exists. Anything but an array
  // ends here as well.
  if (!orders.length) refuse(400, '请选择待支付网点')
  // A payment carries one customerNo, and its deduction comes out of that one balance.
  if (orders.some(({ customerNo }) => customerNo !== orders[0].customerNo)) refuse(400, '只能合并支付同一客户的订单')
  return orders
}

/**
 * Lets waiting and paid payments through, since an invoice may be applied for in either state.
 */
function running(state: State, paymentNo: unknown) {
  const payment = findPayment(state, paymentNo)
  if (payment.status === 'cancel') refuse(409, '订单已取消')
  return payment
}

/**
 * Meant to wrap running(): together they leave 'wait' as the one possible status, while alone this
 * would let a cancelled payment pass.
 */
const collectible = (payment: Payment) => {
  if (payment.status === 'payment') refuse(409, '订单已完成付款')
  return payment
}

export const methods: Methods = {
  storefront_app_queryPaymentOrderList: {
    answer({ page, pageSize, keyword, customerNo }, visit) {
      staffOnly(visit.account)
      // The shop name has to be joined on before the keyword filter, because an order holds just
      // the site number. Orders whose service starts earliest come first.
      const found = unpaidOrders(visit.state)
        .filter((order) => !customerNo || order.customerNo === String(customerNo))
        .map(({ orderNo, storeNo, customerNo, amount, chargeStartTime }) =>
          ({ orderNo, storeNo, customerNo, chargeStartTime, orderAmount: amount / 100, storeName: findSite(visit.state, storeNo)?.storeName ?? '' }))
        .filter(({ storeName, storeNo, orderNo }) => holds(keyword, storeName, storeNo, orderNo))
        .toSorted((one, other) => one.chargeStartTime.localeCompare(other.chargeStartTime))
      return { list: pageOf(found, page, pageSize), count: found.length }
    },
  },

  storefront_app_queryPaymentCustomerList: {
    answer({ page, pageSize, keyword }, visit) {
      staffOnly(visit.account)
      const owing = new Set(unpaidOrders(visit.state).map(({ customerNo }) => customerNo))
      const found = visit.state.customers.filter(({ customerNo, taxName, contacts, contactsTel }) => owing.has(customerNo) && holds(keyword, taxName, contacts, contactsTel))
      return { list: pageOf(found, page, pageSize), count: found.length }
    },
  },

  storefront_query_app_customerBalance: {
    // A balance of 0 and an unknown customer both answer null; 30000 cents answer 300.
    answer: ({ customerNo }, { state }) => (state.balances.get(String(customerNo)) ?? 0) / 100 || null,
  },

  storefront_app_queryPaymentInfo: {
    answer({ paymentNo, orderNos, offsetAmount }, visit) {
      staffOnly(visit.account)
      // A known payment is shown whatever its status, cancelled ones included.
      if (paymentNo) return paymentRecord(visit, findPayment(visit.state, paymentNo))
      const orders = ordersOf(visit.state, orderNos)
      const deduction = amountOf(offsetAmount)
      const lines = linesOf(orders, deduction)
      checkDeduction(visit.state, orders[0].customerNo, deduction, grossOf(lines))
      // A preview by the same steps as storefront_app_paymentOrders, but nothing is stored.
      // Without a paymentNo and paymentType the record leaves out the invoice file and the type
      // text.
      return paymentRecord(visit, { customerNo: orders[0].customerNo, lines })
    },
  },

  storefront_app_paymentOrders: {
    answer({ orderNos, offsetAmount, amount, payMethod }, visit) {
      staffOnly(visit.account)
      const { state, now } = visit
      const orders = ordersOf(state, orderNos)
      // Checked for all orders up front, because openPayment marks them one by one and would meet
      // a taken order only after marking those before it.
      if (orders.some(({ paymentNo }) => paymentNo)) refuse(409, '订单已提交付款')
      if (!['wxPay', 'aliPay', 'offlinePay', 'taxBeforePay'].includes(payMethod)) refuse(400, '请选择付款方式')
      const deduction = amountOf(offsetAmount)
      const lines = linesOf(orders, deduction)
      const { customerNo, storeNo } = orders[0]
      checkDeduction(state, customerNo, deduction, grossOf(lines))
      // The sum the app showed must still hold, compared in whole cents: 1200 less 300 needs an
      // amount of 900, as 90000 equals 120000 - 30000. An empty amount counts as 0 and passes only
      // if the deduction covers everything.
      if (amountOf(amount) !== grossOf(lines) - deduction) refuse(409, '付款金额已变化，请重新核对')
      const { paymentNo } = openPayment(state, { paymentType: 'contract', customerNo, warehouseName: findSite(state, storeNo)?.companyName ?? '', paymentMethod: payMethod, lines }, now)
      return { paymentNo }
    },
  },

  /** true paid, false given up by the customer; nothing as long as nobody knows. */
  storefront_app_queryPaymentResult: {
    answer({ paymentNo }, { state }) {
      const { status, failed } = findPayment(state, paymentNo)
      // Paid is tested first. A false is not final while the payment waits, since a later
      // settlement as paid turns it into true.
      return status === 'payment' ? true : failed || status === 'cancel' ? false : null
    },
  },

  storefront_app_queryPaymentList: {
    answer: ({ page, pageSize, ...asked }, visit) => listOf(visit, asked, page, pageSize),
  },

  storefront_order_unboundPayment: {
    answer({ orderNo }, visit) {
      staffOnly(visit.account)
      const numbers = String(orderNo ?? '').split(',')
      // The numbers may come joined by commas, as paymentRecord writes them. Scattered lines have
      // an empty orderNo, and splitting an empty string gives one empty number, so without the
      // `line.orderNo &&` test a request without a number would match a scattered payment.
      const payment = visit.state.payments.find(({ status, lines }) => status !== 'cancel' && lines.some((line) => line.orderNo && numbers.includes(line.orderNo)))
      // The whole payment is cancelled, which also frees its orders that were not named.
      cancelPayment(visit.state, payment ?? refuse(404, '订单没有付款单'))
    },
  },

  basic_query_isSapService: { answer: (_, { state }) => state.onlineCollection },

  storefront_payment_toH5PaymentPage: {
    answer({ paymentNo }, visit) {
      staffOnly(visit.account)
      if (!visit.state.onlineCollection) refuse(403, '暂不支持在线收款')
      const { key } = collectible(running(visit.state, paymentNo))
      // The '/pay' page finds a payment by number and key together, so both go into the address.
      return `${visit.address}/web/pay?no=${paymentNo}&key=${key}`
    },
  },

  storefront_app_confirmTaxApply: {
    answer({ paymentNo, invoiceMobile, taxApplyRemark = '', ...postal }, visit) {
      staffOnly(visit.account)
      const payment = running(visit.state, paymentNo)
      // Any state but 0 refuses, including -1 for a returned invoice.
      if (payment.taxApply) refuse(409, '已申请开票，请勿重复申请')
      const online = ['wxPay', 'aliPay'].includes(payment.paymentMethod)
      // With the offline methods the invoice may come before the money; online it may not.
      if (online && payment.status !== 'payment') refuse(409, '订单尚未付款，不能开票')
      // For taxType '1' settle records an express number instead of a PDF, so a postal address is
      // needed.
      if (online && findCustomer(visit.state, payment.customerNo)?.taxType === '1') {
        if (!postal.invoiceProvince || !postal.invoiceCity || !postal.invoiceDistrict || !postal.invoiceAddress || !postal.invoiceConsignee) refuse(400, '请填写收件地址')
      }
      // From here on cancelPayment refuses the payment, because taxApply is above 0. What is left
      // of the request is kept as postal, and paymentRecord spreads it back into the record.
      Object.assign(payment, { taxApply: 1, taxApplyTime: timeText(visit.now), invoiceMobile: String(invoiceMobile ?? ''), taxApplyRemark, postal })
    },
  },

  storefront_app_confirmPaymentApply: {
    answer({ paymentNo, payApplyRemark }, visit) {
      staffOnly(visit.account)
      const payment = collectible(running(visit.state, paymentNo))
      if (payment.payApply) refuse(409, '已申请收款确认，请勿重复申请')
      if (!payApplyRemark) refuse(400, '请输入备注')
      // This records a claim that money was sent; the status stays 'wait' until settle is told
      // 'paid'.
      Object.assign(payment, { payApply: 1, payApplyRemark })
    },
  },

  storefrontPayment_app_scatterPaymentCommit: {
    answer({ storeNo, paymentType, paymentAmount, taxDesc, offsetAmount, warehouseCode, customerNo }, visit) {
      staffOnly(visit.account)
      const { state, now } = visit
      const site = findSite(state, storeNo) ?? refuse(400, '请选择网点编号')
      if (!findCustomer(state, customerNo)) refuse(400, '请选择签约客户名称')
      if (!warehouseCode) refuse(400, '请选择签约公司')
      if (paymentType !== 'scatter_setup' && paymentType !== 'scatter_other') refuse(400, '请选择付款类型')
      if (paymentType === 'scatter_other' && !taxDesc) refuse(400, '请输入开票事由')
      // amountOf turns empty input into 0, so this refuses a missing amount and a zero alike.
      const amount = amountOf(paymentAmount) || refuse(400, '请输入付款金额')
      const deduction = amountOf(offsetAmount)
      checkDeduction(state, String(customerNo), deduction, amount)
      // The single line has an empty orderNo, which makes openPayment skip the marking of contract
      // orders; the deduction still leaves the balance.
      openPayment(state, {
        paymentType, taxDesc: String(taxDesc ?? ''), customerNo: String(customerNo), warehouseName: site.companyName, paymentMethod: 'offlinePay',
        lines: linesOf([{ orderNo: '', storeNo: site.storeNo, amount, chargeStartTime: '', chargeEndTime: '' }], deduction),
      }, now)
    },
  },
}

export const queries: Queries = {
  // The same list as storefront_app_queryPaymentList; only the page parameter has another name.
  storefront_order_payment_list: ({ pageNum, pageSize, ...asked }, visit) => listOf(visit, asked, pageNum, pageSize),

  // Answers a list of one customer or none. The balance is text with two decimals, so 12050 cents
  // read '120.50', and contractNo is empty without a running contract.
  contract_customer_list({ storeNo }, { state }) {
    const site = findSite(state, storeNo)
    const customer = site && customerOfSite(state, site)
    return customer ? [{
      customerName: customer.taxName, customerNo: customer.customerNo, contractNo: runningContract(state, site.storeNo)?.number ?? '',
      balanceAmount: ((state.balances.get(customer.customerNo) ?? 0) / 100).toFixed(2),
    }] : []
  },

  contract_signCompany_list({ storeNo }, { state }) {
    const site = findSite(state, storeNo)
    return site ? [{ warehouseName: site.companyName, warehouseCode: site.companyCode }] : []
  },
}

/**
 * Looks up the result named in the page's address; a settle word such as 'invoiced' finds nothing
 * here and is not passed on.
 */
const results: Record<string, [word: string, text: string]> = {
  paid: ['paid', '支付成功'],
  failed: ['failed', '支付失败，请重试'],
}

/** What the customer sees after scanning the code. */
export const pages: Pages = {
  '/pay'(query, state) {
    const payment = state.payments.find(({ paymentNo, key }) => paymentNo === query.get('no') && key === query.get('key'))
    // A wrong key and a cancelled payment get the same answer.
    if (!payment || payment.status === 'cancel') return webPage('付款', '<section class="card middle"><h1>该订单已失效</h1><p class="note">请向服务人员索取新的付款码。</p></section>')
    const result = results[query.get('result') ?? '']
    // A result counts only while the payment waits, so reloading the address after paying does not
    // settle it again.
    if (result && payment.status === 'wait') {
      // Must precede settle, which derives payApply from the method: 'taxBeforePay' would give 2,
      // 'wxPay' gives 1.
      if (result[0] === 'paid') payment.paymentMethod = 'wxPay'
      settle(state, payment.paymentNo, result[0])
    }
    // Only the amount is used, so an empty address will do.
    const { paymentAmount } = paymentRecord({ state, address: '' } as Visit, payment)
    // Whole sums are shown without decimals: 900 as ¥900, but 980.5 as ¥980.50.
    const card = (heading: string, more = '') => `<section class="card middle"><p>${escaped(payment.warehouseName)}</p>${heading}<p class="sum">¥${paymentAmount.toFixed(paymentAmount % 1 ? 2 : 0)}</p>${more}</section>`
    // Read after settle, so a payment confirmed by this very request already shows as paid.
    if (payment.status === 'payment') return webPage('付款', card('<h1 class="good">支付成功</h1>'))
    const way = (name: string) => `?no=${payment.paymentNo}&amp;key=${payment.key}&amp;result=${name}`
    return webPage('付款', `${card('<p class="note">应付金额</p>', result && `<p class="bad">${result[1]}</p>`)}
<a class="button" href="${way('paid')}">确认支付</a><a class="button plain" href="${way('failed')}">放弃支付</a>`)
  },
}
