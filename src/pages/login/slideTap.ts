import type { Os } from '@/platform/os'

interface SlideTap {
  os: Os
  visitor: boolean
  /** Android's own record of the consent, elsewhere the stored `privacy` */
  consent: boolean
  /** 0 to 2; "跳过" counts as the last */
  slide: number
}

/** Where a tap on a slide of the guide leads, if anywhere: nobody passes an unanswered consent. */
export function slideTap({ os, visitor, consent, slide }: SlideTap): 'login' | 'visitorHome' | undefined {
  if (visitor && os === 'other') return undefined
  if (!consent) return 'visitorHome'
  return slide === 2 || (visitor && os === 'ios') ? 'login' : undefined
}
