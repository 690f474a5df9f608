/*
 * Checks the rounding to ten metres together with the 300 metre limit.
 */
import { expect, test } from 'vitest'
import { isNormalDistance, signInMetres } from './signInDistance'

// 0.305 has no exact binary form and lies just below, so it rounds down to 300.
test.each([
  [0, 0, true],
  [0.1249, 120, true],
  [0.125, 130, true],
  [0.3049, 300, true],
  [0.305, 300, true],
  [0.3051, 310, false],
  [2.01, 2010, false],
])('%d km count as %d m', (kilometres, metres, normal) => {
  expect(signInMetres(kilometres)).toBe(metres)
  expect(isNormalDistance(metres)).toBe(normal)
})
