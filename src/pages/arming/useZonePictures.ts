/*
 * Gives the caller a reactive picture list that holds the bundled banner at first and is replaced
 * as a whole once the unawaited request answers.
 */
import { shallowRef } from 'vue'
import { getImgByRelUrl } from '@/common/server/environment'
import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import defaultBanner from '@/components/pictures/defaultBanner.svg'

/** The pictures that the operator shows over the arming screens. */
export function useZonePictures() {
  const pictures = shallowRef([{ fileUrl: defaultBanner }])
  async function load() {
    const found = await callServer<{ zoneadvertlist?: { fileUrl?: string }[] } | undefined>('getZoneAdvert_Api', { accid: account().accId }, { id: '006' })
    const list = found?.zoneadvertlist ?? []
    // An empty or absent list keeps the banner on show, and an entry without `fileUrl` shows the
    // banner in its place.
    if (list.length) pictures.value = list.map(({ fileUrl }) => ({ fileUrl: fileUrl ? getImgByRelUrl(fileUrl) : defaultBanner }))
  }
  void load()
  return pictures
}
