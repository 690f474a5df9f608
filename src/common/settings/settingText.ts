import { changesOf } from '@/common/changesOf'
import { Refusal, type CallOptions } from '@/common/server/server'
import { toast } from '@/platform/overlays/dialogs'
import { storage } from '@/platform/storage/storage'

/** Settings that the server keeps for an account as one text, with a copy on the phone for those who act on them. */
interface Rules<Value> {
  storageKey: () => string
  /** the server's text; nothing when none was ever set */
  ask: (options: CallOptions) => Promise<string | undefined>
  send: (text: string, options: CallOptions) => Promise<unknown>
  /** of the waiting box while it is saved */
  busy: string
  parse: (text: string) => Value
  format: (value: Value) => string
  unset: string
  /** A change of `before` to `value`, laid over what another phone has stored meanwhile; field by field unless told. */
  lay?: (now: Value, value: Value, before: Value) => Value
  /** someone else who has to know the text */
  tell?: (text: string) => void
}

export type SettingText<Value> = ReturnType<typeof settingText<Value>>

const layFields = <Value>(now: Value, value: Value, before: Value) => Object.assign(now as object, changesOf(value as object, before as object)) as Value

export function settingText<Value>({ storageKey, ask, send, busy, parse, format, unset, lay = layFields, tell }: Rules<Value>) {
  let saves = 0
  let running: Promise<unknown> = Promise.resolve()

  function keep(key: string, text: string) {
    storage.set(key, text)
    tell?.(text)
  }

  async function read(options: CallOptions) {
    const text = (await ask(options)) || unset
    // Anything else is no answer, and must not take the place of what is known.
    if (typeof text !== 'string') throw new Refusal()
    return text
  }

  /** An unanswered save may hold all the same. */
  async function sendForSure(text: string) {
    try {
      await send(text, { busy })
    } catch (error) {
      if (!(error instanceof Refusal && error.failure)) throw error
      const stored = await read({ busy: '核对中', quiet: true }).catch(() => undefined)
      if (stored !== undefined && format(parse(stored)) === text) return
      toast('没有收到答复，尚未确认是否保存成功', { ms: 3000 })
      throw error
    }
  }

  return {
    parse,
    format,
    /** what the phone last heard of; empty while it never did */
    stored: () => storage.get<string>(storageKey()),
    current: () => parse(storage.get<string>(storageKey()) || unset),

    /** Waits for a save that is under way, and asks anew when another has overtaken the answer. */
    async load(options: CallOptions = {}): Promise<Value> {
      const key = storageKey()
      for (let save; save !== running;) await (save = running)
      const seen = saves
      const text = await read(options)
      if (seen !== saves) return this.load(options)
      keep(key, text)
      return parse(text)
    },

    /** Gives what is stored then: the change, and whatever another phone has changed since `before` was read. */
    async save(value: Value, before: Value) {
      const key = storageKey()
      saves++
      const saved = running.then(async () => {
        const text = format(lay(parse(await read({ busy, silent: false })), value, before))
        await sendForSure(text)
        keep(key, text)
        return parse(text)
      })
      running = saved.catch(() => {})
      return saved
    },
  }
}
