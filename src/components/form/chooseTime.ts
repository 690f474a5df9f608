import { openCard } from '@/platform/dialogs'
import type { TimeKind } from './times'

/** Opens the wheel and ends with the chosen time as text, or nothing. */
export async function chooseTime(kind: TimeKind, value = '', title = '请选择时间') {
  const { default: sheet } = await import('./TimeSheet.vue')
  return openCard<string>(sheet, { kind, value, title }, { place: 'bottom' })
}
