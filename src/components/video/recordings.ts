import type { Recording } from '@/platform/media/video'

/** What to play from a moment on: the recording that holds it, or the next one after it. */
export function recordingFrom(recordings: Recording[], time: number) {
  const found = recordings.find(({ until }) => until > time)
  return found && { ...found, from: Math.max(found.from, time) }
}

/** The start of the recording before or after the one that plays. */
export function neighbour(recordings: Recording[], time: number, way: 1 | -1) {
  const starts = recordings.map(({ from }) => from)
  // Shortly after its start, "back" means the one before.
  return way > 0 ? starts.find((start) => start > time) : starts.filter((start) => start < time - 3000).at(-1)
}

/** From so many seconds before the alarm to as many after it. */
export function alarmWindow(alarmtime: string, seconds: number) {
  const alarm = new Date(alarmtime.replaceAll('-', '/')).getTime()
  return { alarm, from: alarm - seconds * 1000, until: alarm + seconds * 1000 }
}
