import { storage } from '@/platform/storage'
import { NODE_ENV } from './environment'
import { readOpeningDraft, writeOpeningDraft } from './openingDrafts'
import { readAccount } from './session'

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

interface DraftPlace<Values> {
  read(): Draft<Values> | undefined
  /** without a draft the earlier one goes; false when the phone's storage is full */
  write(draft?: Draft<Values>): boolean
}

const keptFor = 90 * 24 * 3600_000
const most = 50

/** The steps of an opening, named "3/HZ001": each lies under a key of its own. */
function openingPlace<Values>(name: string): DraftPlace<Values> {
  const [step, storeNo] = [Number(name[0]), name.slice(2)]
  return {
    read() {
      const kept = readOpeningDraft(step, storeNo)
      return kept && { changes: Array.isArray(kept) ? { infoOpenPicUrl: kept } : kept, before: {}, since: 0 }
    },
    write(draft) {
      const { infoOpenPicUrl, ...fields } = (draft?.changes ?? {}) as { infoOpenPicUrl?: string[] }
      return writeOpeningDraft(step, storeNo, draft && (infoOpenPicUrl ?? fields))
    },
  }
}

export function draftPlace<Values>(group: DraftGroup, name: string): DraftPlace<Values> {
  if (group === 'openingDrafts') return openingPlace(name)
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
