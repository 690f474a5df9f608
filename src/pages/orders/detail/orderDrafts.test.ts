/*
 * Checks how entries kept from before are laid against an order that may have changed since: which
 * of them remain, and whether others touched the same fields.
 */
import { expect, test, vi } from 'vitest'
import type { HandlingForm } from '../orderDescription'

vi.hoisted(() => vi.stubGlobal('location', new URL('http://app/')))
const { entriesFor } = await import('./orderDrafts')

const order = { turnUp: '2', turnUpState: '2', gpsx: '', photos: [], note: '' } as unknown as HandlingForm
const photos = [{ path: 'blob:1', time: '' }]

// A row gives the order as it is now, the kept changes, the entries expected back and the outdated
// flag. In the last row turnUp went from 2 to 1, so the kept 0 is dropped while the note stays.
test.each([
  ['an untouched order takes them all', order, { note: '换电池', photos }, { note: '换电池', photos }, false],
  ['a save whose reply was lost is no change by others', { ...order, note: '换电池' }, { note: '换电池' }, { note: '换电池' }, false],
  ['others changed the same field', { ...order, note: '已换' }, { note: '换电池' }, { note: '换电池' }, true],
  ['others changed another field', { ...order, photos }, { note: '换电池' }, { note: '换电池' }, false],
  ['a sign-in since then holds', { ...order, turnUp: '1', turnUpState: '1', gpsx: '120.1' }, { turnUp: '0', note: '换电池' }, { note: '换电池' }, false],
])('%s', (_, now, changes, entries, outdated) => {
  expect(entriesFor(now, changes, order)).toEqual({ entries, outdated })
})
