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
}

export interface DraftPlace<Values> {
  read(): Draft<Values> | undefined
  /** without a draft the earlier one goes; false when the phone's storage is full */
  write(draft?: Draft<Values>): boolean
}

const keptFor = 90 * 24 * 3600_000
const most = 50

export function draftPlace<Values>(group: DraftGroup, name: string): DraftPlace<Values> {
  const own = [NODE_ENV, readAccount()?.accId, name].join('/')
  const readAll = () => storage.get<Record<string, Draft<Values>>>(group) || {}
  return {
    read: () => readAll()[own],
    write(draft) {
      const known = readAll()
      if (!draft && !known[own]) return true
      const others = Object.entries(known).filter(([other, { since }]) => other !== own && since > Date.now() - keptFor)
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
  /** gives up the entries of this step and of all that follow */
  drop(first?: number): void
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

  function drop(first = 1) {
    const { storeNo, steps } = read()
    write({ storeNo, steps: Object.fromEntries(Object.entries(steps).filter(([number]) => Number(number) < first)) })
  }
  return {
    name,
    step(number, storeNo) {
      if (number > 1 && read().storeNo !== storeNo) drop(2)
      return {
        read: () => read().steps[number],
        write(draft) {
          const known = read()
          if (draft) known.steps[number] = draft
          else delete known.steps[number]
          return write(number > 1 ? { ...known, storeNo } : known)
        },
      }
    },
    drop,
  }
}

/** An opening belongs to its site; each of its steps lies under a key of its own. */
export const openingDraft = (storeNo: string): DocumentDraft => ({
  name: `opening/${storeNo}`,
  whole: true,
  step: (number) => ({
    read() {
      const kept = readOpeningDraft(number, storeNo)
      return kept && { changes: Array.isArray(kept) ? { infoOpenPicUrl: kept } : kept, before: {}, since: 0 }
    },
    write(draft) {
      const { infoOpenPicUrl, ...fields } = (draft?.changes ?? {}) as { infoOpenPicUrl?: string[] }
      return writeOpeningDraft(number, storeNo, draft && (infoOpenPicUrl ?? fields))
    },
  }),
  drop: (first) => dropOpeningDrafts(storeNo, first),
})
