/*
 * Checks which counts mark a tile, and that one without a count stays unmarked.
 */
import { expect, test } from 'vitest'
import { isMarked } from './operationsMenu'

// Number(null) is 0 as well, so isMarked has to test for null first.
test.each([[0, false], ['0', false], ['', false], [3, true], ['2', true], [null, true], [undefined, true]])('a count of %j marks its tile: %s', (value, marked) => {
  expect(isMarked('storeOpen', { storeOpen: value })).toBe(marked)
  expect(isMarked(undefined, {})).toBe(false)
})
