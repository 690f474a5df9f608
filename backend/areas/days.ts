import { day, timeText } from '../methods'

export function daysFromNow(days: number, hour = 9, minute = 0) {
  const date = new Date(Date.now() + days * day)
  date.setHours(hour, minute, 0)
  return timeText(date)
}

export const dateText = (date: Date) => timeText(date).slice(0, 10)

/** The number of a record: its letters, the day, and a running number. */
export const numberOn = (letters: string, day: Date, turn: number) => `${letters}${dateText(day).replaceAll('-', '')}${String(turn).padStart(4, '0')}`

/** The app sends days as its picker writes them: 2024-3-5. */
export const dayText = (text: unknown) => String(text ?? '').slice(0, 10).split('-').map((part) => part && part.padStart(2, '0')).join('-')

/** Sample records are made once a day, since their dates count from today; each reset gets copies of its own. */
export function daily<Records extends Record<string, object[]>>(make: () => Records) {
  let madeOn = ''
  let made: Records
  return (): Records => {
    const today = new Date().toDateString()
    if (madeOn !== today) made = make()
    madeOn = today
    return Object.fromEntries(Object.entries(made).map(([name, records]) => [name, records.map((record) => ({ ...record }))])) as Records
  }
}
