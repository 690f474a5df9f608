/*
 * Checks how `outcomeOf` reads the fate of a sending from the order's present record. Each row
 * lays its changes over a record still waiting at step 2 for account 1004, so a row names only
 * what has moved on.
 */
import { expect, test } from 'vitest'
import { outcomeOf } from './orderOutcome'

const finish = { step: 2, texts: { note: '已换' } }
const transfer = { step: 2, to: '1003', texts: {} }
const waiting = { xj_currentstep: 2, xj_currentrole: '1004,1008', xj_formStat: 0 }

// `undefined` means still open, unlike `false`, where the order went on without this sending.
test.each<[string, typeof finish | typeof transfer, object, string, boolean | undefined]>([
  ['a finish that the order knows nothing of is open', finish, {}, '', undefined],
  ['a finish has arrived with its texts', finish, { xj_formStat: 2 }, '已换', true],
  ['a colleague has finished it', finish, { xj_formStat: 2 }, '已处理', false],
  ['a voided order is not finished, and waits for nobody', finish, { xj_formStat: 3 }, '已换', false],
  ['the chosen colleague has it', transfer, { xj_currentrole: '1003' }, '', true],
  ['another one has it', transfer, { xj_currentrole: '1008' }, '', false],
])('%s', (_, sent, changes, note, ours) => {
  expect(outcomeOf({ ...waiting, ...changes }, sent, { prefix: 'xj_', accId: '1004', now: { note } })?.ours).toBe(ours)
})
