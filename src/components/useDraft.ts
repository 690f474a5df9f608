import { ref, shallowRef } from 'vue'
import { draftPlace, type DraftGroup, type DraftPlace } from '@/common/kept/drafts'
import { toast } from '@/platform/overlays/dialogs'
import { dropFiles, keptFilesIn } from '@/platform/storage/files'
import { useAutosave } from './useAutosave'

/** that the phone's storage is full */
let told = false
const tellFull = () => toast('手机存储空间不足，填写内容在应用关闭后会丢失', { ms: 3000 })

/** What differs between a form and its state before anything was entered. */
export function changesOf<Values extends object>(form: Values, before: Values): Partial<Values> | undefined {
  const changed = Object.entries(form).filter(([key, value]) => JSON.stringify(value) !== JSON.stringify(before[key as keyof Values]))
  return changed.length ? (Object.fromEntries(changed) as Partial<Values>) : undefined
}

/**
 * Keeps on the phone what the user has entered and the server has not, until it is sent or given up:
 * a refusal, a dead network or an ended app loses nothing. `name` tells the form from others of its group;
 * the account's own is added. `whole` keeps the untouched values beside the entries, for a form that
 * begins with other ones each time.
 */
export const useDraft = <Values extends object>(group: DraftGroup, name: string, options?: { whole?: boolean }) =>
  useDraftAt(draftPlace<Values>(group, name), options)

/** As `useDraft`, for a form that has its place already. */
export function useDraftAt<Values extends object>(place: DraftPlace<Values>, { whole = false } = {}) {
  const form = shallowRef<Values>()
  /** earlier entries are back and nothing new was entered: only then may a page offer to clear them with one tap */
  const restored = ref(false)
  let before = ''
  let shown = ''
  /** earlier entries that were not laid over the form: they stay until the same is entered anew, or `takeWaiting` */
  const waiting = shallowRef<Partial<Values>>()
  let waitingBefore: Partial<Values> = {}
  /** pictures of this phone that the entries have named so far */
  const pictures = new Set<string>()
  const notePictures = (entries: unknown) => keptFilesIn(entries).forEach((path) => pictures.add(path))

  function keep() {
    if (!form.value) return true
    restored.value &&= JSON.stringify(form.value) === shown
    const untouched: Values = JSON.parse(before)
    const changes = changesOf(form.value, untouched)
    notePictures(changes)
    if (!changes && waiting.value) return true
    const entered = changes && (whole ? form.value : changes)
    const others = Object.entries(waiting.value ?? {}).filter(([key]) => !(key in entered!))
    waiting.value = others.length ? (Object.fromEntries(others) as Partial<Values>) : undefined
    const kept = place.write(entered && {
      changes: { ...waiting.value, ...entered }, before: { ...waitingBefore, ...changesOf(untouched, form.value) }, since: Date.now(),
    })
    if (!kept && !told) tellFull()
    told = !kept
    return kept
  }
  const keepNow = useAutosave(form, keep)

  function drop() {
    form.value = undefined
    waiting.value = undefined
    waitingBefore = {}
    place.write()
  }

  /**
   * Lays earlier entries over the (reactive) form and follows it from now on; tells whether there were
   * any. `lay` may do so in its own way, and answer which of them wait: false for all, or the names of fields.
   */
  function follow(now: Values, lay: (now: Values, changes: Partial<Values>, before: Partial<Values>) => unknown = (form, changes) => Object.assign(form, changes)) {
    keepNow()
    const fromHere = !!form.value && !restored.value
    before = JSON.stringify(now)
    const draft = place.read()
    notePictures(draft?.changes)
    const left = draft && lay(now, draft.changes, draft.before)
    const names = left === false ? Object.keys(draft!.changes) : Array.isArray(left) ? (left as string[]) : []
    const of = (values: Partial<Values>) => Object.fromEntries(Object.entries(values).filter(([key]) => names.includes(key))) as Partial<Values>
    waiting.value = names.length ? of(draft!.changes) : undefined
    waitingBefore = names.length ? of(draft!.before) : {}
    form.value = now
    shown = JSON.stringify(now)
    return (restored.value = !!draft && !fromHere && !!changesOf(now, JSON.parse(before)))
  }

  return {
    /** the form holds entries of an earlier time, not of this visit */
    restored,
    waiting,
    follow,
    /** For a user who wants them in the form after all. */
    takeWaiting(lay: (now: Values, entries: Partial<Values>) => unknown = (now, entries) => Object.assign(now, entries)) {
      if (!form.value || !waiting.value) return
      lay(form.value, waiting.value)
      waiting.value = undefined
      waitingBefore = {}
    },
    /** at once, before the user goes on */
    keep,
    /** Puts in what nobody has entered. */
    fill(values: Partial<Values>) {
      if (!form.value) return
      keepNow()
      const untouched = JSON.stringify(form.value) === shown
      Object.assign(form.value, values)
      before = JSON.stringify({ ...JSON.parse(before), ...values })
      if (untouched) shown = JSON.stringify(form.value)
    },
    /** For a user who asks for it: keeps the entries at once and tells how that went. */
    save() {
      if (keep()) toast('暂存成功')
      else tellFull()
    },
    /** The entries were given up, or handed on: their pictures stay as long as anything stored names them. */
    drop,
    /** Gives up the entries: the form is again as it was before anything was entered. */
    startAnew() {
      const now = form.value
      if (!now) return
      keepNow()
      const untouched = JSON.parse(before)
      drop()
      for (const key of Object.keys(now) as (keyof Values)[]) now[key] = untouched[key]
      follow(now)
    },
    /** The server has the entries, and the phone needs their pictures no more. */
    accepted() {
      notePictures(form.value)
      drop()
      void dropFiles([...pictures])
      pictures.clear()
    },
  }
}
