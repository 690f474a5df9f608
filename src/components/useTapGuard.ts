import { toast } from '@/platform/overlays/dialogs'
import { usePage } from '@/platform/pages/usePage'

const doubleTap = 400

/**
 * Keeps a page's buttons from sending twice: after a tap the whole page waits three seconds, and
 * longer while the action it started is still under way. `release` frees it early; with `pause` 0 it
 * only waits for the action.
 */
export function useTapGuard({ pause = 3000 } = {}) {
  const page = usePage()
  let endPause: (() => void) | undefined
  let running = 0
  let tapped = 0

  function release() {
    endPause?.()
    endPause = undefined
  }

  function guard<Arguments extends unknown[]>(action: (...args: Arguments) => unknown) {
    return async (...args: Arguments) => {
      if (endPause || running) {
        // The second half of a double tap must not hide what the first has told.
        if (performance.now() - tapped > doubleTap) toast('请勿重复点击', { ms: 1000 })
        return
      }
      tapped = performance.now()
      running++
      if (pause) endPause = page.after(pause, release)
      try {
        await action(...args)
      } finally {
        running--
      }
    }
  }
  return Object.assign(guard, { release })
}
