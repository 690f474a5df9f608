import type { StateTone } from '@/domain/stateTone'

/** The first that fits counts. */
const meanings: [RegExp, StateTone][] = [
  [/退回|驳回|退票|不通过/, 'refused'],
  [/作废|废弃|取消|结束/, 'over'],
  [/已(完成|通过|处理|开通|开票|支付)|审批通过|运营中/, 'done'],
  // Whatever was sent waits for its approval.
  [/^(待|未)|审批|已提交/, 'waiting'],
]

/** One colour for each meaning of a document's state: back, over, waiting, done; all else is under way. */
export const stateTone = (state?: string): StateTone => meanings.find(([words]) => words.test(state ?? ''))?.[1] ?? 'underWay'
