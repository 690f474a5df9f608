import { expect, test, vi } from 'vitest'

vi.mock('@/common/server/server', () => ({ callServer: vi.fn() }))
vi.mock('@/platform/push/push', () => ({ sendRingMode: vi.fn() }))
const { formatGeneralSettings, parseGeneralSettings } = await import('./generalSettings')
const { formatRingMode, parseRingMode } = await import('./ringMode')
const { parseMessageSetting } = await import('./messageSetting')

test.each([
  ['1,1,0,1,1,5', { videoOpen: false, wifiReminder: true, dataLimit: 0, startsWithPhone: true, keepsDeviceFacts: true, playbackSeconds: 5 }, '1,1,0,1,1,5'],
  ['0,0,6,0,0,15', { videoOpen: true, wifiReminder: false, dataLimit: 6, playbackSeconds: 15 }, '0,0,6,0,0,15'],
  ['0,1,9,1,1', { dataLimit: 0, playbackSeconds: 5 }, '0,1,0,1,1,5'],
  ['0,1,x,1,1,10', { dataLimit: 0 }, '0,1,0,1,1,10'],
])('general settings %s', (text, held, again) => {
  const settings = parseGeneralSettings(text)
  expect(settings).toMatchObject(held)
  expect(formatGeneralSettings(settings)).toBe(again)
})

test.each([
  ['1,0,0,0,0,0', 'once', '1,0,0,0,0,0'],
  ['0,0,1,0,0,0', 'always', '0,0,1,0,0,0'],
  ['0,0,0,1,10,60', 'custom', '0,0,0,1,10,60'],
  ['0,0,0,1,3,45', 'custom', '0,0,0,1,3,45'],
  ['0,0,0,0', undefined, '0,0,0,0'],
  ['1,0,0,0', 'once', '1,0,0,0,0,0'],
  ['', 'once', '1,0,0,0,0,0'],
])('ring mode %s', (text, choice, again) => {
  expect(parseRingMode(text).choice).toBe(choice)
  expect(formatRingMode(parseRingMode(text))).toBe(again)
})

test('a custom ring switched on for the first time can be heard', () => {
  expect(formatRingMode({ ...parseRingMode('1,0,0,0,0,0'), choice: 'custom' })).toBe('0,0,0,1,1,30')
})

test.each([
  ['1,1,1,1,1,0,2,1,0', '1,1,1,1,1,0,2,1,0'],
  ['0,2', '0,2,1,1,1,1,1,1,1'],
])('message setting %s', (text, complete) => {
  expect(parseMessageSetting(text).join()).toBe(complete)
})
