import { ref } from 'vue'
import { Refusal } from '@/common/server'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/usePage'

/**
 * For what must not be done twice. An answer that got lost leaves open whether the server has it: `find` then
 * asks the server, and asks again before anything is sent once more. Meanwhile the page stays open, and its form
 * as it was sent.
 */
export function useSureSending<Found>(find: () => Promise<Found | undefined>) {
  const page = usePage()
  const doubtful = ref(false)

  async function sendOnce(send: () => Promise<Found | undefined>) {
    const found = (doubtful.value ? await find() : undefined) ?? (await sendOrFind(send))
    doubtful.value = false
    return found
  }

  async function sendOrFind(send: () => Promise<Found | undefined>) {
    try {
      const answer = await send()
      // Done, but the server kept to itself what came of it.
      if (answer === undefined) throw new Refusal({ code: 200 })
      return answer
    } catch (error) {
      const isOpen = error instanceof Refusal && (!!error.failure || Number(error.reply?.code) === 200)
      if (!isOpen) {
        // Whatever was open before may have arrived by now, and be the reason.
        const found = doubtful.value ? await find() : undefined
        if (found !== undefined) return found
        doubtful.value = false
        throw error
      }
      doubtful.value = true
      const found = await find().catch(() => undefined)
      if (found !== undefined) return found
      toast('尚未确认是否提交成功，请稍后再试')
      throw error
    }
  }

  /** For a form that was left, or whose app ended, before the server could tell: asks it now, and stays in doubt without an answer. */
  async function settle() {
    doubtful.value = true
    const found = await find()
    doubtful.value = false
    return found
  }

  return {
    settle,
    /** the last answer got lost, and the server has not told yet what became of it */
    doubtful,
    send: (action: () => Promise<Found | undefined>) => page.hold(sendOnce(action)),
  }
}
