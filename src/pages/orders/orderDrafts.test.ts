/*
 * Checks how a worker's unsaved entries are laid over an order that others may have changed
 * meanwhile. The first table and the test after it feed `entriesFor` the form as it is now, the
 * worker's changes and the order as it was before, and compare the entries that go in with the
 * fields that wait. The second table does the same for `photosOfBoth`, with photo lists spelled as
 * letters.
 */
import { expect, test } from 'vitest'
import { entriesFor, photosOfBoth } from './orderDrafts'
import { textOf } from './orderOutcome'

const order = { turnUp: '2', turnUpState: '2', gpsx: '', photos: [], note: '' }
const photos = [{ path: 'blob:1', time: '' }]

// A field waits only if the order's value differs from both the earlier one and the worker's. In
// the third row the note was '', is now 已换 and the worker has 换电池, so it lands in `theirs`, while
// the untouched photos go in. In the last row the newer sign-in drops `turnUp` silently: it is in
// neither result.
test.each<[string, object, object, object, string[]]>([
  ['an untouched order takes them all', order, { note: '换电池', photos }, { note: '换电池', photos }, []],
  ['a save whose reply was lost is no change by others', { ...order, note: '换电池' }, { note: '换电池' }, { note: '换电池' }, []],
  ['only what others have changed waits', { ...order, note: '已换' }, { note: '换电池', photos }, { photos }, ['note']],
  ['a sign-in since then holds', { ...order, turnUp: '1', turnUpState: '1', gpsx: '120.1' }, { turnUp: '0', note: '换电池' }, { note: '换电池' }, []],
])('%s', (_, now, changes, entries, theirs) => {
  expect(entriesFor({ ...now }, { ...changes }, order)).toEqual({ entries, theirs })
})

test('a save without an answer that turns up late is nobody else\'s change', () => {
  const sent = { note: '第一次' }
  // Without `sent` this note would wait, since 第一次 equals neither the empty note before nor 第二次.
  expect(entriesFor({ ...order, note: '第一次' }, { note: '第二次' }, order, sent)).toEqual({ entries: { note: '第二次' }, theirs: [] })
  // The worker has taken one of its photos away since.
  const two = ['/kms/a.jpg', '/kms/b.jpg'].map((path) => ({ path, time: '' }))
  const left = { photos: two.slice(0, 1) }
  expect(entriesFor({ ...order, photos: two }, left, order, { photos: textOf(two) })).toEqual({ entries: left, theirs: [] })
})

/** Each letter is a photo, each dot a free place. */
test.each<[string, [now: string, mine: string, before: string], string | undefined]>([
  ['both add to a list', ['ab', 'ac', 'a'], 'abc'],
  ['one takes away, the other adds', ['ab', '', 'a'], 'b'],
  ['both take the same away', ['b', 'bc', 'ab'], 'bc'],
  ['one puts another in its place', ['abd', 'ac', 'ab'], 'acd'],
  ['a save that arrived without an answer', ['ab', 'abc', ''], 'abc'],
  ['places stay', ['.b..', '..c.', '....'], '.bc.'],
  ['of one place the later photo moves on', ['.b..', '.c..', '....'], 'cb..'],
  ['too many for the places', ['abc', 'ade', 'a'], undefined],
])('photos of two workers: %s', (_, [now, mine, before], both) => {
  // An empty text gives an empty list, while a dot gives a photo without a path, which marks fixed
  // places. For 'ab', 'ac' and 'a', b holds place 1, so c moves on to the first free place, 2, and
  // the result is 'abc'.
  const photosOf = (text: string) => [...text].map((path) => ({ path: path === '.' ? '' : path, time: '' }))
  expect(photosOfBoth(photosOf(now), photosOf(mine), photosOf(before))).toEqual(both === undefined ? undefined : photosOf(both))
})
