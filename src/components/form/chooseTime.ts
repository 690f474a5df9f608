import { openCard } from '@/platform/dialogs'
import type { TimeKind } from './times'

/** Opens the wheel and ends with the chosen time as text, or nothing. */
export async function chooseTime(title: string, kind: TimeKind, chosen = '') {
  const { default: sheet } = await import('./TimeSheet.vue')
  return openCard<string>(sheet, { title, kind, chosen }, { place: 'bottom' })
}
