import { computed, defineComponent, h, nextTick, onBeforeUnmount, onMounted, ref, shallowRef, watch, type PropType, type Slot } from 'vue'

/** px drawn ahead in both directions, so that a fling meets no empty ground */
const reach = 900
/** A list of usual length is drawn whole; a longer one begins with these. */
const usualLength = 30
const first = 16
/** This many new rows above the known ones are looked for. */
const mostAdded = 100

/** An empty field is as good as none. */
const textOf = (row: unknown) => JSON.stringify(row, (_, value) => (value === '' ? undefined : value))

/** One row with a render of its own: rows that come into sight elsewhere don't draw it again. */
const NearRow = defineComponent({
  props: {
    row: { type: null as unknown as PropType<unknown>, required: true },
    index: { type: Number, required: true },
    draw: { type: Function as PropType<Slot>, required: true },
    sizes: { type: Object as PropType<ResizeObserver>, required: true },
  },
  setup(props) {
    const box = ref<HTMLElement>()
    onMounted(() => props.sizes.observe(box.value!))
    onBeforeUnmount(() => props.sizes.unobserve(box.value!))
    return () => h('div', { ref: box, class: 'near-row', 'data-row': props.index }, props.draw({ row: props.row, index: props.index }))
  },
})

/**
 * Draws only the rows near the visible part of a scrolling list; an empty space above and one below stand
 * for the rest. The list must not anchor its scrolling by itself (`overflow-anchor: none`).
 */
export default defineComponent({
  props: {
    rows: { type: Array as PropType<unknown[]>, required: true },
    draw: { type: Function as PropType<Slot>, required: true },
    /** the scrolling list, once it is there */
    list: { type: Object as PropType<HTMLElement | null>, default: null },
  },
  setup(props) {
    const box = ref<HTMLElement>()
    /** by row; a row without one has not been drawn yet */
    const heights: number[] = []
    /** px, of a row that was never drawn, until the first ones tell better */
    let usualHeight = 120
    const near = shallowRef({ from: 0, until: props.rows.length > usualLength ? first : usualLength })
    let atEnd = false

    const heightOf = (row: number) => heights[row] ?? usualHeight
    function space(from: number, until: number) {
      let sum = 0
      for (let row = from; row < until; row++) sum += heightOf(row)
      return sum
    }

    function look() {
      const { list, rows } = props
      if (!list?.clientHeight || !box.value) return
      const { scrollTop, clientHeight } = list
      atEnd = scrollTop > 0 && scrollTop + clientHeight >= list.scrollHeight - 2
      let from = 0
      let until = rows.length
      if (until > usualLength) {
        let at = box.value.offsetTop
        while (from < rows.length - 1 && at + heightOf(from) < scrollTop - reach) at += heightOf(from++)
        for (until = from; until < rows.length && at < scrollTop + clientHeight + reach;) at += heightOf(until++)
      }
      if (from !== near.value.from || until !== near.value.until) near.value = { from, until }
    }

    const sizes = new ResizeObserver((entries) => {
      const { list } = props
      // A list on a page beneath has no size; it stays as it is.
      if (!list?.clientHeight) return
      if (!heights.length) {
        usualHeight = entries.reduce((sum, { contentRect }) => sum + contentRect.height, 0) / entries.length || usualHeight
        near.value = { ...near.value }
      }
      const { scrollTop } = list
      let grown = 0
      let isNew = false
      for (const { target, contentRect } of entries) {
        const row = Number((target as HTMLElement).dataset.row)
        const before = heightOf(row)
        isNew ||= heights[row] === undefined
        heights[row] = contentRect.height
        if ((target as HTMLElement).offsetTop + before <= scrollTop) grown += contentRect.height - before
      }
      // What is in sight stays where it is when rows above turn out higher or lower than thought.
      if (atEnd && isNew) list.scrollTop = list.scrollHeight
      else if (grown) list.scrollTop += grown
      requestAnimationFrame(look)
    })

    watch(() => props.list, (list, _, onCleanup) => {
      if (!list) return
      list.addEventListener('scroll', look, { passive: true })
      onCleanup(() => list.removeEventListener('scroll', look))
    }, { immediate: true })
    watch(() => props.rows, async (rows, before) => {
      const known = textOf(before[0])
      const added = rows.slice(0, mostAdded).findIndex((row) => textOf(row) === known)
      if (added > 0) heights.unshift(...Array.from<number>({ length: added }))
      look()
      atEnd = false
      // New rows show at the top; whoever has read on keeps the place.
      if (added <= 0 || !props.list?.scrollTop) return
      await nextTick()
      for (const row of box.value?.children ?? []) heights[Number((row as HTMLElement).dataset.row)] ??= row.getBoundingClientRect().height
      props.list.scrollTop += space(0, added)
      look()
    })
    onMounted(look)
    onBeforeUnmount(() => sizes.disconnect())

    const drawn = computed(() => {
      const until = Math.min(near.value.until, props.rows.length)
      return { from: Math.min(near.value.from, until), until }
    })

    return () => {
      const { from, until } = drawn.value
      const rows = []
      for (let row = from; row < until; row++) rows.push(h(NearRow, { key: row, row: props.rows[row], index: row, draw: props.draw, sizes }))
      return h('div', { ref: box, style: { paddingTop: `${space(0, from)}px`, paddingBottom: `${space(until, props.rows.length)}px` } }, rows)
    }
  },
})
