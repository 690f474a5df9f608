/*
 * Plays the server with ready answers to check what `findArrived` takes as proof: a newly listed
 * record that agrees with what was sent, or else the returned document.
 */
import { expect, test } from 'vitest'
import { findArrived } from './findArrived'

/**
 * Both name the same site, so the reason alone tells them apart.
 */
const ours = { storeNo: 'HZ1', reason: '歇业' }
const theirs = { storeNo: 'HZ1', reason: '装修' }
const lost = () => Promise.reject(new Error())

interface Case {
  /** the records that are listed now, by their keys; `a` was there before */
  listed?: Record<string, object | undefined>
  returned?: object
  unchanged?: boolean
}

/**
 * `a` is in `before` and is skipped; in the second case `b` is read and disagrees, then `c` agrees
 * and ends the search.
 */
const cases: [name: string, Case, found: unknown][] = [
  ['nothing new proves nothing', { listed: { a: ours } }, undefined],
  ['a new one that says what was sent is it', { listed: { a: theirs, b: theirs, c: ours } }, {}],
  ["a colleague's for the same site is not", { listed: { b: theirs } }, undefined],
  ['nor one without a record', { listed: { b: undefined } }, undefined],
  ['one sent again and under way', { listed: { b: ours }, returned: ours }, {}],
  ['one sent again, and back with the user since', { returned: ours }, { isBack: true }],
  ['one sent again whose record still says the old', { returned: theirs }, undefined],
  ['one sent again just as it was: its record proves nothing', { returned: ours, unchanged: true }, undefined],
]
test.each(cases)('%s', async (_, { listed = {}, returned, unchanged }, expected) => {
  const found = await findArrived({ whole: ours, before: ['a'], unchanged }, {
    // Without `returned` the callback is left out too, as for a document sent for the first time.
    sent: () => Promise.resolve(Object.keys(listed)), read: (key) => Promise.resolve(listed[key]), returned: returned && (() => Promise.resolve(returned)),
  }, {})
  expect(found).toEqual(expected)
})

test('one that arrives between the questions has not come back; a list that could not be read proves nothing', async () => {
  const document = { whole: ours, before: [] }
  // The first list is empty, so the returned document is compared; the second then shows `a`,
  // which makes `isBack` false.
  const lists = [[], ['a']]
  const read = () => Promise.resolve(ours)
  expect(await findArrived(document, { sent: () => Promise.resolve(lists.shift()!), read, returned: read }, {})).toEqual({ isBack: false })
  // The failure has to reach the caller: `undefined` would pass for a search that found nothing.
  await expect(findArrived(document, { sent: lost, read, returned: read }, {})).rejects.toThrow()
})
