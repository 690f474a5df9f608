import { ref, watch, type Ref } from 'vue'
import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import type { ChannelRecord } from '@/components/video/cameraRecords'
import type { Opener } from '@/components/video/consentRules'
import { firstCover, openChannel } from '@/components/video/openCameras'
import { refreshVideoToken } from '@/components/video/refreshVideoToken'
import { showWaiting } from '@/platform/overlays/dialogs'
import { usePage } from '@/platform/pages/usePage'
import type { Scene } from './scenes'

/** The first channel of the customer's cameras: its last picture, and the way into its live view. */
export function useFirstCamera(scene: Ref<Scene | undefined>, opener: Opener) {
  const page = usePage()
  const cover = ref('')
  const channel = ref<ChannelRecord>()

  async function find(now?: Scene) {
    const channels = (now?.sceneContent?.list ?? []) as ChannelRecord[]
    if (!channels.length) {
      cover.value = ''
      channel.value = undefined
      return
    }
    await refreshVideoToken()
    const first = await firstCover(channels).catch(() => undefined)
    if (!first || scene.value !== now) return
    if (first.cameraCover && first.cameraCover !== 'null') cover.value = first.cameraCover
    const devices = { accid: account().accId, limit: '100', start: '0', userid: first.user_id }
    const TempDic = await callServer('getDeviceByUserid_Api', devices, { id: '006' })
    if (scene.value === now) channel.value = { ...first, TempDic }
  }

  let search: Promise<void> | undefined
  function startSearch() {
    const mine = find(scene.value).finally(() => {
      if (search === mine) search = undefined
    })
    return (search = mine)
  }
  watch(scene, startSearch)

  /** On a slow network the tap comes before the camera is known, or its search has failed: neither means that it is off. */
  async function play() {
    if (!channel.value) {
      const stopWaiting = showWaiting('加载中')
      await (search ?? startSearch()).finally(stopWaiting)
    }
    if (page.isTop()) await openChannel(channel.value, opener)
  }

  return { cover, play }
}
