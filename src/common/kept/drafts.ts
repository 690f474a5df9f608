import { storage } from '@/platform/storage/storage'
import { NODE_ENV } from '@/common/server/environment'
import { dropOpeningDrafts, readOpeningDraft, writeOpeningDraft } from './openingDrafts'
import { readAccount } from '@/common/server/session'

/**
 * What users have typed and not sent yet, by the stored key that holds it. Each account finds its own again
 * after any login; only a withdrawn consent takes them away.
 */
export const draftGroups = ['orderDrafts', 'dispatchDrafts', 'serviceDrafts', 'maintenanceDrafts', 'openingDrafts', 'stepDrafts', 'editorDrafts', 'accessoryDrafts', 'designDrafts', 'contractDrafts', 'paymentDrafts', 'openSendings'] as const
export type DraftGroup = (typeof draftGroups)[number]

export interface Draft<Values = object> {
  changes: Partial<Values>
  /** what the changed fields held before */
  before: Partial<Values>
  since: number
  /** the server has it, and needs it again only when an earlier sending takes its place before then */
  until?: number
}

export interface DraftPlace<Values> {
  read(): Draft<Values> | undefined
  /** without a draft the earlier one goes; false when the phone's storage is full */
  write(draft?: Draft<Values>): boolean
}

const keptFor = 90 * 24 * 3600_000
const most = 50
const isOver = ({ until = Infinity }: Draft) => until < Date.now()

const draftName = (name: string) => [NODE_ENV, readAccount()?.accId, name].join('/')

export function draftPlace<Values>(group: DraftGroup, name: string): DraftPlace<Values> {
  const own = draftName(name)
  const readAll = () => storage.get<Record<string, Draft<Values>>>(group) || {}
  return {
    read() {
      const draft = readAll()[own]
      return draft && !isOver(draft) ? draft : undefined
    },
    write(draft) {
      const known = readAll()
      if (!draft && !known[own]) return true
      const others = Object.entries(known).filter(([other, draft]) => other !== own && draft.since > Date.now() - keptFor && !isOver(draft))
      return storage.set(group, Object.fromEntries(draft ? [...others.slice(1 - most), [own, draft]] : others))
    },
  }
}

/** What was entered for one document that is filled in over several pages. */
export interface DocumentDraft {
  name: string
  /** a step's entries are kept with what stands untouched beside them */
  whole?: boolean
  /** Where the entries of a step are. Those of later steps belong to the site that they were made for, and go when another is chosen. */
  step<Values>(number: number, storeNo: string): DraftPlace<Values>
  /** gives up the entries of this step and of all that follow, with those of the editors that they have opened */
  drop(first?: number): void
}

/** What an editor that a step opens calls its own draft by, so that it goes with the step's. */
export const editorsOf = (document: Pick<DocumentDraft, 'name'>, step: number) => `${document.name}/${step}`

function dropEditors(document: string, first: number) {
  const own = draftName(`${document}/`)
  const left = Object.entries(storage.get<Record<string, object>>('editorDrafts') || {})
    .filter(([name]) => !(name.startsWith(own) && Number.parseInt(name.slice(own.length)) >= first))
  storage.set('editorDrafts', Object.fromEntries(left))
}

interface StepEntries {
  storeNo?: string
  steps: Record<number, Draft<any>>
}

export function documentDraft(name: string): DocumentDraft {
  const place = draftPlace<StepEntries>('stepDrafts', name)
  const read = (): StepEntries => ({ steps: {}, ...place.read()?.changes })
  const write = ({ storeNo, steps }: StepEntries) =>
    place.write(Object.keys(steps).length ? { changes: { storeNo, steps }, before: {}, since: Date.now() } : undefined)
  const upTo = (steps: StepEntries['steps'], last: number) => Object.fromEntries(Object.entries(steps).filter(([number]) => Number(number) <= last))

  return {
    name,
    step(number, storeNo) {
      function own(): StepEntries {
        const known = read()
        return number === 1 || String(known.storeNo) === String(storeNo) ? known : { storeNo, steps: upTo(known.steps, 1) }
      }
      return {
        read: () => own().steps[number],
        write(draft) {
          const { [number]: _, ...others } = own().steps
          return write({ storeNo: own().storeNo, steps: draft ? { ...others, [number]: draft } : others })
        },
      }
    },
    drop(first = 1) {
      const { storeNo, steps } = read()
      write({ storeNo, steps: upTo(steps, first - 1) })
      dropEditors(name, first)
    },
  }
}

/** An opening belongs to its site; each of its steps lies under a key of its own, and what it has replaced beside it. */
export function openingDraft(storeNo: string): DocumentDraft {
  const replaced = documentDraft(`opening/${storeNo}`)
  return {
    ...replaced,
    whole: true,
    step: (number) => ({
      read() {
        const kept = readOpeningDraft(number, storeNo)
        const { before = {} } = replaced.step<any>(number, storeNo).read() ?? {}
        return kept && { changes: Array.isArray(kept) ? { infoOpenPicUrl: kept } : kept, before, since: 0 }
      },
      write(draft) {
        const { infoOpenPicUrl, ...fields } = (draft?.changes ?? {}) as { infoOpenPicUrl?: string[] }
        replaced.step<any>(number, storeNo).write(draft && { ...draft, changes: {} })
        return writeOpeningDraft(number, storeNo, draft && (infoOpenPicUrl ?? fields))
      },
    }),
    drop(first) {
      replaced.drop(first)
      dropOpeningDrafts(storeNo, first)
    },
  }
}
