import { readonly, ref, shallowRef } from 'vue'
import { newestOnly } from '@/common/newestOnly'

/** Without `total` a list goes on for as long as full pages arrive. */
export interface PageOfRows<Row> {
  rows: Row[]
  total?: number
}
/** Pages count from 1. `question` is what the list asked for when it started anew. */
export type LoadPage<Row, Question = unknown> = (page: number, size: number, question: Question) => Promise<PageOfRows<Row>>

/** What is asked for at most in one request when a list is read again. */
const mostAtOnce = 100

/**
 * The engine under every long list. One page is asked for at a time; starting anew drops whatever
 * is still on its way. A failed page leaves the rows alone and can be asked for again. Later pages go on
 * with the question of the first, whatever has been typed or chosen since.
 */
export function usePagedRows<Row, Question = unknown>(load: LoadPage<Row, Question>, size = 10, readQuestion?: () => Question | Promise<Question>) {
  const rows = shallowRef<Row[]>([])
  const phase = ref<'idle' | 'loading' | 'failed'>('idle')
  const ended = ref(false)
  /** how many there are in all, where the answer tells it */
  const total = ref<number>()
  /** the page last asked for; 1 while the list starts anew */
  const asked = ref(0)
  let question: Question
  let held = 0
  const begin = newestOnly()

  /** The first page brings as many rows as there are already, so that nobody loses their place. */
  async function ask(page: number) {
    const isNewest = begin()
    const before = page === 1 ? [] : rows.value
    const wanted = page === 1 ? rows.value.length : 0
    const count = size * Math.max(1, Math.ceil(Math.min(wanted, mostAtOnce) / size))
    phase.value = 'loading'
    asked.value = page
    try {
      if (page === 1 && readQuestion) {
        const read = await readQuestion()
        if (!isNewest()) return
        question = read
      }
      let found = before
      let next = page
      let reply: PageOfRows<Row>
      let isEnd: boolean
      do {
        reply = await load(next++, count, question)
        if (!isNewest()) return
        found = [...found, ...reply.rows]
        isEnd = reply.total === undefined ? reply.rows.length < count : !reply.rows.length || found.length >= reply.total
      } while (!isEnd && found.length < wanted && reply.rows.length >= count)
      rows.value = found
      total.value = reply.total
      held = count > size ? Math.max(1, Math.ceil(found.length / size)) : next - 1
      ended.value = isEnd
      phase.value = 'idle'
    } catch (error) {
      if (!isNewest()) return
      phase.value = 'failed'
      throw error
    }
  }

  return {
    rows,
    phase: readonly(phase),
    ended: readonly(ended),
    total: readonly(total),
    asked: readonly(asked),

    /** Another question (keyword, filter, tab): the old rows go at once. */
    reload() {
      rows.value = []
      ended.value = false
      return ask(1)
    },
    /** The same question again: the rows stay until the new ones are there, and as many come back. */
    refresh: () => ask(1),
    /** The next page, or the one that failed. */
    async more() {
      if (phase.value === 'failed') await ask(asked.value)
      else if (phase.value === 'idle' && !ended.value) await ask(held + 1)
    },
  }
}
