/*
 * Checks how the text for a period's end reads before, on and after a fixed day.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { dueText } from './charge'

// Months count from 0, so this is 20 May 2026 at 10:00 local time.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 4, 20, 10) }))
afterEach(() => void vi.useRealTimers())

// Midnight on 21 May is only 14 hours ahead, yet must read as one day.
test.each([
  ['2026-05-23', false, '距本次缴费周期结束还有2天'],
  ['2026-05-21 00:00:00', false, '距本次缴费周期结束还有1天'],
  ['2026-05-20 23:59:59', false, '本次缴费周期今天结束'],
  ['2026-05-20', false, '本次缴费周期今天结束'],
  ['2026-05-19 23:59:59', true, '已逾期1天'],
  ['2026-05-18', true, '已逾期2天'],
  ['', false, '距本次缴费周期结束还有0天'],
])('a period that ends at "%s"', (chargeStartTime, late, text) => expect(dueText({ orderNo: 'O1', chargeStartTime })).toEqual({ late, text }))
