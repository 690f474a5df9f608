/*
 * Takes `useDraft` through visits, repeated reads and sendings, with a map in place of the phone's
 * storage. A test hands `follow` a fresh form as the server would give it, changes that form as a
 * user would, then looks at the form, the stored draft and what waits. Autosave has no timer here,
 * so entries are stored when `keep`, `follow` or `renew` runs.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { useDraft } from './useDraft'

interface Stored { changes: object; before: object }
/**
 * Hoisted, because the mock factories below are moved above the imports and need both. A `choice`
 * of -1 is a question left unanswered, 0 takes the user's own text, 1 the others'.
 */
const { stored, phone } = vi.hoisted(() => ({ stored: new Map<string, Stored>(), phone: { isFull: false, choice: -1 } }))
// A full phone changes just the answer of `write`: the draft is in the map all the same. The JSON
// copy keeps later changes of the form out of it.
vi.mock('@/common/kept/drafts', () => ({ draftPlace: (_: string, name: string) => ({ read: () => stored.get(name), write: (draft: Stored) => !!(draft ? stored.set(name, JSON.parse(JSON.stringify(draft))) : stored.delete(name)) && !phone.isFull }) }))
vi.mock('@/platform/overlays/dialogs', () => ({ toast() {} }))
vi.mock('@/platform/overlays/ask', () => ({ chooseLine: async () => phone.choice }))
vi.mock('@/platform/storage/files', () => ({ dropFiles() {}, keptFilesIn: () => [] }))
vi.mock('./useAutosave', () => ({ useAutosave: (_: unknown, keep: () => void) => keep }))

beforeEach(() => {
  stored.clear()
  Object.assign(phone, { isFull: false, choice: -1 })
})

interface Form { note: string; photo: string; zone: string }
const begin = (values: Partial<Form> = {}) => reactive<Form>({ note: '', photo: '', zone: '', ...values })
/** Lays all but the note. */
const layOthers = (now: Form, { note, ...others }: Partial<Form>) => {
  Object.assign(now, others)
  // Naming the field makes it wait; an empty list means that all was laid.
  return note === undefined ? [] : ['note']
}

test('entries that wait outlive new ones elsewhere, until they are taken',  () => {
  stored.set('order', { changes: { note: 'mine', photo: 'a.jpg' }, before: { note: '', photo: '' } })
  const draft = useDraft<Form>('orderDrafts', 'order')
  const form = begin({ note: 'theirs' })
  expect(draft.follow(form, layOthers)).toBe(true)
  expect([{ ...form }, draft.waiting.value]).toEqual([begin({ note: 'theirs', photo: 'a.jpg' }), { note: 'mine' }])
  form.zone = '3'
  draft.keep()
  // The form itself adds photo and zone. The note comes from the waiting entries with its old ''
  // as `before`, not 'theirs', so the conflict can still be recognised later.
  expect(stored.get('order')).toMatchObject({ changes: { note: 'mine', photo: 'a.jpg', zone: '3' }, before: { note: '' } })
  draft.takeWaiting()
  expect([form.note, draft.waiting.value]).toEqual(['mine', undefined])
})

test('entries that wait outlive new ones in a draft that is kept whole', () => {
  stored.set('order', { changes: begin({ note: 'mine' }), before: { note: '' } })
  const draft = useDraft<Form>('orderDrafts', 'order', { whole: true })
  const form = begin({ note: 'theirs' })
  draft.follow(form, layOthers)
  form.zone = '3'
  draft.keep()
  // The form's untouched values go in first, then the waiting 'mine' over 'theirs'. `before` gets
  // only note and zone, which tells entries from untouched values.
  expect([stored.get('order'), draft.waiting.value]).toMatchObject([{ changes: begin({ note: 'mine', zone: '3' }), before: { note: '', zone: '' } }, { note: 'mine' }])
})

test('entries of this visit are no earlier ones when the server is read again', () => {
  const draft = useDraft<Form>('orderDrafts', 'order')
  const form = begin()
  expect(draft.follow(form)).toBe(false)
  form.note = 'mine'
  draft.keep()
  const again = begin()
  // `follow` first stores 'mine', then lays it over the new form. It answers false because this
  // draft already followed a form without restored entries; a new `useDraft` has none, and answers
  // true.
  expect([draft.follow(again), again.note]).toEqual([false, 'mine'])
  expect(useDraft<Form>('orderDrafts', 'order').follow(begin())).toBe(true)
})

test.each([{ isFull: false }, { isFull: true }])('before a sending the entries are laid over what others have stored since, with storage full: $isFull', async ({ isFull }) => {
  phone.isFull = isFull
  const draft = useDraft<Form>('orderDrafts', 'order')
  let form = begin()
  const read = (values: Partial<Form>) => async () => {
    form = begin(values)
    draft.follow(form, (now, changes, before) => {
      // Waits when the server's value is neither what the entry replaced nor the entry itself.
      const theirs = (Object.keys(changes) as (keyof Form)[]).filter((key) => now[key] !== before[key] && now[key] !== changes[key])
      Object.assign(now, Object.fromEntries(Object.entries(changes).filter(([key]) => !theirs.includes(key as keyof Form))))
      return theirs
    })
  }
  await read({})()
  form.note = 'mine'
  expect([await draft.renew(read({ photo: 'theirs.jpg' })), { ...form }, draft.restored.value]).toEqual([true, begin({ note: 'mine', photo: 'theirs.jpg' }), false])

  const others = read({ note: 'theirs' })
  // The draft holds 'mine' over '', the server now says 'theirs': the note starts to wait, and
  // `renew` refuses without asking.
  expect([await draft.renew(others), form.note, draft.waiting.value]).toEqual([false, 'theirs', { note: 'mine' }])
  // To tap again says nothing about whose text is meant.
  expect([await draft.renew(others), draft.waiting.value]).toEqual([false, { note: 'mine' }])
  phone.choice = 0
  expect([await draft.renew(others), form.note]).toEqual([true, 'mine'])
  // `renew` sets the form aside while it loads and puts it back on failure; otherwise the zone
  // entered next would not be stored.
  await expect(draft.renew(() => Promise.reject(new Error()))).rejects.toThrow()
  form.zone = '3'
  expect([await draft.renew(others), { ...form }]).toEqual([true, begin({ note: 'mine', zone: '3' })])

  form.note = 'mine again'
  expect(await draft.renew(read({ note: 'theirs again' }))).toBe(false)
  phone.choice = 1
  expect([await draft.renew(read({ note: 'theirs again' })), form.note, draft.waiting.value]).toEqual([true, 'theirs again', undefined])
  // Choosing the others' text also stored the draft without the note, so the same answer of the
  // server raises no second question.
  expect([await draft.renew(read({ note: 'theirs again' })), form.note]).toEqual([true, 'theirs again'])

  // Whoever goes on from the others' text still has his own beside it.
  form.note = 'mine at last'
  expect(await draft.renew(others)).toBe(false)
  form.note = 'theirs and'
  draft.keep()
  expect(draft.waiting.value).toEqual({ note: 'mine at last' })
  // The new text was entered over 'theirs', which is now its `before`; the server still says
  // 'theirs', so it is laid without a question and the older entry ends.
  expect([await draft.renew(others), form.note, draft.waiting.value]).toEqual([true, 'theirs and', undefined])
})
