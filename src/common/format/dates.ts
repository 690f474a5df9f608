const parts = { M: (d: Date) => d.getMonth() + 1, d: (d: Date) => d.getDate(), h: (d: Date) => d.getHours(), m: (d: Date) => d.getMinutes(), s: (d: Date) => d.getSeconds() }

/** A run of one letter gives the bare number, a longer one a leading zero; a ten-digit time counts seconds. */
export function formatDate(time: Date | number, pattern = 'yyyy-MM-dd hh:mm:ss') {
  const date = time instanceof Date ? time : new Date(String(time).length === 10 ? time * 1000 : time)
  let text = pattern.replace(/y+/, (run) => String(date.getFullYear()).slice(-run.length))
  for (const [letter, read] of Object.entries(parts)) {
    text = text.replace(new RegExp(`${letter}+`), (run) => String(read(date)).padStart(run.length > 1 ? 2 : 1, '0'))
  }
  return text
}

/** "2024-3-5 9:7:3", as uploads, notices and installation dates are sent. */
export const plainTime = (date = new Date()) => formatDate(date, 'yyyy-M-d h:m:s')

/** The day of a time as the server writes it. */
export const dateOf = (time: unknown) => String(time ?? '').split(' ')[0]

const read = (text: string) => new Date(text.replaceAll('-', '/')).getTime()

export const isOverdue = (text: string) => !!text && Date.now() > read(text)

/** Whole days between now and the date, without sign. */
export const daysAway = (text: string) => (text ? Math.trunc(Math.abs(Date.now() - read(text)) / 86_400_000) : 0)
