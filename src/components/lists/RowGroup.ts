import { defineComponent, Fragment, h, ref, watch, type PropType, type Slot } from 'vue'

/** The first rows are always drawn, so that nothing is ever missing in a list of usual length. */
const alwaysDrawn = 30
/** px, of a row that was never drawn */
const usualHeight = 120
/** drawn ahead in both directions */
const reach = '1200px 0px'

/**
 * A few rows with a render of their own: rows that appear elsewhere don't draw these again. Far away from
 * what can be seen, an empty box of the same height takes their place.
 */
export default defineComponent({
  props: {
    rows: { type: Array as PropType<unknown[]>, required: true },
    from: { type: Number, required: true },
    draw: { type: Function as PropType<Slot>, required: true },
    /** the scrolling list, once it is there */
    list: { type: Object as PropType<HTMLElement | null>, default: null },
  },
  setup(props) {
    const box = ref<HTMLElement>()
    const near = ref(props.from < alwaysDrawn)
    const height = ref(props.rows.length * usualHeight)

    watch([box, () => props.list], ([element, root], _, onCleanup) => {
      if (!element || !root || props.from < alwaysDrawn) return
      const watcher = new IntersectionObserver(([entry]) => {
        // A list on a page beneath has no size; it stays as it is.
        if (!root.clientHeight) return
        if (near.value) height.value = element.offsetHeight
        near.value = entry.isIntersecting
      }, { root, rootMargin: reach })
      watcher.observe(element)
      onCleanup(() => watcher.disconnect())
    }, { flush: 'post' })

    return () => near.value
      ? h('div', { ref: box, class: 'rows' }, props.rows.map((row, index) => h(Fragment, { key: index }, props.draw({ row, index: props.from + index }))))
      : h('div', { ref: box, class: 'rows', style: { height: `${height.value}px` } })
  },
})
