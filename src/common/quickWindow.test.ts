/*
 * Checks windows that end now: one and three hours back, both across midnight, and today from
 * midnight.
 */
import { expect, test } from 'vitest'
import { quickWindow } from './quickWindow'

test.each([
  ['0', '2026-01-01 00:05:09', '2025-12-31 23:05:09'],
  ['1', '2026-03-08 01:30:00', '2026-03-07 22:30:00'],
  ['2', '2026-03-08 01:30:00', '2026-03-08 00:00:00'],
])('preset %s at %s starts at %s', (code, now, start) => {
  expect(quickWindow(code, new Date(now.replace(' ', 'T')))).toEqual([start, now])
})
