import { h, type FunctionalComponent } from 'vue'

const date = /(\d{4}-\d\d-\d\d)/

/** Text whose lines break between dates, never within one. */
const DatedText: FunctionalComponent<{ text: string }> = ({ text }) =>
  text.split(date).map((part, index) => (index % 2 ? h('span', { style: { whiteSpace: 'nowrap' } }, part) : part))
DatedText.props = ['text']

export default DatedText
