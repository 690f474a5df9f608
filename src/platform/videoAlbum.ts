/** Pictures and films that the user kept from cameras; they stay on the phone, apart for each account. */
export interface Kept {
  /**
   * Counted up by the store on adding; the owner index yields equal owners by rising id, which
   * albumOf reverses to get newest first.
   */
  id: number
  owner: string
  name: string
  time: number
  content: Blob
}

let opened: Promise<IDBDatabase> | undefined

const done = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

function database() {
  const request = indexedDB.open('videoAlbum', 1)
  // Runs only when the base is first made at version 1, so a changed store needs a higher version.
  request.onupgradeneeded = () => request.result.createObjectStore('kept', { keyPath: 'id', autoIncrement: true }).createIndex('owner', 'owner')
  return done(request)
}

async function shelf(mode: IDBTransactionMode) {
  opened ??= database()
  // A failed opening is forgotten so that the next call tries again; this call still fails at the
  // await below.
  opened.catch(() => (opened = undefined))
  return (await opened).transaction('kept', mode).objectStore('kept')
}

export const keepInAlbum = async (item: Omit<Kept, 'id'>) => done((await shelf('readwrite')).add(item))
export const removeFromAlbum = async (id: number) => done((await shelf('readwrite')).delete(id))
/** Newest first. */
export const albumOf = async (owner: string) =>
  (await done((await shelf('readonly')).index('owner').getAll(owner) as IDBRequest<Kept[]>)).reverse()
