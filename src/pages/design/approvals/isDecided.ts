import { callServer } from '@/common/server/server'
import type { DocumentItem } from '@/domain/documents'

/**
 * Whether a document no longer waits for the user's approval at the given step: the same user may have the
 * next one as well. A list too long to tell counts as waiting.
 */
export async function isDecided(number: string, step?: string) {
  const waiting = await callServer<{ list?: DocumentItem[]; count?: number | string } | undefined>(
    'approvalProcessList', { page: 1, pageSize: 100, keyword: '', filter: '1' }, { busy: '加载中' })
  const rows = waiting?.list ?? []
  return rows.length >= Number(waiting?.count ?? 0) && !rows.some(({ processNo, processStepCode }) => processNo === number && (!step || processStepCode === step))
}
