import { formatDate } from '@/common/format/dates'

export const millisecondsOf = (text: string) => new Date(text.replaceAll('-', '/')).getTime()

const longest = 86_400

/** What a choice of times means: nothing yet, too long a time, or the track to ask for. */
export function windowOf(from: string, to: string) {
  if (!from || !to) return undefined
  const [startime, endtime] = [millisecondsOf(from), millisecondsOf(to)]
  return (endtime - startime) / 1000 >= longest ? 'long' : { startime, endtime }
}

export const lastHour = (now = Date.now()) => [now - 3600_000, now].map((time) => formatDate(new Date(time))) as [string, string]
