import type { Point } from '@/common/distance'
import { askPermission } from '@/components/permission/askPermission'
import { openCard, toast } from '@/platform/overlays/dialogs'
import { storage } from '@/platform/storage/storage'
import SignInCard from './SignInCard.vue'

export interface SignInRecord {
  address: string
  gpsx: number
  gpsy: number
  /** whole metres from the host */
  distance: number
}

interface SignInQuestion {
  /** the host's position in GCJ-02 */
  host: Point
  /** "2": not signed in yet */
  turnUpState?: string | number
  /** a visitor has no consent to show */
  visitor?: boolean
  /** sends the record; when it fails the card stays for another try */
  send?: (record: SignInRecord) => Promise<unknown>
  /** closes the card, once the sign-in has turned out to have arrived */
  until?: AbortSignal
}

/** Where the worker signs in, or nothing when they don't. */
export async function askSignIn({ host, turnUpState = '2', visitor, send, until }: SignInQuestion) {
  const consents = () => visitor || storage.get('locationPermission1') === true
  if (!consents()) await askPermission('orderPages')
  if (!consents()) {
    toast('位置获取失败，请同意获取定位权限', { ms: 1000 })
    return undefined
  }
  return openCard<SignInRecord>(SignInCard, { host, again: String(turnUpState) !== '2', send }, { until })
}
