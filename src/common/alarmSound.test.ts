import { afterEach, beforeEach, expect, test, vi } from 'vitest'

const playSound = vi.hoisted(() => vi.fn<(file: string) => Promise<string>>())
vi.mock('@/platform/sound', () => ({ playSound }))
const { ringAlarm, stopAlarm } = await import('./alarmSound')

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('window', globalThis)
  playSound.mockReset().mockResolvedValue('ended')
})
afterEach(stopAlarm)

test.each([
  ['1,0,0,0', 1],
  ['', 1],
  ['0,1,0,0,0,0', 3],
  ['0,0,1,0', 30],
  ['0,0,0,1,5,2', 30],
  ['0,0,0,0', 0],
])('ring mode %s plays %i times', async (mode, times) => {
  void ringAlarm('alarm.mp3', mode)
  await vi.advanceTimersByTimeAsync(200_000)
  expect(playSound).toHaveBeenCalledTimes(times)
})

test('a second alarm sounds once beside a running loop, and stopping ends the loop', async () => {
  void ringAlarm('first.mp3', '0,1,0,0')
  await vi.advanceTimersByTimeAsync(6000)
  void ringAlarm('second.mp3', '0,1,0,0')
  expect(playSound.mock.calls.flat()).toEqual(['first.mp3', 'first.mp3', 'second.mp3'])
  stopAlarm()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(playSound).toHaveBeenCalledTimes(3)
})
