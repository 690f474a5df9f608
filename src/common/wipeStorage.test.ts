import { beforeEach, expect, test, vi } from 'vitest'

vi.stubGlobal('localStorage', Object.create({
  getItem(this: Record<string, string>, key: string) { return this[key] ?? null },
  setItem(this: Record<string, string>, key: string, value: string) { this[key] = value },
  removeItem(this: Record<string, string>, key: string) { delete this[key] },
}))
const { storage, phoneMemory } = await import('@/platform/storage')
const { wipeStorage } = await import('./wipeStorage')

beforeEach(() => {
  storage.clear()
  phoneMemory.set('pushId', 'p')
  const before = { accessName: 'li', permissionCamera: 0, IPaddress: '1.2.3.4', nodeEnv: 'test', accesstoken: 't', userData: { accLocusId: '9' } }
  for (const [key, value] of Object.entries(before)) storage.set(key, value)
})

test.each([
  ['expiredLogin', { accessName: 'li', permissionCamera: 0, privacy: '', IPaddress: '1.2.3.4', TerminalID: '9', launchFlag: true, gologin: '1' }, 30],
  ['logout', { accessName: 'li', permissionCamera: 0, privacy: '', IPaddress: '1.2.3.4', launchFlag: true }, 28],
  ['passwordChange', { accessName: 'li', permissionCamera: 0, privacy: '', launchFlag: true }, 27],
  ['passwordReset', { accessName: 'li' }, 1],
  ['privacyWithdrawal', {}, 0],
] as const)('%s', (action, survivors, count) => {
  wipeStorage(action)
  expect(Object.fromEntries(storage.keys().map((key) => [key, storage.get(key)]))).toMatchObject(survivors)
  expect(storage.keys()).toHaveLength(count)
  expect(phoneMemory.get('pushId')).toBe('p')
})
