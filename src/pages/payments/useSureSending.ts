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

  async function sendOnce(send: () => Promise<Found>) {
    if (doubtful.value) {
      const found = await find()
      if (found !== undefined) return found
    }
    try {
      const answer = await send()
      doubtful.value = false
      return answer
    } catch (error) {
      if (!(error instanceof Refusal) || !error.failure) {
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

  return {
    /** the last answer got lost, and the server has not told yet what became of it */
    doubtful,
    send: (action: () => Promise<Found>) => page.hold(sendOnce(action)),
  }
}
