/*
 * Checks how often an alarm sounds, with a mocked player that ends at once and a clock moved by
 * hand. The module keeps its loop in variables that outlive a test, so each test ends by stopping
 * the alarm.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

/**
 * `vi.mock` is lifted above the other statements, so the mock it refers to has to be hoisted as
 * well.
 */
const playSound = vi.hoisted(() => vi.fn<(file: string) => Promise<string>>())
vi.mock('@/platform/media/sound', () => ({ playSound }))
const { ringAlarm, stopAlarm } = await import('./alarmSound')

beforeEach(() => {
  vi.useFakeTimers()
  // The module calls `window.setInterval`; this leads it to the faked timers where there is no
  // browser.
  vi.stubGlobal('window', globalThis)
  playSound.mockReset().mockResolvedValue('ended')
})
afterEach(stopAlarm)

test.each([
  ['once', 1],
  ['thrice', 3],
  ['always', 30],
  ['custom', 30],
  [undefined, 0],
] as const)('ring mode %s plays %i times', async (choice, times) => {
  void ringAlarm('alarm.mp3', { choice })
  // The first sound comes at once and the other 29 follow 5 seconds apart, the last after 145
  // seconds; the time left over would show one too many.
  await vi.advanceTimersByTimeAsync(200_000)
  expect(playSound).toHaveBeenCalledTimes(times)
})

test('a second alarm sounds once beside a running loop, and stopping ends the loop', async () => {
  void ringAlarm('first.mp3', { choice: 'thrice' })
  await vi.advanceTimersByTimeAsync(6000)
  void ringAlarm('second.mp3', { choice: 'thrice' })
  // The first alarm sounds at 0 and 5 seconds, the second at 6, when it is told. It starts no loop
  // of its own because one is running.
  expect(playSound.mock.calls.flat()).toEqual(['first.mp3', 'first.mp3', 'second.mp3'])
  stopAlarm()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(playSound).toHaveBeenCalledTimes(3)
})
