// What the phone itself remembers lies beside the app's own keys and outlives every wipe.
const phoneKey = 'phone:'

function read(key: string): unknown {
  try {
    const text = localStorage.getItem(key)
    return text === null ? '' : JSON.parse(text)
  } catch {
    return ''
  }
}

function write(key: string, value: unknown) {
  try {
    localStorage.setItem(key, JSON.stringify(value))
    return true
  } catch (error) {
    console.warn('storage is full or refused', key, error)
    return false
  }
}

/** The app's own keys. An absent or unreadable one reads as the empty text. */
export const storage = {
  get: <T = unknown>(key: string) => read(key) as T | '',
  set: write,
  remove: (key: string) => localStorage.removeItem(key),
  keys: () => Object.keys(localStorage).filter((key) => !key.startsWith(phoneKey)),
  clear() {
    for (const key of storage.keys()) localStorage.removeItem(key)
  },
}

export const phoneMemory = {
  get: <T = unknown>(key: string) => read(phoneKey + key) as T | '',
  set: (key: string, value: unknown) => write(phoneKey + key, value),
}
