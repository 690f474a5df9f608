import { beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { useDraft } from './useDraft'

interface Stored { changes: object; before: object }
const { stored } = vi.hoisted(() => ({ stored: new Map<string, Stored>() }))
vi.mock('@/common/kept/drafts', () => ({ draftPlace: (_: string, name: string) => ({ read: () => stored.get(name), write: (draft: Stored) => (draft ? stored.set(name, JSON.parse(JSON.stringify(draft))) : stored.delete(name)) }) }))
vi.mock('@/platform/overlays/dialogs', () => ({ toast() {} }))
vi.mock('@/platform/storage/files', () => ({ dropFiles() {}, keptFilesIn: () => [] }))
vi.mock('./useAutosave', () => ({ useAutosave: (_: unknown, keep: () => void) => keep }))

beforeEach(() => stored.clear())

interface Form { note: string; photo: string; zone: string }
const begin = (values: Partial<Form> = {}) => reactive<Form>({ note: '', photo: '', zone: '', ...values })
/** Lays all but the note. */
const layOthers = (now: Form, { note, ...others }: Partial<Form>) => {
  Object.assign(now, others)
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
  expect(stored.get('order')).toMatchObject({ changes: { note: 'mine', photo: 'a.jpg', zone: '3' }, before: { note: '' } })
  draft.takeWaiting()
  expect([form.note, draft.waiting.value]).toEqual(['mine', undefined])
})

test('entries of this visit are no earlier ones when the server is read again', () => {
  const draft = useDraft<Form>('orderDrafts', 'order')
  const form = begin()
  expect(draft.follow(form)).toBe(false)
  form.note = 'mine'
  draft.keep()
  const again = begin()
  expect([draft.follow(again), again.note]).toEqual([false, 'mine'])
  expect(useDraft<Form>('orderDrafts', 'order').follow(begin())).toBe(true)
})
