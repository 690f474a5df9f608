import { onScopeDispose } from 'vue'
import type { DispatchForm } from './dispatchDescription'

/** What was entered and not sent, while the app runs; values that nobody changed start anew. */
const drafts = new Map<string, Partial<DispatchForm>>()

/** A refused dispatch or a stray back loses nothing: the next opening finds the entries again. */
export function useDispatchDraft(name: string, form: DispatchForm) {
  const untouched = { ...form }
  const before = drafts.get(name)
  if (before) Object.assign(form, before)
  let sent = false

  onScopeDispose(() => {
    const changed = Object.entries(form).filter(([key, value]) => JSON.stringify(value) !== JSON.stringify(untouched[key]))
    if (changed.length && !sent) drafts.set(name, Object.fromEntries(changed))
    else drafts.delete(name)
  })

  return {
    restored: !!before,
    giveUp: () => Object.assign(form, untouched),
    settle: () => void (sent = true),
  }
}
