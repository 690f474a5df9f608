/**
 * Turns a stored text into the values of a wheel, those values into the columns to choose from,
 * and the chosen values back into text. `partsOf` sets which parts a kind has and in what order;
 * values and columns follow that order by position.
 */
export type TimeKind = 'month' | 'date' | 'time' | 'datetime' | 'seconds'
type Part = 'year' | 'month' | 'day' | 'hour' | 'minute' | 'second'

export const partsOf: Record<TimeKind, Part[]> = {
  month: ['year', 'month'],
  date: ['year', 'month', 'day'],
  time: ['hour', 'minute'],
  datetime: ['year', 'month', 'day', 'hour', 'minute'],
  seconds: ['year', 'month', 'day', 'hour', 'minute', 'second'],
}
export const marks: Record<Part, string> = { year: '年', month: '月', day: '日', hour: '时', minute: '分', second: '秒' }
const two = (value: number) => String(value).padStart(2, '0')

/** "2024-03-05", "09:07" or "2024-03-05 09:07:00": the one form of every time that is chosen. */
export function timeText(kind: TimeKind, values: string[]) {
  const padded = values.map((value) => value.padStart(2, '0'))
  if (kind === 'time') return padded.join(':')
  const day = padded.slice(0, 3).join('-')
  // Five values get "00" for the missing seconds; with six, the slice drops that extra "00" again.
  return padded.length > 3 ? `${day} ${[...padded.slice(3), '00'].slice(0, 3).join(':')}` : day
}

/** The wheel's place for a stored text, padded or not; what the text lacks comes from `now`. */
export function timeParts(kind: TimeKind, text = '', now = new Date()) {
  const given = text.match(/\d+/g) ?? []
  const base = [now.getFullYear(), now.getMonth() + 1, now.getDate(), now.getHours(), now.getMinutes(), now.getSeconds()].map(two)
  // A time without a date starts at the hour: "9:7" fills places 3 and 4, while "2023-3-5 9:7:3"
  // fills from the year on.
  const from = kind === 'time' && !text.includes('-') ? 3 : 0
  given.slice(0, 6 - from).forEach((part, index) => (base[from + index] = part.padStart(2, '0')))
  return kind === 'time' ? base.slice(3, 5) : base.slice(0, partsOf[kind].length)
}

/** The wheels for the values now chosen: February has no 30th. */
export function timeColumns(kind: TimeKind, values: string[], years: [number, number]) {
  const span = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, index) => two(first + index))
  // Functions, so that a kind without days never works out a month's length from its hour and
  // minute.
  const ranges: Record<Part, () => string[]> = {
    year: () => span(...years),
    month: () => span(1, 12),
    // Day 0 of a month is the last of the one before, and `Date` counts months from 0: 2024 and
    // "02" give 29.
    day: () => span(1, new Date(Number(values[0]), Number(values[1]), 0).getDate()),
    hour: () => span(0, 23),
    minute: () => span(0, 59),
    second: () => span(0, 59),
  }
  return partsOf[kind].map((part) => ranges[part]().map((value) => ({ value, text: value })))
}
