/*
 * Plays taps on the message switches and checks what would be written back. Each run goes from the
 * stored receptions to switches, through the taps in order, and back to receptions.
 */
import { expect, test } from 'vitest'
import type { Reception } from '@/common/settings/messageSetting'
import { flipAll, flipKind, receptionsOf, switchesOf, type Switches } from './messageSwitches'

const all = (switches: Switches) => flipAll(switches)
const kind = (place: number) => (switches: Switches) => flipKind(switches, place)

// The columns are purpose, stored text, customer, state of the switch over all, taps, and text
// written. In the first row the five order kinds are on, yet a customer's switch is off, because
// only the last four count. In the fourth, kind 2 goes off and on and gets its silent 2 back,
// while kind 1 turns from 0 to 1.
test.each([
  ['receive', '1,1,1,1,1,0,0,0,0', true, false, [], '1,1,1,1,1,0,0,0,0'],
  ['receive', '2,2,2,2,2,2,2,2,2', false, true, [all], '0,0,0,0,0,0,0,0,0'],
  ['receive', '2,2,2,2,2,2,2,2,2', false, true, [all, all], '2,2,2,2,2,2,2,2,2'],
  ['receive', '1,0,2,1,1,1,1,1,1', false, true, [kind(2), kind(2), kind(1)], '1,1,2,1,1,1,1,1,1'],
  ['notify', '0,1,2,1,1,1,1,1,1', false, true, [kind(1)], '2,2,2,1,1,1,1,1,1'],
  ['notify', '0,0,0,0,0,0,0,0,0', false, false, [all], '1,1,1,1,1,1,1,1,1'],
] as const)('%s %s for a customer %s', (what, text, customer, on, taps, written) => {
  const opened = text.split(',') as Reception[]
  const before = switchesOf(what, opened, customer)
  expect(before.all).toBe(on)
  expect(receptionsOf(what, taps.reduce((switches, tap) => tap(switches), before), opened).join()).toBe(written)
})

test('the switch over all follows the others', () => {
  const one = switchesOf('receive', '0,0,0,0,0,0,0,0,1'.split(',') as Reception[], false)
  expect(flipKind(one, 8).all).toBe(false)
  const eight = { all: false, kinds: [false, true, true, true, true, true, true, true, true] }
  // Seven of nine remain on, but the switch over all was off and stays so; only the ninth brings
  // it on.
  expect(flipKind(eight, 1).all).toBe(false)
  expect(flipKind(eight, 0).all).toBe(true)
})
