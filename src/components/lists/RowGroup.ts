import { defineComponent, Fragment, h, type PropType, type Slot } from 'vue'

/** A few rows with a render of their own: a page that is appended below draws only itself. */
export default defineComponent({
  props: {
    rows: { type: Array as PropType<unknown[]>, required: true },
    from: { type: Number, required: true },
    draw: { type: Function as PropType<Slot>, required: true },
    /** given while the group is an empty box far from what is visible */
    boxHeight: { type: Number, default: undefined },
  },
  setup: (props) => () =>
    props.boxHeight === undefined
      ? h('div', { class: 'rows' }, props.rows.map((row, index) => h(Fragment, { key: index }, props.draw({ row, index: props.from + index }))))
      : h('div', { class: 'rows', style: { height: `${props.boxHeight}px` } }),
})
