// What the phone itself remembers lies beside the app's own keys and outlives every wipe.
const phoneKey = 'phone:'

/** What a full storage refused lasts until the app ends, so that a login or a consent still counts. */
const unsaved = new Map<string, string>()

function read(key: string): unknown {
  try {
    const text = unsaved.get(key) ?? localStorage.getItem(key)
    return text === null ? '' : JSON.parse(text)
  } catch {
    return ''
  }
}

function write(key: string, value: unknown) {
  const text = JSON.stringify(value) ?? '""'
  try {
    localStorage.setItem(key, text)
    unsaved.delete(key)
    return true
  } catch (error) {
    console.warn('storage is full or refused', key, error)
    unsaved.set(key, text)
    return false
  }
}

function remove(key: string) {
  unsaved.delete(key)
  localStorage.removeItem(key)
}

/** The app's own keys. An absent or unreadable one reads as the empty text. */
export const storage = {
  get: <T = unknown>(key: string) => read(key) as T | '',
  set: write,
  remove,
  keys: () => [...new Set([...Object.keys(localStorage), ...unsaved.keys()])].filter((key) => !key.startsWith(phoneKey)),
  clear() {
    for (const key of storage.keys()) remove(key)
  },
}

export const phoneMemory = {
  get: <T = unknown>(key: string) => read(phoneKey + key) as T | '',
  set: (key: string, value: unknown) => write(phoneKey + key, value),
}
