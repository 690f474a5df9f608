import { Capacitor } from '@capacitor/core'

export type Os = 'android' | 'ios' | 'other'

const asked = new URLSearchParams(location.search).get('os')

/** A browser plays an Android phone; `?os=ios` or `?os=other` shows the others. */
export const os: Os = Capacitor.isNativePlatform()
  ? (Capacitor.getPlatform() as Os)
  : asked === 'ios' || asked === 'other' ? asked : 'android'

export const isNative = Capacitor.isNativePlatform()
