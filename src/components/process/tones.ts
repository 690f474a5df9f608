/*
 * Maps a process item's status texts to tones by exact match.
 */
import type { Tone } from '@/components/tone'
import type { ProcessItem } from '@/domain/processKinds'

/** What came back to its applicant stands out. */
export const stateTone = ({ secondStatus }: Pick<ProcessItem, 'secondStatus'>): Tone => (secondStatus === '被退回' ? 'danger' : 'quiet')

/**
 * A missing status, like an unlisted one, gives primary.
 */
export const stageTone = ({ processStatus = '' }: Pick<ProcessItem, 'processStatus'>): Tone =>
  ({ 方案设计: 'quiet', 运营中: 'good' } as Record<string, Tone>)[processStatus] ?? 'primary'
