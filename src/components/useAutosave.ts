import { onScopeDispose, watch, type WatchSource } from 'vue'

/** Calls `keep` a moment after the last change, and at once when the app or the page goes; `keepNow` does so as well. */
export function useAutosave(source: WatchSource, keep: () => void) {
  let timer = 0
  function keepNow() {
    if (!timer) return
    clearTimeout(timer)
    timer = 0
    keep()
  }
  watch(source, () => {
    clearTimeout(timer)
    timer = window.setTimeout(keepNow, 300)
  }, { deep: true })
  document.addEventListener('visibilitychange', keepNow)
  onScopeDispose(() => {
    document.removeEventListener('visibilitychange', keepNow)
    keepNow()
  })
  return keepNow
}
