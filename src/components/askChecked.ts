import type { Fact } from '@/components/facts'
import { openCard } from '@/platform/dialogs'
import CheckedCard from './CheckedCard.vue'

interface Checked {
  title: string
  rows: (Fact | false)[]
  warning?: string
  /** how long it has to be read before it can be confirmed */
  seconds?: number
}

/** Shows what is about to be sent and takes the "yes" only after five seconds, unless told otherwise. */
export const askChecked = async (shown: Checked) => (await openCard<boolean>(CheckedCard, { ...shown }, { dismissible: false })) === true
