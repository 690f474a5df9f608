import { markRaw, type Component } from 'vue'
import type { Fact } from '@/components/facts'
import { openCard } from '@/platform/overlays/dialogs'
import CheckedCard from './CheckedCard.vue'

export interface Checked {
  title: string
  /** facts, or a component with its props */
  rows?: (Fact | false)[]
  content?: Component
  given?: object
  warning?: string
  /** how long it has to be read before it can be confirmed */
  seconds?: number
  ok?: string
  cancel?: string
}

/** Shows what is about to be sent and takes the "yes" only after five seconds, unless told otherwise. */
export const askChecked = async ({ content, ...shown }: Checked) =>
  (await openCard<boolean>(CheckedCard, { ...shown, content: content && markRaw(content) }, { dismissible: false })) === true
