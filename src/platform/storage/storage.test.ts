/*
 * Checks that a value the full storage refused is read back ahead of the older stored one, until a
 * wipe removes both.
 */
import { expect, test, vi } from 'vitest'
import { storage } from './storage'

test('what a full storage refuses counts until the app ends or it is wiped', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const saved: Record<string, string> = { token: '"old"' }
  // The methods sit on the prototype, so Object.keys finds none of them and clear meets only the
  // unsaved token.
  vi.stubGlobal('localStorage', Object.create({
    getItem: (key: string) => saved[key] ?? null,
    removeItem: (key: string) => delete saved[key],
    setItem() {
      throw new DOMException('full', 'QuotaExceededError')
    },
  }))
  expect(storage.set('token', 'new')).toBe(false)
  expect(storage.get('token')).toBe('new')
  storage.clear()
  expect(storage.get('token')).toBe('')
})
