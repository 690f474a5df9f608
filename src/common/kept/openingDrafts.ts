import { storage } from '@/platform/storage/storage'
import { readAccount } from '@/common/server/session'

/**
 * What has been typed for the opening of a site: a key for each step and site, and `StorageDic` with the
 * numbers of all these sites. They belong to whoever is logged in.
 */
const steps = [1, 2, 3, 4, 5, 6]
const keyOf = (step: number, storeNo: string) => `StorageDic${step}${storeNo}`
const isDraft = (key: string) => /^(StorageDic|sbList)/.test(key)

const listed = () => String(storage.get('StorageDic')).split(',').filter(Boolean)

export function readOpeningDraft(step: number, storeNo: string) {
  takeBack()
  return storage.get<any>(keyOf(step, storeNo)) || undefined
}

export function writeOpeningDraft(step: number, storeNo: string, draft?: unknown) {
  // A page that closes because the login has ended: whoever logs in next must not find it.
  if (!readAccount()) return true
  takeBack()
  if (!draft) {
    storage.remove(keyOf(step, storeNo))
    return true
  }
  const kept = storage.set(keyOf(step, storeNo), draft)
  if (step === 4) storage.set(`sbList${storeNo}`, (draft as { userSectorInfo?: unknown }).userSectorInfo)
  if (!listed().includes(storeNo)) storage.set('StorageDic', [...listed(), storeNo].join(','))
  return kept
}

/** All steps of a site, or those from `first` on. */
export const dropOpeningDrafts = (storeNo: string, first = 1) => steps.slice(first - 1).forEach((step) => storage.remove(keyOf(step, storeNo)))

/** The settings offer it as a cleared cache. */
export function dropAllOpeningDrafts() {
  takeBack()
  listed().forEach((storeNo) => dropOpeningDrafts(storeNo))
  storage.remove('StorageDic')
}

type Aside = Record<string, { since: number; drafts: Record<string, unknown> }>
const keptFor = 90 * 24 * 3600_000

/** Before a login ends: its drafts wait under the account's name, out of sight of whoever logs in next. */
export function setOpeningDraftsAside() {
  const accId = readAccount()?.accId
  const drafts = Object.fromEntries(storage.keys().filter(isDraft).map((key) => [key, storage.get(key)]))
  if (!accId || !Object.keys(drafts).length) return
  const others = Object.entries(storage.get<Aside>('openingDrafts') || {}).filter(([, { since }]) => since > Date.now() - keptFor)
  storage.set('openingDrafts', { ...Object.fromEntries(others), [accId]: { since: Date.now(), drafts } })
}

function takeBack() {
  const { [readAccount()?.accId ?? '']: mine, ...others } = storage.get<Aside>('openingDrafts') || {}
  if (!mine) return
  for (const [key, draft] of Object.entries(mine.drafts)) storage.set(key, draft)
  storage.set('openingDrafts', others)
}
