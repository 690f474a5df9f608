import { ended, fileStore } from './database'
import { toast } from '@/platform/overlays/dialogs'
import { storage } from './storage'

/**
 * Pictures that wait on this phone for their upload. A path is an address that any `img` can show while
 * the app runs; the file itself outlives a restart, so that a saved draft finds its pictures again. It goes
 * with its cell, with its draft, or at the next start when nothing stored names it any more.
 */
interface Kept {
  data: Blob
}

/** Whether a text names a picture of this phone. */
export const isKeptFile = (text: string) => /^blob:\S+$/.test(text)

/** Those that a value names, however deep. */
export const keptFilesIn = (value: unknown): string[] => (JSON.stringify(value) ?? '').match(/blob:[^"\\\s,]+/g) ?? []

const addresses = new Map<string, string>()

const files = fileStore('files', 'files', (base) => base.createObjectStore('files'))

export async function keepFile(data: Blob) {
  const path = URL.createObjectURL(data)
  addresses.set(path, path)
  try {
    await ended((await files('readwrite')).put({ data } satisfies Kept, path))
  } catch (error) {
    console.warn('the file lasts until the app ends', error)
    toast('手机存储空间不足，图片在应用关闭后会丢失，请尽快提交', { ms: 3000 })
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

const warn = (error: unknown) => console.warn('files could not be removed', error)

/** For pictures that were delivered or given up; stored addresses among them are passed over. */
export async function dropFiles(paths: string[]) {
  const kept = paths.filter(isKeptFile)
  if (!kept.length) return
  for (const path of kept) {
    URL.revokeObjectURL(addresses.get(path) ?? path)
    addresses.delete(path)
  }
  await files('readwrite').then((store) => Promise.all(kept.map((path) => ended(store.delete(path))))).catch(warn)
}

/** Drops what earlier runs of the app have left and nothing stored names. */
export async function tidyFiles() {
  const named = new Set(keptFilesIn(storage.keys().map((key) => storage.get(key))))
  const store = await files('readwrite')
  const paths = (await ended(store.getAllKeys())) as string[]
  for (const path of paths) if (!named.has(path) && !addresses.has(path)) store.delete(path)
}

/** Ends when no picture is left on the phone. */
export async function forgetFiles() {
  addresses.clear()
  await files('readwrite').then((store) => ended(store.clear())).catch(warn)
}

/** Fails when the file is gone. */
export async function readFile(path: string) {
  return (await fetch(await fileAddress(path))).blob()
}
