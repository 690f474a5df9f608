import { computed, onScopeDispose, ref, watch, type Ref } from 'vue'

/** Lists of up to so many groups end up whole, so that nothing is ever missing in them. */
const wholeUpTo = 34
/** Drawn ahead in both directions. */
const reach = 2000

/**
 * Draws a long list little by little: what can be seen at once, one more group with every frame, and
 * nothing far away. Empty boxes of the same height take the place of the groups above and below.
 */
export function useNearGroups<Group>(scroller: Ref<HTMLElement | null>, groups: Ref<Group[]>) {
  const first = ref(0)
  const last = ref(2)
  const heights: number[] = []
  let frame = 0

  /** of groups that were never drawn */
  function usualHeight() {
    let [sum, known] = [0, 0]
    heights.forEach((height) => ((sum += height), known++))
    return sum / known || 600
  }
  function heightOf(from: number, until: number) {
    const usual = usualHeight()
    let height = 0
    for (let index = from; index < until; index++) height += heights[index] ?? usual
    return height
  }

  function lookSoon() {
    frame ||= requestAnimationFrame(look)
  }

  function look() {
    frame = 0
    const list = scroller.value
    const drawn = list?.getElementsByClassName('rows') as HTMLCollectionOf<HTMLElement> | undefined
    const end = groups.value.length - 1
    if (!list?.clientHeight || !drawn?.length) return
    for (let turn = 0; turn < drawn.length; turn++) heights[first.value + turn] = drawn[turn].offsetHeight

    const usual = usualHeight()
    const top = list.scrollTop - drawn[0].offsetTop + heightOf(0, first.value)
    const whole = end < wholeUpTo
    let [seenFrom, seenTo, from, to] = [end, 0, whole ? 0 : end, whole ? end : 0]
    for (let index = 0, start = 0; index <= end; index++) {
      const bottom = start + (heights[index] ?? usual)
      if (bottom > top) seenFrom = Math.min(seenFrom, index)
      if (start < top + list.clientHeight) seenTo = index
      if (bottom > top - reach) from = Math.min(from, index)
      if (start < top + list.clientHeight + reach) to = Math.max(to, index)
      start = bottom
    }
    const [before, after] = [first.value, last.value]
    if (before > seenTo || after < seenFrom) [first.value, last.value] = [seenFrom, seenTo]
    else {
      const towards = (now: number, wanted: number) => now + Math.sign(wanted - now)
      last.value = Math.max(seenTo, towards(after, to))
      // One side grows at a time.
      first.value = Math.min(seenFrom, last.value > after && from < before ? before : towards(before, from))
    }
    if (first.value !== before || last.value !== after) lookSoon()
  }

  watch(groups, (now, old) => {
    if (!old.length || !now.length) {
      heights.length = 0
      first.value = 0
      last.value = 2
    }
    lookSoon()
  })
  // A list may come to light later than its rows.
  const resized = new ResizeObserver(lookSoon)
  watch(scroller, (list) => list && resized.observe(list), { flush: 'post' })
  onScopeDispose(() => {
    resized.disconnect()
    cancelAnimationFrame(frame)
  })

  return {
    look: lookSoon,
    first,
    near: computed(() => groups.value.slice(first.value, last.value + 1)),
    /** heights of the boxes above and below */
    above: computed(() => heightOf(0, first.value)),
    below: computed(() => heightOf(last.value + 1, groups.value.length)),
  }
}
