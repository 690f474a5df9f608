import { ended, fileStore } from './database'

/**
 * Pictures that wait on this phone for their upload. A path is an address that any `img` can show while
 * the app runs; the file itself outlives a restart, so that a saved draft finds its pictures again.
 */
const keptFor = 90 * 24 * 3600_000

interface Kept {
  data: Blob
  since: number
}

/** Whether a text names a picture of this phone. */
export const isKeptFile = (text: string) => /^blob:\S+$/.test(text)

const addresses = new Map<string, string>()

function dropOld(store: IDBObjectStore) {
  const cursor = store.openCursor()
  cursor.onsuccess = () => {
    if (!cursor.result) return
    if ((cursor.result.value as Kept).since < Date.now() - keptFor) cursor.result.delete()
    cursor.result.continue()
  }
}

const files = fileStore('files', 'files', { create: (base) => base.createObjectStore('files'), tidy: dropOld })

export async function keepFile(data: Blob) {
  const path = URL.createObjectURL(data)
  addresses.set(path, path)
  try {
    await ended((await files('readwrite')).put({ data, since: Date.now() } satisfies Kept, path))
  } catch (error) {
    console.warn('the file lasts until the app ends', error)
  }
  return path
}

/** Where a kept file can be shown from now; the path itself when nothing is kept under it. */
export async function fileAddress(path: string) {
  if (!path.startsWith('blob:') || addresses.has(path)) return addresses.get(path) ?? path
  const kept = await files('readonly').then((store) => ended<Kept | undefined>(store.get(path))).catch(() => undefined)
  // Two cells may ask for the same file at once.
  if (kept && !addresses.has(path)) addresses.set(path, URL.createObjectURL(kept.data))
  return addresses.get(path) ?? path
}

/** Ends when no picture is left on the phone. */
export async function forgetFiles() {
  addresses.clear()
  await files('readwrite').then((store) => ended(store.clear())).catch((error) => console.warn('files could not be removed', error))
}

/** Fails when the file is gone. */
export async function readFile(path: string) {
  return (await fetch(await fileAddress(path))).blob()
}
