import { nextTick, ref, watch, type Ref } from 'vue'

/** Short lists stay whole, so that nothing is ever missing in them. */
const wholeUpTo = 10
/** Drawn ahead in both directions. */
const reach = 2500

/** Draws only those groups of a very long list that lie near the visible part; the others keep their height. */
export function useNearGroups(scroller: Ref<HTMLElement | null>, groups: Ref<unknown[]>) {
  const first = ref(0)
  const last = ref(wholeUpTo)
  const heights = new Map<number, number>()
  /** of groups that were never drawn */
  let usualHeight = 0

  function look() {
    const element = scroller.value
    const places = element?.getElementsByClassName('rows') as HTMLCollectionOf<HTMLElement>
    if (!element?.clientHeight || places.length <= wholeUpTo) return
    usualHeight ||= places[0].offsetHeight
    const groupAt = (height: number) => {
      let [low, high] = [0, places.length - 1]
      while (low < high) {
        const middle = (low + high + 1) >> 1
        if (places[middle].offsetTop <= height) low = middle
        else high = middle - 1
      }
      return low
    }
    const from = groupAt(element.scrollTop - reach)
    const to = groupAt(element.scrollTop + element.clientHeight + reach)
    if (from === first.value && to === last.value) return
    // Measured now, while nothing has changed yet: later it would cost another layout.
    for (let index = first.value; index <= Math.min(last.value, places.length - 1); index++) heights.set(index, places[index].offsetHeight)
    first.value = from
    last.value = to
  }
  watch(groups, () => void nextTick(look))

  /** nothing for a group that is to be drawn */
  const boxHeight = (index: number) =>
    groups.value.length <= wholeUpTo || (index >= first.value && index <= last.value) ? undefined : heights.get(index) ?? (usualHeight || 1200)
  return { look, boxHeight }
}
