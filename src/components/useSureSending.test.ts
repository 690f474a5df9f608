import { expect, test, vi } from 'vitest'
import { Refusal } from '@/common/server'
import { useSureSending } from './useSureSending'

vi.mock('@/common/server', () => ({ Refusal: class extends Error { constructor(readonly reply?: unknown, readonly failure?: unknown) { super() } } }))
vi.mock('@/platform/usePage', () => ({ usePage: () => ({ hold: (sending: unknown) => sending }) }))
vi.mock('@/platform/dialogs', () => ({ toast: () => {} }))

const lost = () => Promise.reject(new Refusal(undefined, { kind: 'timeout' } as never))
const refused = () => Promise.reject(new Refusal({ code: 409 }))
const made = () => Promise.resolve('FK1')
const nothing = () => Promise.resolve(undefined)

const cases: [string, (() => Promise<string | undefined>)[], (() => Promise<string | undefined>)[], (string | undefined)[], boolean][] = [
  ['a refusal is sure', [refused], [], [undefined], false],
  ['a lost answer is looked for', [lost], [made], ['FK1'], false],
  ['so is one that brings no result', [nothing], [made], ['FK1'], false],
  ['nobody sends again before the server could be asked', [lost], [lost, lost], [undefined, undefined], true],
  ['what never arrived is sent again', [lost, made], [nothing, nothing], [undefined, 'FK1'], false],
  ['what arrives late refuses the second, and is found', [lost, refused], [nothing, nothing, made], [undefined, 'FK1'], false],
]
test.each(cases)('%s', async (_, sends, finds, results, open) => {
  const find = vi.fn(() => finds.shift()!())
  const { send, doubtful } = useSureSending(find)
  for (const result of results) expect(await send(() => sends.shift()!()).catch(() => undefined)).toBe(result)
  expect([sends.length, finds.length, doubtful.value]).toEqual([0, 0, open])
})
