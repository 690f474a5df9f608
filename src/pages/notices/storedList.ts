import { account } from '@/common/session'
import { storage } from '@/platform/storage'

/** A list that is kept for the account as JSON text; an unreadable one is empty. */
export function storedList<Row>(name: string) {
  const key = `${name}${account().accId}`
  return {
    read(): Row[] {
      try {
        const rows = JSON.parse(storage.get<string>(key) || '[]')
        return Array.isArray(rows) ? rows : []
      } catch {
        return []
      }
    },
    write: (rows: Row[]) => storage.set(key, JSON.stringify(rows)),
  }
}
