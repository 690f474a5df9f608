import { shallowRef } from 'vue'
import { storage } from '@/platform/storage/storage'
import { readAccount } from '@/common/server/session'
import { storedList } from './storedList'

interface Stored {
  uuid?: string
}

/** The oldest go beyond these: the phone's storage is small, and holds the login too. */
const mostKept = 2000

/** The notices of this run; storage may hold older ones that a new login has not looked at. */
export const notices = shallowRef<Stored[]>([])

const storageKey = () => {
  const accId = readAccount()?.accId
  return accId === undefined ? undefined : `jpushDatas${accId}`
}

export function storedNotices<Notice extends Stored>(): Notice[] {
  const key = storageKey()
  return key ? storedList<Notice>(key).read() : []
}

export function loadNotices() {
  notices.value = storedNotices()
}

/** Appends to what storage holds, so that nothing kept earlier is lost; a known message is left out. */
export function storeNotice(notice?: Stored) {
  const key = storageKey()
  if (!key || !notice) return
  const list = storedNotices()
  if (notice.uuid && list.some(({ uuid }) => uuid === notice.uuid)) return
  notices.value = [...list, notice].slice(-mostKept)
  storedList(key).write(notices.value)
}

/** Removes the given ones; what has come in since they were read stays. */
export function clearNotices(listed: Stored[]) {
  const key = storageKey()
  const gone = new Set(listed.map((notice) => JSON.stringify(notice)))
  notices.value = storedNotices().filter((notice) => !gone.has(JSON.stringify(notice)))
  if (!key) return
  if (notices.value.length) storedList(key).write(notices.value)
  else storage.set(key, '')
}

/** A new login starts without the last one's notices; storage keeps them. */
export function clearRunNotices() {
  notices.value = []
}
