/*
 * Runs stored texts through `timeParts` and then `timeText`, and counts the days that
 * `timeColumns` offers.
 */
import { expect, test } from 'vitest'
import { timeColumns, timeParts, timeText, type TimeKind } from './times'

/**
 * Months count from 0 here, so this is 9 February 2024, 08:05:03; whatever a stored text lacks is
 * expected from it.
 */
const now = new Date(2024, 1, 9, 8, 5, 3)

test.each<[TimeKind, string, string]>([
  ['date', '', '2024-02-09'],
  ['date', '2023-3-5 9:7:3', '2023-03-05'],
  ['month', '2023-3', '2023-03'],
  ['time', '', '08:05'],
  ['time', '9:7', '09:07'],
  ['time', '2023-3-5 9:7:3', '09:07'],
  ['datetime', '2023-3-5 9:7:3', '2023-03-05 09:07:00'],
  ['datetime', '2023-3-5', '2023-03-05 08:05:00'],
  ['seconds', '2023-3-5 9:7:3', '2023-03-05 09:07:03'],
])('%s of "%s" is %s', (kind, stored, text) => expect(timeText(kind, timeParts(kind, stored, now))).toBe(text))

test('days follow the month', () => {
  const days = (year: string, month: string) => timeColumns('date', [year, month, '01'], [2020, 2030])[2].length
  // The third wheel holds the days.
  expect([days('2024', '02'), days('2023', '02'), days('2024', '12')]).toEqual([29, 28, 31])
})
