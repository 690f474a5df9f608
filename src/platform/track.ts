import { registerPlugin } from '@capacitor/core'
import { isNative, os } from './os'

interface TrackModule {
  stopUpdatingLocation(): Promise<void>
}

const module = registerPlugin<TrackModule>('TrackModule')

/** iOS keeps tracking the worker until it is told to stop; elsewhere nothing runs. */
export const stopTracking = async () => {
  if (isNative && os === 'ios') await module.stopUpdatingLocation().catch(() => {})
}
