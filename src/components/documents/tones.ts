import type { Tone } from '@/components/tone'

/** The first that fits counts. */
const meanings: [RegExp, Tone][] = [
  [/退回|驳回|退票|不通过/, 'danger'],
  [/作废|废弃|取消|结束/, 'quiet'],
  [/^(待|未)/, 'warn'],
  [/已(完成|通过|处理|开通|开票|支付)|运营中/, 'good'],
]

/** One colour for each meaning of a document's state: back, over, waiting, done; all else is under way. */
export const stateTone = (state?: string | null): Tone => meanings.find(([words]) => words.test(state ?? ''))?.[1] ?? 'primary'
