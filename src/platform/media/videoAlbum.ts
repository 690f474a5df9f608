import { ended, fileStore } from '@/platform/storage/database'

/** Pictures and films that the user kept from cameras; they stay on the phone, apart for each account. */
export interface Kept {
  id: number
  owner: string
  name: string
  time: number
  content: Blob
}

const shelf = fileStore('videoAlbum', 'kept', (base) =>
  base.createObjectStore('kept', { keyPath: 'id', autoIncrement: true }).createIndex('owner', 'owner'))

export const keepInAlbum = async (item: Omit<Kept, 'id'>) => ended((await shelf('readwrite')).add(item))
export const removeFromAlbum = async (id: number) => ended((await shelf('readwrite')).delete(id))
/** Of every account. */
export const forgetAlbum = async () => ended((await shelf('readwrite')).clear())
/** Newest first. */
export const albumOf = async (owner: string) =>
  (await ended((await shelf('readonly')).index('owner').getAll(owner) as IDBRequest<Kept[]>)).reverse()
