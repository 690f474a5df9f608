import { playSound } from '@/platform/media/sound'
import type { RingMode } from './settings/ringMode'

const pause = 5000

/** of the newest message; a running loop goes on with it */
let voice = ''
let timer = 0
let played = 1
let wanted = 1

const playsOf = { once: 1, thrice: 3, always: 30, custom: 30 }

/** Stops the repeating; a sound that is playing plays to its end. */
export function stopAlarm() {
  clearInterval(timer)
  timer = 0
  played = 1
}

async function repeat() {
  if (played >= wanted) {
    stopAlarm()
    return
  }
  played++
  if ((await playSound(voice)) === 'failed') stopAlarm()
}

export async function ringAlarm(sound: string, { choice }: Pick<RingMode, 'choice'>) {
  if (!choice) return
  wanted = playsOf[choice]
  voice = sound
  const first = playSound(sound)
  if (!timer && wanted > 1) timer = window.setInterval(() => void repeat(), pause)
  const end = await first
  if (end === 'failed') {
    // The spent timer keeps its number, so that later alarms sound once until the alarm is stopped.
    clearInterval(timer)
    played = 1
  } else if (end === 'paused') played = 1
}
