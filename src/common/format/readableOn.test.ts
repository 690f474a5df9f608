/*
 * Pins which letters go on light and dark grounds, and that texts other than hex colours give
 * none.
 */
import { expect, test } from 'vitest'
import { readableOn } from './readableOn'

test.each([
  ['#F79A79', 'var(--ink)'],
  ['#FF5A17', 'var(--ink)'],
  ['#aa5A20', 'var(--on-fill)'],
  ['#fff', 'var(--ink)'],
  ['#000', 'var(--on-fill)'],
  ['#', undefined],
  ['red;}', undefined],
])('letters on %s', (ground, letters) => expect(readableOn(ground)).toBe(letters))
