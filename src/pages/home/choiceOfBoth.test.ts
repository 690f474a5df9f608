/*
 * Checks the merging of two phones' shortcut choices, one digit for each id: mine 134, before 123
 * and now 235 give 345.
 */
import { expect, test } from 'vitest'
import { choiceOfBoth } from './choiceOfBoth'

test.each([
  ['in an order of its own', '312', '123', '123', '312'],
  ['beside what the other phone has added and removed', '134', '123', '235', '345'],
  ['the same on both', '14', '123', '14', '14'],
])('a choice of shortcuts %s', (_, mine, before, now, both) => {
  expect(choiceOfBoth([...mine], [...before], [...now]).join('')).toBe(both)
})
