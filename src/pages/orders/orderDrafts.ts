import { onScopeDispose, shallowRef, watch } from 'vue'
import { phoneMemory } from '@/platform/storage'
import { withEntries } from './acceptanceCheck'
import type { HandlingForm } from './orderDescription'

interface Draft {
  changes: Partial<HandlingForm>
  since: number
}

const storedUnder = 'orderDrafts'
/** As long as the phone keeps the photos. */
const keptFor = 90 * 24 * 3600_000

const readDrafts = () => phoneMemory.get<Record<string, Draft>>(storedUnder) || {}

function writeDraft(name: string, changes?: Partial<HandlingForm>) {
  const drafts = Object.entries(readDrafts()).filter(([other, { since }]) => other !== name && since > Date.now() - keptFor)
  if (changes) drafts.push([name, { changes, since: Date.now() }])
  phoneMemory.set(storedUnder, Object.fromEntries(drafts))
}

/** What differs between the form and the order as it came. */
export function changesOf(form: HandlingForm, loaded: HandlingForm): Partial<HandlingForm> | undefined {
  const changed = Object.entries(form).filter(([key, value]) => JSON.stringify(value) !== JSON.stringify(loaded[key]))
  return changed.length ? Object.fromEntries(changed) : undefined
}

/**
 * Keeps on the phone what the worker has entered and the server has not, until it is saved or given up:
 * a refusal, a dead network or an ended app loses nothing.
 */
export function useOrderDraft(name: string) {
  const form = shallowRef<HandlingForm>()
  let loaded = ''
  let timer = 0

  function keep() {
    clearTimeout(timer)
    timer = 0
    if (form.value) writeDraft(name, changesOf(form.value, JSON.parse(loaded)))
  }
  function keepSoon() {
    clearTimeout(timer)
    timer = window.setTimeout(keep, 300)
  }
  const keepNow = () => void (timer && keep())
  watch(() => form.value, keepSoon, { deep: true })
  document.addEventListener('visibilitychange', keepNow)
  onScopeDispose(() => {
    document.removeEventListener('visibilitychange', keepNow)
    keepNow()
  })

  return {
    /** Lays earlier entries over the loaded form and follows it from now on; tells whether there were any. */
    follow(now: HandlingForm) {
      loaded = JSON.stringify(now)
      const changes = readDrafts()[name]?.changes
      if (changes) Object.assign(now, changes, { groups: withEntries(now.groups, changes.groups) })
      form.value = now
      return !!changes && !!changesOf(now, JSON.parse(loaded))
    },
    drop() {
      clearTimeout(timer)
      timer = 0
      form.value = undefined
      writeDraft(name)
    },
  }
}
