import { expect, test, vi } from 'vitest'
import { settingText } from './settingText'

vi.mock('@/common/server/server', () => ({ Refusal: Error }))
vi.mock('@/platform/storage/storage', () => {
  const kept = new Map<string, unknown>()
  return { storage: { get: (key: string) => kept.get(key) ?? '', set: (key: string, value: unknown) => kept.set(key, value) } }
})

test('an answer from before a save never undoes it', async () => {
  let onServer = 'old'
  const answers: (() => void)[] = []
  const setting = settingText<string>({
    storageKey: () => 'setting',
    ask: () => {
      const text = onServer
      return new Promise((resolve) => answers.push(() => resolve(text)))
    },
    send: async (text) => {
      await Promise.resolve()
      onServer = text
    },
    parse: (text) => text,
    format: (text) => text,
    unset: '',
  })
  const read = setting.load()
  await expect.poll(() => answers.length).toBe(1)
  await setting.save('new')
  answers[0]()
  await expect.poll(() => answers.length).toBe(2)
  answers[1]()
  expect(await read).toBe('new')
  expect(setting.stored()).toBe('new')

  // A page that opens while the page before it still saves.
  const saving = setting.save('newer')
  const opened = setting.load()
  await saving
  await expect.poll(() => answers.length).toBe(3)
  answers[2]()
  expect(await opened).toBe('newer')
})
