import { firstRows } from '@/components/documents/documentPages'
import type { CallOptions } from '@/common/server/server'
import type { DocumentItem } from '@/domain/documents'

/** A site has one opening; it is listed as long as it waits for the user. */
export async function isWaiting(storeNo: string, options: CallOptions) {
  const rows = await firstRows<DocumentItem>('openProcessList', { keyword: storeNo, filter: '1' }, options)
  return rows.some((item) => item.storeNo === storeNo && /^sf_info_open(_refuse)?$/.test(item.processStepCode))
}
