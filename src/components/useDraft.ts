import { ref, shallowRef } from 'vue'
import { changesOf } from '@/common/changesOf'
import { draftPlace, type DraftGroup, type DraftPlace } from '@/common/kept/drafts'
import { chooseLine } from '@/platform/overlays/ask'
import { toast } from '@/platform/overlays/dialogs'
import { dropFiles, keptFilesIn } from '@/platform/storage/files'
import { useAutosave } from './useAutosave'

/** that the phone's storage is full */
let told = false
const tellFull = () => toast('手机存储空间不足，填写内容在应用关闭后会丢失', { ms: 3000 })

interface DraftOptions<Values> {
  /** keeps the untouched values beside the entries, for a form that begins with other ones each time */
  whole?: boolean
  /** puts entries that waited into the form, if not field by field */
  take?(now: Values, entries: Partial<Values>, before: Partial<Values>): unknown
}

/**
 * Keeps on the phone what the user has entered and the server has not, until it is sent or given up:
 * a refusal, a dead network or an ended app loses nothing. `name` tells the form from others of its group;
 * the account's own is added.
 */
export const useDraft = <Values extends object>(group: DraftGroup, name: string, options?: DraftOptions<Values>) =>
  useDraftAt(draftPlace<Values>(group, name), options)

/** As `useDraft`, for a form that has its place already. */
export function useDraftAt<Values extends object>(place: DraftPlace<Values>, { whole = false, take = (now, entries) => Object.assign(now, entries) }: DraftOptions<Values> = {}) {
  const form = shallowRef<Values>()
  /** earlier entries are back and nothing new was entered: only then may a page offer to clear them with one tap */
  const restored = ref(false)
  let before = ''
  let shown = ''
  /** earlier entries that were not laid over the form: they stay in sight until it is sent, or `takeWaiting` */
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
    const kept = place.write(changes && {
      changes: { ...(whole && form.value), ...waiting.value, ...changes }, before: { ...waitingBefore, ...changesOf(untouched, form.value) }, since: Date.now(),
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

  function endWaiting() {
    waiting.value = undefined
    waitingBefore = {}
  }
  function takeWaiting() {
    if (!form.value || !waiting.value) return
    take(form.value, waiting.value, waitingBefore)
    endWaiting()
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
    takeWaiting,
    /** at once, before the user goes on */
    keep,
    /**
     * Right before the form is sent: `load` shows what the server says now and ends with `follow`, so the entries lie
     * over it. False when others have changed the same, and the user has yet to look at it.
     */
    async renew(load: () => Promise<unknown>) {
      keep()
      const [now, seen, wasRestored] = [form.value, waiting.value ?? {}, restored.value]
      // What `load` puts into the form is no entry.
      form.value = undefined
      await load().finally(() => (form.value ??= now))
      restored.value = wasRestored
      if (!waiting.value) return true
      if (changesOf(waiting.value, seen)) {
        toast('内容已被他人修改，请核对后再提交', { ms: 3000 })
        return false
      }
      const choice = await chooseLine(['用我填写的', '用他人修改后的'], '部分内容已被他人修改')
      if (choice === 0) takeWaiting()
      else if (choice === 1) endWaiting()
      if (choice >= 0) keep()
      return choice >= 0
    },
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
    /** As `accepted`, while an earlier sending may still turn up and take their place. */
    acceptedInDoubt() {
      keepNow()
      const draft = place.read()
      if (draft) place.write({ ...draft, until: Date.now() + 120_000 })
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
