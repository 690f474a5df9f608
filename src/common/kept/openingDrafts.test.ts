/*
 * Follows opening drafts through logins, wipes and drops. Wipes move them from their own keys to
 * an entry under the account's id, and the next read or write by that account moves them back.
 */
import { expect, test, vi } from 'vitest'
import { memoryStorage } from './memoryStorage'

vi.stubGlobal('localStorage', memoryStorage())
vi.stubGlobal('location', new URL('http://app/'))
vi.mock('@/platform/storage/files', () => ({ forgetFiles: vi.fn() }))
const { storage } = await import('@/platform/storage/storage')
const { dropAllOpeningDrafts, dropOpeningDrafts, readOpeningDraft, writeOpeningDraft } = await import('./openingDrafts')
const { wipeStorage } = await import('./wipeStorage')

const logIn = (accId: string) => storage.set('userData', { accId })
/**
 * Drafts set aside lie under `openingDrafts`, so they don't count here.
 */
const keys = () => storage.keys().filter((key) => key.startsWith('StorageDic'))

// Both accounts write to the same step and site, which shows that neither overwrites the other.
test('drafts wait for their account while others are logged in', () => {
  logIn('1')
  writeOpeningDraft(3, 'HZ1', { customerLeftHead: '水果店' })
  wipeStorage('expiredLogin')
  expect(keys()).toEqual([])

  logIn('2')
  expect(readOpeningDraft(3, 'HZ1')).toBeUndefined()
  writeOpeningDraft(3, 'HZ1', { customerLeftHead: '花店' })
  wipeStorage('logout')

  logIn('1')
  expect(readOpeningDraft(3, 'HZ1')).toEqual({ customerLeftHead: '水果店' })
  wipeStorage('logout')
  logIn('2')
  expect(readOpeningDraft(3, 'HZ1')).toEqual({ customerLeftHead: '花店' })
})

// An empty list is still a draft: it reads back as [], while a dropped one reads as undefined.
test('a cleared cache takes every site, a submission only its own', () => {
  for (const site of ['HZ1', 'HZ2', 'HZ3']) writeOpeningDraft(2, site, [])
  dropOpeningDrafts('HZ2')
  expect([readOpeningDraft(2, 'HZ1'), readOpeningDraft(2, 'HZ2')]).toEqual([[], undefined])
  dropAllOpeningDrafts()
  expect(keys()).toEqual([])
})
