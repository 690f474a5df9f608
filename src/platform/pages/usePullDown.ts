/*
 * Follows one finger on a scrolling element: a touch that starts at the top is undecided until it
 * has moved 6 px, then becomes a pull or is dropped. Letting go past the threshold holds the
 * indicator there until the refresh settles; a shorter pull springs back.
 */
import { onScopeDispose, ref, watch, type Ref } from 'vue'

const threshold = 56
/** Touches that belong to a list within the page. */
const taken = new WeakSet<Event>()

/** Pulling a scrolled-up element down runs `refresh`; gives how far it is pulled and whether it runs. */
export function usePullDown(element: Readonly<Ref<HTMLElement | null | undefined>>, refresh: () => unknown, enabled = () => true) {
  const pulled = ref(0)
  const running = ref(false)
  let startY = 0
  let startX = 0
  let state: 'idle' | 'maybe' | 'pulling' = 'idle'

  function start(event: TouchEvent) {
    state = 'idle'
    if (taken.has(event)) return
    // The event bubbles from an inner list outwards, so the innermost enabled one claims the
    // touch, even when it is not at its top.
    if (enabled()) taken.add(event)
    // A missing element counts as scrolled, so no pull starts.
    const atTop = (element.value?.scrollTop ?? 1) <= 0
    state = enabled() && atTop && !running.value && event.touches.length === 1 ? 'maybe' : 'idle'
    startY = event.touches[0].clientY
    startX = event.touches[0].clientX
  }

  function move(event: TouchEvent) {
    if (state === 'idle') return
    const distance = event.touches[0].clientY - startY
    if (state === 'maybe') {
      const sideways = Math.abs(event.touches[0].clientX - startX)
      if (Math.abs(distance) < 6 && sideways < 6) return
      state = distance > sideways ? 'pulling' : 'idle'
      if (state === 'idle') return
    }
    if (event.cancelable) event.preventDefault()
    // A finger must travel about 125 px to reach 56, and the pull stops growing at 96.
    pulled.value = Math.max(0, Math.min(96, distance * 0.45))
  }

  async function end() {
    if (state !== 'pulling') return
    state = 'idle'
    if (pulled.value < threshold) {
      pulled.value = 0
      return
    }
    running.value = true
    pulled.value = threshold
    try {
      await refresh()
    } finally {
      running.value = false
      pulled.value = 0
    }
  }

  const events = { touchstart: start, touchmove: move, touchend: end, touchcancel: end } as unknown as Record<string, EventListener>
  watch(element, (now, before) => {
    for (const name in events) {
      before?.removeEventListener(name, events[name])
      // A passive touchmove listener could not prevent the browser's own scrolling.
      now?.addEventListener(name, events[name], { passive: name !== 'touchmove' })
    }
  }, { flush: 'post', immediate: true })
  onScopeDispose(() => {
    for (const name in events) element.value?.removeEventListener(name, events[name])
  })
  return { pulled, running }
}
