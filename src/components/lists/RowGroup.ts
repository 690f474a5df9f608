import { defineComponent, Fragment, h, type PropType, type Slot } from 'vue'

/**
 * A few rows with a render of their own: a page that is appended below draws only itself, and
 * whatever is scrolled away is neither laid out nor painted.
 */
export default defineComponent({
  props: {
    rows: { type: Array as PropType<unknown[]>, required: true },
    from: { type: Number, required: true },
    draw: { type: Function as PropType<Slot>, required: true },
  },
  setup: (props) => () =>
    h('div', { class: 'rows' }, props.rows.map((row, index) => h(Fragment, { key: index }, props.draw({ row, index: props.from + index })))),
})
