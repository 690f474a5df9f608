/*
 * Plays lost, refused and late answers against useSureSending and checks what is sent, searched
 * for and reported to `done`. Server, notes, page and questions are mocked, so the scripted
 * promises alone decide the course. The notes live in one map that outlasts an instance: calling
 * useSureSending again within a test acts as a restarted app or a second page.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { Refusal } from '@/common/server/server'
import { useSureSending } from './useSureSending'

/**
 * Hoisted because vi.mock factories run before the module's own constants exist. `shows` keeps the
 * hooks of earlier tests too, so running them also wakes those older pages, each with its own
 * `find` and `done`.
 */
const { stored, answer, shows } = vi.hoisted(() => ({ stored: new Map<string, unknown>(), answer: { again: false }, shows: [] as (() => unknown)[] }))
vi.mock('@/common/server/server', () => ({ Refusal: class extends Error { constructor(readonly reply?: unknown, readonly failure?: unknown) { super() } } }))
// The group is ignored and the name is the key, so 'form' and 'form/earlier' are separate notes.
// Writing nothing deletes, which is how a closed sending leaves the map.
vi.mock('@/common/kept/drafts', () => ({ draftPlace: (_: string, name: string) => ({ read: () => stored.get(name), write: (draft: unknown) => (draft ? stored.set(name, draft) : stored.delete(name)) }) }))
// `after` never runs its callback, so the timed looks stay out and `finds` is used up only by
// looks that a test causes itself.
vi.mock('@/platform/pages/usePage', () => ({ usePage: () => ({ hold: (sending: unknown) => sending, onShow: (hook: () => unknown) => shows.push(hook), isTop: () => true, after: () => () => {} }) }))
vi.mock('@/platform/onReturn', () => ({ onReturn() {} }))
vi.mock('@/platform/overlays/dialogs', () => ({ toast() {} }))
// One answer serves every question: sending again, sending changed entries and giving up.
vi.mock('@/platform/overlays/ask', () => ({ askUser: () => Promise.resolve(answer.again) }))

/**
 * A failure without a reply leaves the sending open, whereas the 409 below is a reply other than
 * 200 and so proves that nothing arrived.
 */
const lost = () => Promise.reject(new Refusal(undefined, { kind: 'timeout' } as never))
const refused = () => Promise.reject(new Refusal({ code: 409 }))
const made = () => Promise.resolve('FK1')
const nothing = () => Promise.resolve(undefined)
type Answer = () => Promise<string | undefined>

vi.stubGlobal('navigator', { onLine: true })
beforeEach(() => stored.clear())

/** Every time the user taps: what was asked and sent, and what came of it. */
const cases: [name: string, taps: number, again: boolean, sends: Answer[], finds: Answer[], done: unknown[], open: boolean][] = [
  ['a refusal is certain', 1, false, [refused], [], [], false],
  ['a lost answer is looked for', 1, false, [lost], [made], [['FK1', true]], false],
  ['nothing is sent again without the word of the user', 2, false, [lost], [nothing, nothing], [], true],
  ['nor when the server could not be asked', 2, false, [lost], [lost, lost], [], true],
  ['what turned up meanwhile is not sent again', 2, true, [lost], [nothing, made], [['FK1', true]], false],
  ['the user may send again', 2, true, [lost, made], [nothing, nothing, nothing], [['FK1', false]], false],
  ['what turns up after the word of the user is not sent again either', 2, true, [lost], [nothing, nothing, made], [['FK1', true]], false],
  ['a network that cannot tell of the earlier one gets no other', 2, true, [lost], [nothing, nothing, lost], [], false],
  ['what arrives late refuses the second, and is found', 2, true, [lost, refused], [nothing, nothing, nothing, made], [['FK1', true]], false],
]
// For 'the user may send again', tap one loses its answer and the first `nothing` leaves it open.
// Tap two looks again, gets the user's word, asks once more for the earlier one, then sends
// `made`: three finds, two sends, and `done` with late false.
test.each(cases)('%s', async (_, taps, again, sends, finds, expected, open) => {
  answer.again = again
  const done: unknown[] = []
  const start = () => useSureSending<{ name: string }, string>({ name: 'form', find: () => finds.shift()!(), done: (found, _sent, late) => done.push([found, late]) })
  const page = start()
  for (let tap = 0; tap < taps; tap++) {
    // An app that was ended meanwhile knows as much.
    expect(start().open.value).toBe(page.open.value)
    // `send` rethrows a refusal or an undecided result, which is an expected outcome here; the
    // final comparison judges it.
    if (await page.mayGoOn()) await page.send({ name: '店' }, () => sends.shift()!() as Promise<string>).catch(() => {})
  }
  // Empty queues prove that each scripted answer was really asked for, not just that the outcome
  // fits.
  expect([sends.length, finds.length, done, page.open.value]).toEqual([0, 0, expected, open])
})

test('a form without its entries yet is not told what arrived', async () => {
  // The note must be there before the call below, because `open` and the form's readiness are set
  // from it at setup.
  stored.set('form', { changes: { name: '店' } })
  const done = vi.fn()
  const page = useSureSending({ name: 'form', find: made, done })
  await Promise.all(shows.map((show) => show()))
  expect(done).not.toHaveBeenCalled()
  await page.resume()
  expect(done).toHaveBeenCalledOnce()
})

test('a page below learns what another one of its document has sent', async () => {
  const start = () => useSureSending({ name: 'form', find: nothing, done() {} })
  // Both start with no note, so `below` can learn of the sending only through its show hook.
  const [below, last] = [start(), start()]
  await last.send({ name: '店' }, lost).catch(() => {})
  await Promise.all(shows.map((show) => show()))
  expect(below.open.value).toBe(true)
  stored.clear()
  await Promise.all(shows.map((show) => show()))
  expect([below.open.value, last.open.value]).toEqual([false, false])
})

test('what the user has changed since is not given up for the earlier one unasked', async () => {
  const done = vi.fn()
  // Used in turn by the look after the lost answer, by `mayGoOn`, and by the search for the
  // earlier one within the second `send`.
  const finds = [nothing, nothing, made]
  const page = useSureSending<{ name: string }, string>({ name: 'form', find: () => finds.shift()!(), done })
  answer.again = true
  await page.send({ name: '店' }, lost).catch(() => {})
  expect(await page.mayGoOn()).toBe(true)
  await page.send({ name: '另一家店' }, () => Promise.resolve('FK2'))
  // The names differ, so the user is asked and the yes sends FK2; FK1 is never reported.
  expect(done.mock.calls).toEqual([['FK2', { name: '另一家店' }, false]])
})

test('an app that ends after the word of the user still looks for the earlier one', async () => {
  const done = vi.fn()
  const finds = [nothing, nothing, made]
  const start = () => useSureSending<{ name: string }, string>({ name: 'form', find: () => finds.shift()!(), done })
  const page = start()
  answer.again = true
  await page.send({ name: '店' }, lost).catch(() => {})
  expect(await page.mayGoOn()).toBe(true)
  const action = vi.fn(made)
  // `mayGoOn` has moved the note to 'form/earlier', so this new instance starts closed, yet its
  // `send` finds FK1 first and skips the action.
  await start().send({ name: '店' }, action)
  expect([action.mock.calls, done.mock.calls]).toEqual([[], [['FK1', { name: '店' }, true]]])
})

test('a sending in doubt can be given up, for something else', async () => {
  const page = useSureSending({ name: 'form', find: nothing, done() {} })
  await page.send({ name: '店' }, lost).catch(() => {})
  const startAnew = vi.fn()
  answer.again = false
  await page.giveUp(startAnew)
  expect([page.open.value, startAnew.mock.calls.length]).toEqual([true, 0])
  answer.again = true
  await page.giveUp(startAnew)
  // Size 0 means that neither the open note nor an earlier one is left to be looked for.
  expect([page.open.value, startAnew.mock.calls.length, stored.size]).toEqual([false, 1, 0])
})
