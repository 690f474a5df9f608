import type { Os } from '@/platform/os'

interface StartState {
  os: Os
  /** Android's own record of the consent, elsewhere the stored `privacy` */
  consent: boolean
  visitor: boolean
  guideSeen: boolean
  hasAccount: boolean
}

/** Consent comes first, then the guide, then the home screen or the login. */
export function firstScreen({ os, consent, visitor, guideSeen, hasAccount }: StartState) {
  if (!consent && (os === 'android' || visitor)) return '/pages/browseMode/index/index'
  if (!consent || !guideSeen) return '/pages/index/guide'
  return hasAccount ? '/pages/index/index' : '/pages/login/login'
}
