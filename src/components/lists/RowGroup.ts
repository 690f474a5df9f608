import { defineComponent, Fragment, h, type PropType, type Slot } from 'vue'

/** A few rows with a render of their own: rows that appear elsewhere don't draw these again. */
export default defineComponent({
  props: {
    rows: { type: Array as PropType<unknown[]>, required: true },
    from: { type: Number, required: true },
    draw: { type: Function as PropType<Slot>, required: true },
  },
  setup: (props) => () =>
    h('div', { class: 'rows' }, props.rows.map((row, index) => h(Fragment, { key: index }, props.draw({ row, index: props.from + index })))),
})
