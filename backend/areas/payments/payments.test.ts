/*
 * Runs the payment endpoints against a real state instead of mocks, following orders through
 * payment, cancellation, settlement and the loss of their contract. The tests share one state
 * object whose payment books are seeded anew before each test. Requests go through ask and paid as
 * the account named manager, with amounts in yuan, while orders changed directly in the state are
 * in cents.
 */
import { beforeEach, expect, test } from 'vitest'
import { createState, methods, queries } from '../../areas'
import type { Params, SignedIn } from '../../methods'
import { seed, settle } from './index'
import { dropOrders } from './payments'

const state = createState()
// Assigns into the same object because visit and the tests hold on to it; what seed() does not
// return stays as createState made it.
beforeEach(() => void Object.assign(state, seed()))

const visit = () => ({ state, now: new Date(), address: 'http://app', account: state.accounts.find(({ accName }) => accName === 'manager')! }) as SignedIn
const ask = (method: string, params: Params): any => methods[method].answer(params, visit())
const paid = (params: Params): any => queries.storefront_order_payment_list!(params, visit())

/** An order of 1200 whose customer has 300 to deduct. */
function order() {
  // Gives the same order again until it is paid, then the customer's next unpaid one.
  const found = state.contractOrders.find(({ customerNo, paymentNo }) => customerNo === 'C1021' && !paymentNo)!
  found.amount = 120000
  return found
}

/**
 * order() runs even when `given` brings its own orderNos, so the customer needs another unpaid
 * order left when a test pays twice.
 */
const pay = (given: Params) => ask('storefront_app_paymentOrders', { orderNos: [order().orderNo], payMethod: 'offlinePay', ...given })

test('a payment takes its order and its deduction, once; a cancel gives both back', () => {
  const { orderNo, customerNo } = order()
  const balance = () => ask('storefront_query_app_customerBalance', { customerNo })
  expect(ask('storefront_app_queryPaymentInfo', { orderNos: [orderNo], offsetAmount: '300.00' })).toMatchObject({ paymentAmount: 900 })
  const given = { orderNos: [orderNo], offsetAmount: '300.00', amount: 900 }
  const { paymentNo } = pay(given)
  // The balance is down to 0, which the endpoint answers as null.
  expect(balance()).toBeNull()
  expect(() => pay(given)).toThrow('订单已提交付款')
  expect(paid({ keyword: paymentNo }).list).toMatchObject([{ orderNo, paymentAmount: 900, orderList: [{ offsetAmount: 300 }] }])

  ask('storefront_order_unboundPayment', { orderNo })
  expect(balance()).toBe(300)
  expect(ask('storefront_app_queryPaymentOrderList', { keyword: orderNo }).count).toBe(1)
  expect(() => ask('storefront_payment_toH5PaymentPage', { paymentNo })).toThrow('订单已取消')
})

// In the first and third rows the amount agrees with the deduction, as 1200 - 300.01 is 899.99, so
// the refusal must come from the deduction itself. '0.105' has a decimal too many, and an empty
// amount counts as 0.
test.each([
  [{ offsetAmount: '300.01', amount: 899.99 }, '抵扣额超过可用余额'],
  [{ offsetAmount: '0.105', amount: 1199.9 }, '金额格式错误'],
  [{ offsetAmount: '-5', amount: 1205 }, '金额格式错误'],
  [{ offsetAmount: '300.00', amount: 1200 }, '付款金额已变化，请重新核对'],
  [{ offsetAmount: '0.00', amount: '' }, '付款金额已变化，请重新核对'],
  [{ orderNos: [] }, '请选择待支付网点'],
])('refuses a payment that does not fit: %j', (given, reason) => expect(() => pay(given)).toThrow(reason))

test('received money is neither collected again nor given up', () => {
  const { orderNo } = order()
  const { paymentNo } = pay({ offsetAmount: '', amount: 1200 })
  const result = () => ask('storefront_app_queryPaymentResult', { paymentNo })
  expect(result()).toBeNull()
  // A failure leaves the status at 'wait', which is why the payment can still be settled as paid
  // below.
  settle(state, paymentNo, 'failed')
  expect(result()).toBe(false)
  settle(state, paymentNo, 'paid')
  expect(result()).toBe(true)
  expect(() => ask('storefront_payment_toH5PaymentPage', { paymentNo })).toThrow('订单已完成付款')
  expect(() => ask('storefront_order_unboundPayment', { orderNo })).toThrow('不能取消')
})

test('a contract that is given up takes its waiting payment with it; an invoice that was applied for holds a payment', () => {
  const { orderNo, contractNo, customerNo } = order()
  // Same customer, since orders of different customers cannot be paid together, but another
  // contract, so that it outlives the dropped one.
  const other = state.contractOrders.find((known) => known.customerNo === customerNo && known.contractNo !== contractNo && !known.paymentNo)!
  const { paymentNo } = ask('storefront_app_paymentOrders', { orderNos: [orderNo, other.orderNo], amount: (120000 + other.amount) / 100, payMethod: 'offlinePay' })
  // Allowed before the money comes because the payment is offline.
  ask('storefront_app_confirmTaxApply', { paymentNo })
  expect(() => ask('storefront_order_unboundPayment', { orderNo })).toThrow('已申请开票，不能取消')

  // Releases the payment without the invoice check that stopped the cancellation above, so the
  // other order waits to be paid again.
  dropOrders(state, contractNo)
  expect(paid({ keyword: paymentNo }).list).toEqual([])
  expect(ask('storefront_app_queryPaymentOrderList', { customerNo, pageSize: 100 }).list.map((row: Params) => row.orderNo)).toContain(other.orderNo)
  expect(state.contractOrders.some((known) => known.orderNo === orderNo)).toBe(false)
})

test.each([
  ['scatter_setup', ['scatter_other', 'scatter_setup']], ['scatter_other', ['scatter_other']], ['contract', ['contract']],
])('a list that is asked for %s holds %j', (paymentType, types) => {
  // A page of 100 holds all 20 seeded payments.
  const found = ask('storefront_app_queryPaymentList', { paymentType, pageSize: 100 }).list.map((row: Params) => row.paymentType)
  expect([...new Set(found)].toSorted()).toEqual(types)
})

test('the chips of the lists are no invoice states', () => {
  const states = (taxFilter: number | string) => [...new Set(paid({ pageSize: 100, taxFilter }).list.map((row: Params) => row.taxApply))].toSorted()
  expect([1, 2, 3].map(states)).toEqual([[0], [1, 2], [3]])
  // Returned invoices belong to no chip and show up only without a filter.
  expect(states('')).toContain(-1)
})
