/*
 * Checks how `isNewer` orders versions: 1.0.10 compares as 000100000010, after 000100000009,
 * though as plain text it would come before.
 */
import { expect, test, vi } from 'vitest'

vi.mock('./UpdateDialog.vue', () => ({ default: {} }))
const { isNewer } = await import('./useAppUpdate')

test.each([
  ['1.0.10', '1.0.9', true],
  ['1.0.9', '1.0.9', false],
  ['1.10', '1.9', true],
  ['1.2.0', '1.2', true],
  ['1.2', '1.2.0', false],
  ['3.3.14', '3.3.15', false],
])('%s after %s: %s', (offered, own, newer) => {
  expect(isNewer(offered, own)).toBe(newer)
})
