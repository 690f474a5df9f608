/*
 * Pins how a typed count settles within its limits and how one step moves it.
 */
import { expect, test } from 'vitest'
import { settle, stepped, type Limits } from './counts'

const zone: Limits = { min: 1, max: 47, stacked: true }

// Text "3" below a `min` of 4 comes back unchanged and still text, while an empty value or 0
// becomes the least.
test.each<[number | string, Limits, number | string]>([
  ['', {}, 0], [0, {}, 0], ['', zone, 1], [0, zone, 1], ['60', zone, 47], ['0', zone, 1], ['0', { min: 1 }, 1], ['0', {}, 0], ['', { ...zone, blank: true }, 0], ['9', { max: 5 }, 5], [5, { max: 5 }, 5],
  ['3', { max: 0 }, 0], ['3', { devtype: '主机' }, 1], ['3', { min: 4 }, '3'], [7, {}, 7],
])('%j within %j settles at %j', (value, limits, result) => expect(settle(value, limits)).toBe(result))

// For 0.2 and 0.1 the scale is 10, so (2 + 1) / 10 gives exactly 0.3.
test.each<[number | string, number, Limits, number | string]>([
  [0, -1, {}, 0], [0.2, 0.1, {}, 0.3], [1, 0.1, { max: 1 }, 1], [47, 1, zone, 47], [1, -1, zone, 1], ['5', 1, {}, 6],
])('%j and a step of %j within %j gives %j', (value, step, limits, result) => expect(stepped(value, step, limits)).toBe(result))
