/*
 * Checks which actions each process node leaves open.
 */
import { expect, test } from 'vitest'
import { actionsAt } from './siteActions'

// Node 601 appears as text and as a number, since both must find the same entry.
test.each([
  ['201', undefined],
  ['303', undefined],
  ['401', ['加装', '信息维护']],
  ['501', ['加装', '信息维护']],
  ['502', ['加装', '信息维护', '变更', '续签']],
  ['601', ['加装', '减装', '信息维护', '变更', '续签']],
  [601, ['加装', '减装', '信息维护', '变更', '续签']],
  ['602', undefined],
  ['999', undefined],
  [undefined, undefined],
])('at node %s a site offers %s', (node, open) => {
  const actions = actionsAt(node)
  expect(actions?.filter(({ tip }) => !tip).map(({ name }) => name)).toEqual(open)
  // Blocked actions stay in the bar.
  expect(actions?.length).toBe(open && 5)
})
