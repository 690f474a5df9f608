export const ended = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

/** A store of files on the phone, opened at its first use; an opening that failed is tried again. */
export function fileStore(base: string, name: string, create: (base: IDBDatabase) => unknown) {
  let opened: Promise<IDBDatabase> | undefined

  async function open() {
    const request = indexedDB.open(base, 1)
    request.onupgradeneeded = () => create(request.result)
    return ended(request)
  }

  return async (mode: IDBTransactionMode) => {
    opened ??= open()
    opened.catch(() => (opened = undefined))
    return (await opened).transaction(name, mode).objectStore(name)
  }
}
