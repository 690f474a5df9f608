import { playSound } from '@/platform/sound'

const pause = 5000

/** of the newest message; a running loop goes on with it */
let voice = ''
let timer = 0
let played = 1
let wanted = 1

/** How often a ring mode ("once,three times,continuous,custom,…") rings; 0 is silence. */
export function playsOf(mode: string, before = 1) {
  const flags = (mode || '1,0,0,0').split(',').slice(0, 4)
  if (flags.every((flag) => flag.trim() === '0')) return 0
  const last = flags.map((flag) => flag.trim()).lastIndexOf('1')
  return [1, 3, 30, 30][last] ?? before
}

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

export async function ringAlarm(sound: string, mode: string) {
  const plays = playsOf(mode, wanted)
  if (!plays) return
  wanted = plays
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
