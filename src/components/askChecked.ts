import type { Fact } from '@/components/facts'
import { openCard } from '@/platform/dialogs'
import CheckedCard from './CheckedCard.vue'

interface Checked {
  title: string
  rows: (Fact | false)[]
  warning?: string
}

/** Shows what is about to be sent and takes the "yes" only after five seconds. */
export const askChecked = async (shown: Checked) => (await openCard<boolean>(CheckedCard, { ...shown }, { dismissible: false })) === true
