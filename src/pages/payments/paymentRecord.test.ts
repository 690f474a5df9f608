/*
 * Pins the rules that turn a payment's raw codes into what the screens show: the standing of its
 * money, the page for its invoice, the progress steps and the texts for sums and periods. The
 * cases pass partial records, since the server may leave fields out. Sums are compared through
 * whole cents, so decimal fractions can't distort them.
 */
import { expect, test } from 'vitest'
import { cents, yuan } from '@/common/format/money'
import { applicationsOf, collectionOf, deducted, invoicePage, invoiceProgress, periodText, type PaymentRecord } from './paymentRecord'

// Subtracts in cents: 100.10 less 0.20 is 10010 - 20 = 9990, written 99.9 without a trailing zero.
// An empty deduction counts as 0.
test.each([
  ['100.10', '0.20', '99.9'],
  ['1200', '300.00', '900'],
  ['0.3', '0.1', '0.2'],
  ['4860.55', '', '4860.55'],
  ['1.10', '1.1', '0'],
])('%s less %s leaves %s', (amount, deduction, left) => expect(yuan(cents(amount) - cents(deduction))).toBe(left))

// 10 and 20 cents make 30, and the two orders without a deduction add 0.
test('deductions of several orders add up, also where some have none', () =>
  expect(deducted({ orderList: [{ offsetAmount: 0.1 }, { offsetAmount: '0.20' }, { offsetAmount: undefined }, {}] })).toBe('0.30'))

/**
 * `payApply` 1 alone does not settle an offline payment: with status `wait` it is doubtful,
 * without a status it is received. An amount of 0 counts as deducted only after the checks on
 * status and `payApply` have passed.
 */
const cases: [PaymentRecord, ReturnType<typeof collectionOf>, string | undefined][] = [
  [{ paymentMethod: 'wxPay', status: 'wait', taxApply: 0, payApply: 0 }, 'open', undefined],
  [{ paymentMethod: 'wxPay', status: 'payment', taxApply: 0, payApply: 1 }, 'received', 'applyOnlineInvoicePaper'],
  [{ paymentMethod: 'aliPay', status: 'payment', taxApply: '2' }, 'received', 'applyOnlineInvoicePaperDetail'],
  [{ paymentMethod: 'offlinePay', status: 'wait', taxApply: 0 }, 'open', 'applyOfflineInvoicePaper'],
  [{ paymentMethod: 'offlinePay', payApply: 1, taxApply: 3 }, 'received', 'applyOnlineInvoicePaperDetail'],
  [{ paymentMethod: 'offlinePay', status: 'wait', taxApply: 0, paymentAmount: '0' }, 'deducted', 'applyOfflineInvoicePaper'],
  // Its confirmation was applied for; nobody has seen the money.
  [{ paymentMethod: 'offlinePay', status: 'wait', payApply: 1, taxApply: 0 }, 'doubtful', 'applyOfflineInvoicePaper'],
  [{ paymentMethod: 'taxBeforePay', payApply: 1, taxApply: 0 }, 'doubtful', 'afterPayApplyInvoice'],
  [{ paymentMethod: 'taxBeforePay', status: 'wait', payApply: 2, taxApply: 3 }, 'received', 'afterPayApplyInvoice'],
  [{ paymentMethod: 'offlinePay', status: 'cancel', payApply: 0, taxApply: 0 }, 'cancelled', 'applyOfflineInvoicePaper'],
  [{ paymentMethod: undefined, status: undefined, payApply: undefined, taxApply: undefined }, 'open', undefined],
]
test.each(cases)('%j is %s, its invoice on %s', (payment, collection, page) => {
  expect(collectionOf(payment)).toBe(collection)
  expect(invoicePage(payment)).toBe(page)
})

// A returned invoice has four steps but at most three times, because the added last step carries
// no date. Without a state the first step is named and all dates stay empty.
test.each([
  [0, 1, '申请开票', 0], [1, 1, '申请开票', 1], [2, 2, '已提交财务', 2], [3, 3, '已开票', 3], [-1, 4, '已退票', 3], [undefined, 1, '申请开票', 0],
])('an invoice at %s has %i steps behind it, the last "%s", %i with their times', (taxApply, done, text, dated) => {
  // All three times are given in every case, so the number of dates left depends on the state
  // alone.
  const progress = invoiceProgress({ taxApply, taxApplyTime: 'a', taxConfirmTime: 'b', orderList: [{ invoiceTime: 'c' }] })
  expect(progress).toMatchObject({ done, text })
  expect(progress.steps.filter(({ date }) => date)).toHaveLength(dated)
})

test('with the invoice first, money and invoice are told apart; an invoice with finance is not issued yet', () => {
  // Relies on `applicationsOf` returning `money` before `invoice`; swapping these keys would swap
  // the expected texts.
  const texts = (payApply: number, taxApply: number) => Object.values(applicationsOf({ paymentMethod: 'taxBeforePay', status: 'wait', payApply, taxApply })).map(({ text }) => text)
  expect(texts(1, 0)).toEqual(['收款确认中…', '申请开票'])
  expect(texts(2, 2)).toEqual(['已收款', '开票中…'])
  expect(texts(0, -1)).toEqual(['申请收款确认', '已退票'])
})

test('a period without an end is paid once for all', () => {
  const period = { chargeStartTime: '2026-01-01 00:00:00', chargeEndTime: '2026-12-31 23:59:59' }
  expect(periodText(period)).toBe('2026-01-01至2026-12-31')
  expect(periodText(period, true)).toBe('2026-01-01 00:00:00至2026-12-31 23:59:59')
  // A missing end decides the text even though a start is given.
  expect(periodText({ ...period, chargeEndTime: undefined })).toBe('一次性付清')
})
