import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import { currentPosition } from '@/platform/position'
import { storage } from '@/platform/storage/storage'

/** Tells the server once where the phone is, if it was ever allowed to know. */
export async function reportPosition() {
  if (!storage.get('locationPermission')) return
  const place = await currentPosition().catch(() => undefined)
  if (!place?.longitude) return
  await callServer('updateGpsByAccid_Api', { accid: account().accId, gpsx: place.longitude, gpsy: place.latitude }, { silent: true })
}
