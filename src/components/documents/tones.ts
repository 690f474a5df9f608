import type { Tone } from '@/components/tone'
import type { DocumentItem } from '@/domain/processKinds'

/** What came back to its applicant stands out. */
export const stateTone = ({ secondStatus }: Pick<DocumentItem, 'secondStatus'>): Tone => (secondStatus === '被退回' ? 'danger' : 'quiet')

export const stageTone = ({ processStatus = '' }: Pick<DocumentItem, 'processStatus'>): Tone =>
  ({ 方案设计: 'quiet', 运营中: 'good' } as Record<string, Tone>)[processStatus] ?? 'primary'
