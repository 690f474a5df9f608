import type { ServerKey } from '@/common/catalogue'
import { postServer, Refusal, type CallOptions } from '@/common/server'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/usePage'
import type { OrderRecord } from '../orderDescription'

interface Submitted {
  read(options?: CallOptions): Promise<OrderRecord>
  /** whether the order stands otherwise than when the page read it */
  hasMovedOn(now: OrderRecord): boolean
  show(now: OrderRecord): void
  /** the server has taken it over */
  settled(): void
}

/** Sends what ends the work on a page and then leads home. Without an answer the order is asked before anything goes out again. */
export function useSubmission({ read, hasMovedOn, show, settled }: Submitted) {
  const page = usePage()
  let unheard = false

  function leave(text: string) {
    settled()
    toast(text, { ms: 1000, icon: 'success' })
    page.after(1000, () => page.switchTab('/pages/index/index'))
  }

  return {
    /** The last call did arrive; the user is told so. */
    async wasHeard() {
      if (!unheard || !hasMovedOn(await read())) return false
      leave('工单已提交，无需重复操作')
      return true
    },

    async send(key: ServerKey, params: object, done: string) {
      let reply
      try {
        reply = await page.hold(postServer(key, { ...params }, { busy: '加载中' }))
      } catch (error) {
        unheard ||= !(error instanceof Refusal && error.reply)
        throw error
      }
      unheard = false
      if (Number(reply.code) === 200) return leave(done)
      toast(reply.msg || '操作失败', { ms: 1000 })
      // A colleague may have been faster. The reason stays in sight meanwhile.
      const now = await read({ busy: undefined, quiet: true })
      if (hasMovedOn(now)) show(now)
    },
  }
}
