import { storage } from '@/platform/storage/storage'
import { Refusal } from '@/common/server/server'

/** Settings that the server keeps for an account as one text, with a copy on the phone for those who act on them. */
interface Rules<Value> {
  storageKey: () => string
  /** the server's text; nothing when none was ever set */
  ask: (id?: '006') => Promise<string | undefined>
  send: (text: string) => Promise<unknown>
  parse: (text: string) => Value
  format: (value: Value) => string
  unset: string
  /** someone else who has to know the text */
  tell?: (text: string) => void
}

export type SettingText<Value> = ReturnType<typeof settingText<Value>>

export function settingText<Value>({ storageKey, ask, send, parse, format, unset, tell }: Rules<Value>) {
  let saves = 0
  let running: Promise<unknown> = Promise.resolve()

  function keep(key: string, text: string) {
    storage.set(key, text)
    tell?.(text)
  }
  return {
    parse,
    format,
    /** what the phone last heard of; empty while it never did */
    stored: () => storage.get<string>(storageKey()),
    current: () => parse(storage.get<string>(storageKey()) || unset),

    /** Waits for a save that is under way, and asks anew when another has overtaken the answer. `id` is the envelope's, where it isn't the usual one. */
    async load(id?: '006'): Promise<Value> {
      const key = storageKey()
      for (let save; save !== running;) await (save = running)
      const seen = saves
      const text = (await ask(id)) || unset
      if (seen !== saves) return this.load(id)
      // Anything else is no answer, and must not take the place of what the phone knows.
      if (typeof text !== 'string') throw new Refusal()
      keep(key, text)
      return parse(text)
    },

    async save(value: Value) {
      const key = storageKey()
      const text = format(value)
      saves++
      const sent = send(text)
      running = sent.catch(() => {})
      await sent
      keep(key, text)
    },
  }
}
