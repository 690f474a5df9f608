/*
 * Checks the limit on a track's length and the texts for the last hour.
 */
import { expect, test } from 'vitest'
import { lastHour, windowOf } from './trackTimes'

/**
 * Months count from 0, so 2 is March; the parts are local time, as windowOf reads its texts.
 */
const at = (...parts: [number, number, number, number, number]) => new Date(...parts).getTime()

// A full 24 hours is already 'long', 23:59 is not.
test.each([
  ['2024-03-05 08:00:00', '', undefined],
  ['2024-03-05 08:00:00', '2024-03-06 08:00:00', 'long'],
  ['2024-03-05 08:00:00', '2024-03-06 07:59:00', { startime: at(2024, 2, 5, 8, 0), endtime: at(2024, 2, 6, 7, 59) }],
  ['2024-03-05 08:00:00', '2024-03-05 07:00:00', { startime: at(2024, 2, 5, 8, 0), endtime: at(2024, 2, 5, 7, 0) }],
])('from "%s" to "%s"', (from, to, window) => expect(windowOf(from, to)).toEqual(window))

test('the last hour may begin yesterday', () => {
  expect(lastHour(at(2024, 2, 5, 0, 7))).toEqual(['2024-03-04 23:07:00', '2024-03-05 00:07:00'])
})
