import { ref, shallowRef } from 'vue'
import { toast } from '@/platform/dialogs'
import { dropFiles, keptFilesIn } from '@/platform/files'
import { storage } from '@/platform/storage'
import { useAutosave } from './useAutosave'

interface Draft<Values = object> {
  changes: Partial<Values>
  /** what the changed fields held before */
  before: Partial<Values>
  since: number
}

const keptFor = 90 * 24 * 3600_000
const most = 50
/** that the phone's storage is full */
let told = false

/** What differs between a form and its state before anything was entered. */
export function changesOf<Values extends object>(form: Values, before: Values): Partial<Values> | undefined {
  const changed = Object.entries(form).filter(([key, value]) => JSON.stringify(value) !== JSON.stringify(before[key as keyof Values]))
  return changed.length ? (Object.fromEntries(changed) as Partial<Values>) : undefined
}

/**
 * Keeps on the phone what the user has entered and the server has not, until it is sent or given up:
 * a refusal, a dead network or an ended app loses nothing. `group` is the stored key that holds such
 * drafts; `wipeStorage` has to know it. `whole` keeps the untouched values beside the entries, for a form
 * that begins with other ones each time.
 */
export function useDraft<Values extends object>(group: string, name: string, { whole = false } = {}) {
  const form = shallowRef<Values>()
  /** earlier entries are back and nothing new was entered: only then may a page offer to clear them with one tap */
  const restored = ref(false)
  let before = ''
  let shown = ''
  /** earlier entries that were not laid over the form stay as they are until something new is entered */
  let waiting = false
  /** pictures of this phone that the entries have named so far */
  const pictures = new Set<string>()
  const notePictures = (entries: unknown) => keptFilesIn(entries).forEach((path) => pictures.add(path))

  const readDrafts = () => storage.get<Record<string, Draft<Values>>>(group) || {}

  function write(draft?: Draft<Values>) {
    const known = readDrafts()
    if (!draft && !known[name]) return
    const others = Object.entries(known).filter(([other, { since }]) => other !== name && since > Date.now() - keptFor)
    const kept = storage.set(group, Object.fromEntries(draft ? [...others.slice(1 - most), [name, draft]] : others))
    if (!kept && !told) toast('手机存储空间不足，填写内容在应用关闭后会丢失', { ms: 3000 })
    told = !kept
  }

  function keep() {
    if (!form.value) return
    restored.value &&= JSON.stringify(form.value) === shown
    const untouched: Values = JSON.parse(before)
    const changes = changesOf(form.value, untouched)
    notePictures(changes)
    if (changes) write({ changes: whole ? form.value : changes, before: changesOf(untouched, form.value)!, since: Date.now() })
    else if (!waiting) write()
  }
  const keepNow = useAutosave(form, keep)

  function drop() {
    form.value = undefined
    write()
  }

  return {
    restored,
    /**
     * Lays earlier entries over the (reactive) form and follows it from now on; tells whether there were
     * any. `lay` may do so in its own way, or answer false to let them wait.
     */
    follow(now: Values, lay: (now: Values, changes: Partial<Values>, before: Partial<Values>) => unknown = (form, changes) => Object.assign(form, changes)) {
      keepNow()
      before = JSON.stringify(now)
      const draft = readDrafts()[name]
      notePictures(draft?.changes)
      waiting = !!draft && lay(now, draft.changes, draft.before) === false
      form.value = now
      shown = JSON.stringify(now)
      return (restored.value = !!draft && !waiting && !!changesOf(now, JSON.parse(before)))
    },
    /** The entries were given up, or handed on: their pictures stay as long as anything stored names them. */
    drop,
    /** The server has the entries, and the phone needs their pictures no more. */
    accepted() {
      notePictures(form.value)
      drop()
      void dropFiles([...pictures])
      pictures.clear()
    },
  }
}
