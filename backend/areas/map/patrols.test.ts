/*
 * Samples three rounds minute by minute, with one, two and three work areas, to check their
 * movement and their leaving times.
 */
import { expect, test } from 'vitest'
import { isIn, patrolOf, spotAt } from './patrols'
import { metres } from './roads'

const minute = 60_000

test.each([[3001, ['501']], [1004, ['501', '502', '504']], [1009, ['503', '505']]])('round %i: nobody jumps, and whoever leaves is out a minute later', (turn, areas) => {
  const patrol = patrolOf(turn, areas)
  // Going a fifth past the end also covers the step from the last stop back to the first.
  for (let time = 0; time < patrol.lasts * 1.2; time += minute) {
    expect(metres(spotAt(patrol, time), spotAt(patrol, time + minute))).toBeLessThan(300)
  }
  expect(patrol.leaves).not.toEqual([])
  for (const at of patrol.leaves) {
    expect([isIn(areas, spotAt(patrol, at - minute)), isIn(areas, spotAt(patrol, at + minute))]).toEqual([true, false])
  }
})
