import { formatDate } from '@/common/format/dates'

export const quickWindows = [
  { code: '0', desc: '一小时内' },
  { code: '1', desc: '三小时内' },
  { code: '2', desc: '当日内' },
]

const hour = 3_600_000

/** Start and end as texts, fixed at the moment of the tap; both open for any other code. */
export function quickWindow(code: string, now = new Date()): [string, string] {
  const starts: Record<string, string> = {
    0: formatDate(now.getTime() - hour),
    1: formatDate(now.getTime() - 3 * hour),
    2: formatDate(now, 'yyyy-MM-dd 00:00:00'),
  }
  return code in starts ? [starts[code], formatDate(now)] : ['', '']
}
