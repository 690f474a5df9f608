/*
 * Stops the clock to show that a quick window moves along with the time, while times that the user
 * set stay put.
 */
import { expect, test, vi } from 'vitest'
import { emptyFilter } from '@/components/lists/filters'
import { eventSections, windowNow, withWindow } from './eventFilter'

test('a list looked at again shows the alarms since, unless its times are the user\'s own', () => {
  vi.useFakeTimers({ now: new Date('2026-03-01T10:00:00') })
  const lastHour = withWindow(emptyFilter(eventSections(false)), '0')
  const own = { ...lastHour, quick: ['3'], times: ['2026-02-01 00:00:00', '2026-02-02 00:00:00'] }
  // Twenty minutes on, the last hour runs from 09:20 to 10:20, not from 09:00 to 10:00.
  vi.setSystemTime(new Date('2026-03-01T10:20:00'))
  expect(windowNow(lastHour)).toEqual(['2026-03-01 09:20:00', '2026-03-01 10:20:00'])
  expect(windowNow(own)).toEqual(own.times)
  vi.useRealTimers()
})
