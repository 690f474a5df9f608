export const ended = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

interface StoreOptions {
  create: (base: IDBDatabase) => unknown
  /** runs once after each start of the app */
  tidy?: (store: IDBObjectStore) => void
}

/** A store of files on the phone, opened at its first use; an opening that failed is tried again. */
export function fileStore(base: string, name: string, { create, tidy }: StoreOptions) {
  let opened: Promise<IDBDatabase> | undefined

  async function open() {
    const request = indexedDB.open(base, 1)
    request.onupgradeneeded = () => create(request.result)
    const database = await ended(request)
    tidy?.(database.transaction(name, 'readwrite').objectStore(name))
    return database
  }

  return async (mode: IDBTransactionMode) => {
    opened ??= open()
    opened.catch(() => (opened = undefined))
    return (await opened).transaction(name, mode).objectStore(name)
  }
}
