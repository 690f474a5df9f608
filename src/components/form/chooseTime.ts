import { openCard } from '@/platform/dialogs'
import type { TimeKind } from './times'

let coming = false

/** Opens the wheel and ends with the chosen time as text, or nothing. `clear` is a button that ends with an empty one. */
export async function chooseTime(title: string, kind: TimeKind, chosen = '', { clear }: { clear?: string } = {}) {
  // A double tap on a slow network would open two.
  if (coming) return undefined
  coming = true
  const { default: sheet } = await import('./TimeSheet.vue').finally(() => (coming = false))
  return openCard<string>(sheet, { title, kind, chosen, clear }, { place: 'bottom' })
}
