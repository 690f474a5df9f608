/*
 * Fills storage with one entry of each sort, wipes it for each action and compares what is left.
 * The expected count matters as much as the values, since `toMatchObject` overlooks additional
 * keys.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { memoryStorage } from './memoryStorage'

vi.stubGlobal('localStorage', memoryStorage())
vi.stubGlobal('location', new URL('http://app/'))
/**
 * `vi.mock` is hoisted above ordinary constants, so the mocks that its factories use must be
 * hoisted too.
 */
const forgetFiles = vi.hoisted(() => vi.fn())
/**
 * Async, because the wipe calls `catch` on what it returns.
 */
const forgetAlbum = vi.hoisted(() => vi.fn(async () => {}))
vi.mock('@/platform/storage/files', () => ({ forgetFiles }))
vi.mock('@/platform/media/videoAlbum', () => ({ forgetAlbum }))
const { storage, phoneMemory } = await import('@/platform/storage/storage')
const { wipeStorage } = await import('./wipeStorage')

beforeEach(() => {
  forgetFiles.mockClear()
  forgetAlbum.mockClear()
  storage.clear()
  phoneMemory.set('pushId', 'p')
  const before = { accessName: 'li', permissionCamera: 0, IPaddress: '1.2.3.4', nodeEnv: 'test', orderDrafts: { a: 1 }, accesstoken: 't', userData: { accLocusId: '9' } }
  for (const [key, value] of Object.entries(before)) storage.set(key, value)
})

// An expired login leaves 31 keys: 26 lasting ones, the address, the order drafts and three
// written ones. The stored 0 of `permissionCamera` must survive, and `privacy`, never set, comes
// back as empty text.
test.each([
  ['expiredLogin', { accessName: 'li', permissionCamera: 0, privacy: '', IPaddress: '1.2.3.4', orderDrafts: { a: 1 }, TerminalID: '9', launchFlag: true, gologin: '1' }, 31],
  ['logout', { accessName: 'li', permissionCamera: 0, privacy: '', IPaddress: '1.2.3.4', orderDrafts: { a: 1 }, launchFlag: true }, 29],
  ['passwordChange', { accessName: 'li', permissionCamera: 0, privacy: '', orderDrafts: { a: 1 }, launchFlag: true }, 28],
  ['passwordReset', { accessName: 'li', orderDrafts: { a: 1 } }, 2],
  ['privacyWithdrawal', {}, 0],
] as const)('%s', (action, survivors, count) => {
  wipeStorage(action)
  expect(Object.fromEntries(storage.keys().map((key) => [key, storage.get(key)]))).toMatchObject(survivors)
  expect(storage.keys()).toHaveLength(count)
  expect(phoneMemory.get('pushId')).toBe('p')
  for (const forget of [forgetFiles, forgetAlbum]) expect(forget).toHaveBeenCalledTimes(action === 'privacyWithdrawal' ? 1 : 0)
})
