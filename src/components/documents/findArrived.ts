import { agrees } from '@/components/agrees'
import type { CallOptions } from '@/common/server/server'

type Key = string | number

/** What is noted of a document before it is sent. */
export interface SentDocument<Whole extends object = Record<string, any>> {
  whole: Whole
  /** keys of the documents that were there already */
  before: Key[]
  /** one that had come back went out just as it was */
  unchanged?: boolean
}

interface Documents {
  /** keys of the user's documents of this kind; of one that is sent again, those alone that aren't back with the user */
  sent(options: CallOptions): Promise<Key[]>
  read(key: Key, options: CallOptions): Promise<object | undefined>
  /** the one that had come back and was sent again */
  returned?(options: CallOptions): Promise<object | undefined>
}

/** Proves that this very document has arrived; `isBack` when it has come back to the user since. */
export async function findArrived({ whole, before, unchanged }: SentDocument<object>, { sent, read, returned }: Documents, options: CallOptions): Promise<{ isBack?: boolean } | undefined> {
  const news = async () => (await sent(options)).filter((key) => !before.includes(key))
  for (const key of await news()) if (agrees(whole, await read(key, options))) return {}
  if (!returned || unchanged || !agrees(whole, await returned(options))) return undefined
  // It may have arrived between these questions.
  return { isBack: !(await news()).length }
}
