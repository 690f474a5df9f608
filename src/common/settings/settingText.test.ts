import { beforeEach, expect, test, vi } from 'vitest'
import { Refusal } from '@/common/server/server'
import { generalSettings, parseGeneralSettings } from './generalSettings'
import { messageSetting, parseMessageSetting } from './messageSetting'
import { parseRingMode, ringMode } from './ringMode'
import type { SettingText } from './settingText'

const server = vi.hoisted(() => ({ text: '', sent: [] as string[], answers: undefined as (() => void)[] | undefined, refuses: '', loses: false }))
vi.mock('@/platform/push/push', () => ({ sendRingMode() {} }))
vi.mock('@/platform/overlays/dialogs', () => ({ toast() {} }))
vi.mock('@/common/server/session', () => ({ account: () => ({ accId: '1' }) }))
vi.mock('@/common/server/server', () => {
  class Refusal extends Error {
    constructor(readonly reply?: object, readonly failure?: object) {
      super()
    }
  }
  return {
    Refusal,
    async callServer(key: string, params: Record<string, string>) {
      const text = params.generalSettings ?? params.msgparam ?? params.accsoundmethod
      if (server.refuses === (text ? 'save' : 'read')) throw new Refusal({ code: 500 })
      if (text) {
        server.sent.push(text)
        server.text = text
        if (server.loses) throw new Refusal(undefined, { kind: 'timeout' })
        return undefined
      }
      const answer = server.text
      if (server.answers) await new Promise<void>((resolve) => server.answers!.push(resolve))
      return key === 'getGeneralSettings_Api' ? answer : { msgparam: answer, soundmethod: answer }
    },
  }
})
vi.mock('@/platform/storage/storage', () => {
  const kept = new Map<string, unknown>()
  return { storage: { get: (key: string) => kept.get(key) ?? '', set: (key: string, value: unknown) => kept.set(key, value) } }
})

beforeEach(() => void Object.assign(server, { text: '', sent: [], answers: undefined, refuses: '', loses: false }))

const general = parseGeneralSettings('0,1,0,1,1,5')
const custom = parseRingMode('0,0,0,1,10,60')
const kinds = (text: string) => parseMessageSetting(text)

test.each<[string, SettingText<any>, object, object, string, string]>([
  ['cameras closed by the other phone', generalSettings, general, { ...general, wifiReminder: false }, '1,1,0,1,1,15', '1,0,0,1,1,15'],
  ['none ever stored', generalSettings, parseGeneralSettings('1,1,0,1,1,5'), { ...general, videoOpen: true }, '', '0,1,0,1,1,5'],
  ['messages of another kind', messageSetting, kinds('1,1'), kinds('1,0'), '0,1,1,1,1,2,1,1,1', '0,0,1,1,1,2,1,1,1'],
  ['another pause of the custom ring', ringMode, custom, { ...custom, count: '5' }, '0,0,0,1,10,120', '0,0,0,1,5,120'],
  ['a custom ring that was given up', ringMode, custom, { ...custom, count: '5' }, '0,0,0,0', '0,0,0,1,5,60'],
  ['silence instead of a custom ring', ringMode, custom, { ...custom, choice: undefined }, '0,0,0,1,3,15', '0,0,0,0'],
])('a change lies over what is there by now: %s', async (_, setting, before, value, stored, sent) => {
  server.text = stored
  expect(setting.format(await setting.save(value, before))).toBe(sent)
  expect([server.sent, setting.stored()]).toEqual([[sent], sent])
})

test('without a reading nothing is sent; without an answer the server is asked', async () => {
  const change = () => generalSettings.save({ ...general, videoOpen: false }, general)
  server.text = '0,1,0,1,1,5'
  server.refuses = 'read'
  await expect(change()).rejects.toThrow(Refusal)
  expect(server.sent).toEqual([])
  server.refuses = ''
  server.loses = true
  expect((await change()).videoOpen).toBe(false)
})

test('an answer from before a save never undoes it', async () => {
  const [old, on] = [general, { ...general, wifiReminder: false }]
  server.text = generalSettings.format(old)
  const answers: (() => void)[] = (server.answers = [])
  const answer = async (turn: number) => {
    await expect.poll(() => answers.length).toBeGreaterThan(turn)
    answers[turn]()
  }
  const read = generalSettings.load()
  await expect.poll(() => answers.length).toBe(1)
  const saving = generalSettings.save(on, old)
  await answer(1)
  await saving
  await answer(0)
  await answer(2)
  expect(await read).toEqual(on)

  // A page that opens while the page before it still saves.
  const back = generalSettings.save(old, on)
  const opened = generalSettings.load()
  await answer(3)
  await back
  await answer(4)
  expect(await opened).toEqual(old)
})
