import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/usePage'

/**
 * Keeps a page's buttons from sending twice: after a tap the whole page waits three seconds, and
 * longer while the action it started is still under way. `release` frees it early.
 */
export function useTapGuard() {
  const page = usePage()
  let waiting = false
  let running = 0

  function release() {
    waiting = false
  }

  function guard<Arguments extends unknown[]>(action: (...args: Arguments) => unknown) {
    return async (...args: Arguments) => {
      if (waiting || running) {
        toast('请勿重复点击', { ms: 1000 })
        return
      }
      waiting = true
      running++
      page.after(3000, release)
      try {
        await action(...args)
      } finally {
        running--
      }
    }
  }
  return Object.assign(guard, { release })
}
