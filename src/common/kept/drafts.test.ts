/*
 * Runs the drafts against a storage held in memory, writing through one place and reading through
 * another to show what a write or a drop takes along. The tests share that storage, so it is
 * emptied before each.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { memoryStorage } from './memoryStorage'

// The globals must stand before the modules load; static imports would be hoisted above them,
// hence the awaited ones.
vi.stubGlobal('localStorage', memoryStorage())
vi.stubGlobal('location', new URL('http://app/'))
const { storage } = await import('@/platform/storage/storage')
const { documentDraft, draftPlace, editorsOf, openingDraft } = await import('./drafts')

// Draft names contain the account's id, so the login is set again after the clearing.
beforeEach(() => {
  storage.clear()
  storage.set('userData', { accId: '1' })
})
const entry = (changes: object, before = {}) => ({ changes, before, since: Date.now() })

// Writing step 2 for B keeps only step 1 of what was stored for A, so A's devices are gone
// afterwards.
test('entries of later steps belong to their site', () => {
  const draft = documentDraft('reduction/')
  draft.step(1, '').write(entry({ storeNo: 'A' }))
  draft.step(2, 'A').write(entry({ devices: [1] }))
  expect([draft.step(2, 'B').read(), draft.step(2, 'A').read()]).toEqual([undefined, expect.objectContaining({ changes: { devices: [1] } })])
  draft.step(2, 'B').write(entry({ devices: [2] }))
  expect([draft.step(1, '').read()?.changes, draft.step(2, 'A').read()]).toEqual([{ storeNo: 'A' }, undefined])
})

// Editor names are matched up to the slash after the site, so dropping A from step 4 on spares AB,
// and A's step 3 too.
test('what is given up takes the drafts of its editors along, and no others', () => {
  const [one, other] = [openingDraft('A'), openingDraft('AB')]
  const editors = [editorsOf(one, 4), editorsOf(one, 3), editorsOf(other, 4)].map((name) => draftPlace<object>('editorDrafts', `${name}/host/1`))
  for (const place of editors) place.write(entry({ text: 'x' }))
  one.drop(4)
  expect(editors.map((place) => !!place.read())).toEqual([false, true, true])
})

// The new values lie under the step's own key, the replaced ones in `stepDrafts`; dropping clears
// both.
test('an opening knows what its entries have replaced', () => {
  const place = openingDraft('A').step<object>(3, 'A')
  place.write(entry({ left: 'new', right: 'as it was' }, { left: 'old' }))
  expect(place.read()).toMatchObject({ changes: { left: 'new', right: 'as it was' }, before: { left: 'old' } })
  expect(storage.get('StorageDic3A')).toEqual({ left: 'new', right: 'as it was' })
  openingDraft('A').drop()
  expect([place.read(), storage.get('stepDrafts')]).toEqual([undefined, {}])
})

// Reading merely hides a draft whose `until` has passed; the next write to the same group removes
// it from storage.
test('what the server has is kept for a late sending, and then no more', () => {
  vi.useFakeTimers()
  const [sent, other] = ['1', '2'].map((name) => draftPlace<object>('orderDrafts', name))
  sent.write({ ...entry({ note: 'x' }), until: Date.now() + 1000 })
  expect(sent.read()?.changes).toEqual({ note: 'x' })
  vi.advanceTimersByTime(1001)
  expect(sent.read()).toBeUndefined()
  other.write(entry({ note: 'y' }))
  expect(JSON.stringify(storage.get('orderDrafts'))).not.toContain('x')
  vi.useRealTimers()
})
