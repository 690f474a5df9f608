/*
 * Checks where `dragArea` lets a button start, move and dock.
 */
import { expect, test } from 'vitest'
import { dragArea } from './dragPlace'

const area = dragArea({ width: 375, height: 667 }, { width: 60, height: 60 })

// 305 is 375 - 60 - 10, and 497 is 667 - 100 - 60 - 10.
test('a button starts at the bottom right, above the tab bar', () => {
  expect(area.start).toEqual({ left: 305, top: 497 })
})

// Docking turns at 157.5, half of 375 - 60: 150 goes left, 160 right.
test.each([
  ['above the window', 180, -50, { left: 150, top: 10 }, 10],
  ['below the tab bar', 190, 660, { left: 160, top: 497 }, 305],
  ['out at the side', 0, 300, { left: -30, top: 270 }, 10],
])('dragged %s', (_, x, y, place, docked) => {
  expect(area.under(x, y)).toEqual(place)
  expect(area.dock(place)).toEqual({ left: docked, top: place.top })
})
