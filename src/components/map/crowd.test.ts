/*
 * Checks which spots stand out at a room of 40, before and after one common shift.
 */
import { expect, test } from 'vitest'
import { standingOut } from './crowd'

test('the first of a crowd stand out, and moving all of them changes nothing', () => {
  // (41, 0) is drawn in full though (20, 10) is near: a dot takes no room.
  const spots = [{ x: 0, y: 0 }, { x: 20, y: 10 }, { x: 41, y: 0 }, { x: 41, y: -41 }, { x: 60, y: -20 }, { x: 0, y: 500 }]
  const full = [true, false, true, true, false, true]
  expect(standingOut(spots, 40)).toEqual(full)
  expect(standingOut(spots.map(({ x, y }) => ({ x: x - 1017, y: y + 333 })), 40)).toEqual(full)
})
