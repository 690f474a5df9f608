import type { ArmTarget } from '@/domain/arming'
import { storage } from '@/platform/storage'

/** The last command that was sent: it outlives the page, and the app, so whoever comes back soon sees it through. */
export interface UnderWay extends ArmTarget {
  on: boolean
  until: number
}

const key = 'armUnderWay'

export const keepUnderWay = (target: ArmTarget, on: boolean) =>
  storage.set(key, { ...target, on, until: Date.now() + 20_000 } satisfies UnderWay)
export const forgetUnderWay = () => storage.remove(key)

export function readUnderWay() {
  const sent = storage.get<UnderWay>(key)
  return sent && Date.now() < sent.until ? sent : undefined
}
