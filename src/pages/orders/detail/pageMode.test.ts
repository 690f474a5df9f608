/*
 * Checks which mode an order gets from its two states, its worker ids and the mode before.
 */
import { expect, test } from 'vitest'
import { pageMode, type PageMode } from './pageMode'

// The viewer is 1004 in all rows. In 11004,10045 that text occurs but is no whole id, so the mode
// is 3. A formStat of 2 or 3 decides before the workers are looked at.
test.each<[string, [before: PageMode, isusing: number | string, formStat: number, workers: string], PageMode]>([
  ['waits for the worker', [1, 0, 0, '1004'], 1],
  ['is the worker\'s', [1, 1, 0, '1004'], 2],
  ['is the second worker\'s', [1, '1', 0, '1003,1004'], 2],
  ['belongs to a longer id', [1, 1, 0, '11004,10045'], 3],
  ['belongs to nobody', [1, 0, 0, ''], 3],
  ['waits in another state', [1, 3, 0, '1004'], 1],
  ['keeps its mode in another state', [2, 3, 0, '1004'], 2],
  ['is finished', [2, 1, 2, '1004'], 4],
  ['is finished for others', [1, 1, 2, '1003'], 4],
  ['is voided', [1, 1, 3, '1004'], 3],
])('an order that %s', (_, [before, isusing, formStat, workers], mode) => {
  const order = { repairs_isusing: isusing, repairs_formStat: formStat, repairs_currentrole: workers }
  expect(pageMode(before, order, { prefix: 'repairs_' }, '1004')).toBe(mode)
})
