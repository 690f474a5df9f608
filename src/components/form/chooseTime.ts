import { openCard } from '@/platform/dialogs'
import type { TimeKind } from './times'

/** Opens the wheel and ends with the chosen time as text, or nothing. `clear` is a button that ends with an empty one. */
export async function chooseTime(title: string, kind: TimeKind, chosen = '', { clear }: { clear?: string } = {}) {
  const { default: sheet } = await import('./TimeSheet.vue')
  return openCard<string>(sheet, { title, kind, chosen, clear }, { place: 'bottom' })
}
