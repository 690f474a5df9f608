import { toast } from '@/platform/overlays/dialogs'

/** For `beforeinput`: a field takes of a longer text only what it has room for, which nobody would notice. */
export function tellCut(event: Event, max: number) {
  const { data, isComposing, target } = event as InputEvent
  const { value, selectionStart, selectionEnd } = target as HTMLInputElement
  const room = max - value.length + ((selectionEnd ?? 0) - (selectionStart ?? 0))
  if (!isComposing && data && data.length > 1 && data.length > room) toast(`最多${max}个字，多出的部分没有放入`)
}
