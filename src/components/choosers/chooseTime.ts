import { oneAtATime } from '@/common/oneAtATime'
import { openCard } from '@/platform/overlays/dialogs'
import type { TimeKind } from './times'

// A double tap on a slow network would open two.
const loadSheet = oneAtATime(() => import('./TimeSheet.vue'))

/** Opens the wheel and ends with the chosen time as text, or nothing. `clear` is a button that ends with an empty one. */
export async function chooseTime(title: string, kind: TimeKind, chosen = '', { clear }: { clear?: string } = {}) {
  const sheet = await loadSheet()
  return sheet && openCard<string>(sheet.default, { title, kind, chosen, clear }, { place: 'bottom' })
}
