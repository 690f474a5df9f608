import { storage } from '@/platform/storage/storage'

/** A list that storage keeps as JSON text; an absent, emptied or unreadable one is empty. */
export const storedList = <Row>(key: string) => ({
  read(): Row[] {
    try {
      const rows = JSON.parse(storage.get<string>(key) || '[]')
      return Array.isArray(rows) ? rows : []
    } catch {
      return []
    }
  },
  write: (rows: Row[]) => storage.set(key, JSON.stringify(rows)),
})
