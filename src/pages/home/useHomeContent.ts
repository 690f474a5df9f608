/*
 * Holds what the home screen shows and fetches it from the server, for the account in `account`.
 * The shortcut grid has two sources that meet in one stored entry: showStored draws it from
 * storage, and loadScenes fills it when nothing is stored or shown yet. Both then have the repair
 * shortcut's address looked up, which reaches the grid later than the grid itself. The other
 * loaders stand apart from each other and need no order.
 */
import { computed, ref, shallowRef } from 'vue'
import { getImgByRelUrl } from '@/common/environment'
import { callServer, postServer } from '@/common/server'
import { readAccount } from '@/common/session'
import type { HomeNotice } from '@/domain/noticeKinds'
import { sendRingMode } from '@/platform/push'
import { storage } from '@/platform/storage'
import { channelScene, hostScene, shortcutScene, videoSceneBeforeShortcuts, type Scene } from './scenes'
import { completeShortcut, isRepairRequest, packagedPicture, type Shortcut } from './shortcuts'
import defaultBanner from '@/components/defaultBanner.svg'
import { useDuty } from './useDuty'

/**
 * The entry has the shape of a server reply, `{ code, data }`, with the scenes in `data`.
 */
const cacheKey = 'requestGetInfologin'

interface BannerEntry {
  fileUrl: string
}

/** What a home screen shows and the calls that fill it. The screen decides which to make, and when. */
export function useHomeContent() {
  const account = ref(readAccount())
  const accid = computed(() => account.value?.accId ?? '')
  // The type may come as text, hence Number. Without an account it is NaN, and both this and
  // worksInAreas are false.
  const isCustomer = computed(() => Number(account.value?.accType) === 1)
  const worksInAreas = computed(() => [0, 2, 3].includes(Number(account.value?.accType)))

  /** The scene call could not reach the server: the failure view takes the content's place. */
  const failed = ref(false)
  const loadingBanner = ref(false)
  // The packaged picture stands here until a reply brings at least one banner.
  const banners = shallowRef<BannerEntry[]>([{ fileUrl: defaultBanner }])
  const shortcuts = shallowRef<Shortcut[]>([])
  // Empty until a grid has been shown; loadScenes relies on this.
  const shortcutSceneId = ref('')
  const scenesLoaded = ref(false)
  const host = shallowRef<Scene>()
  const channels = shallowRef<Scene>()
  const notices = shallowRef<HomeNotice[]>([])
  const boundaries = shallowRef<{ spaceId: string; spaceName: string; area?: { lat: number; lng: number }[] }[]>([])
  const duty = useDuty()

  async function loadBanner() {
    loadingBanner.value = true
    try {
      const reply = await callServer<{ banner?: BannerEntry[] }>('loginBaner_Api', { accid: accid.value }, { id: '006' })
      if (!reply?.banner) return
      const list = reply.banner.map((entry) => ({ ...entry, fileUrl: entry.fileUrl ? getImgByRelUrl(entry.fileUrl) : defaultBanner }))
      storage.set('banner', list)
      // An empty list is stored but does not replace the banners on show.
      if (list.length) banners.value = list
    } finally {
      loadingBanner.value = false
    }
  }

  /** The repair page's address is known only to the server; a refusal is shown on a page of its own. */
  async function findRepairPage() {
    const { code, data, msg = '' } = await postServer<{ url: string }>('BXFormapp_Api', { accId: accid.value })
    const login = `accid_key=${encodeURIComponent(accid.value)}&accesstoken=${encodeURIComponent(storage.get<string>('accesstoken'))}`
    // Code 200 without a url counts as a refusal too and leads to the message page.
    const clickUrl = Number(code) === 200 && data?.url
      ? `/pages/myInfo/h5Signal?url=${data.url}&${login}`
      : `/pages/index/msgShow?msg=${encodeURIComponent(msg)}`
    // Works on the grid as it stands after the wait, which may have been replaced meanwhile. A new
    // array is needed, because a shallowRef does not notice changes inside the old one.
    shortcuts.value = shortcuts.value.map((shortcut) => (isRepairRequest(shortcut) ? { ...shortcut, clickUrl } : shortcut))
  }

  function showGrid(scene: Scene, list: Shortcut[]) {
    shortcutSceneId.value = scene.sceneId
    shortcuts.value = list
  }

  /** The grid as it was last saved; its standard pictures are drawn by the app. */
  function showStored() {
    const stored = storage.get<{ data?: Scene[] }>(cacheKey)
    // Anything stored without a list of scenes, or without a shortcut scene, leaves the grid as it
    // is.
    const scene = stored && Array.isArray(stored.data) && shortcutScene(stored.data)
    if (!scene) return
    const list = (scene.sceneContent?.shortcutsList ?? []).map((shortcut) => completeShortcut(shortcut))
    showGrid(scene, list.map((shortcut) => ({ ...shortcut, drawn: packagedPicture(shortcut) })))
    // The address is never written to storage, so it is asked for again each time. The grid does
    // not wait for it.
    if (list.some(isRepairRequest)) void findRepairPage()
  }

  /** The grid stays as stored until the shortcut editor removes it; the cards are always fresh. */
  async function loadScenes() {
    const scenes = await callServer<Scene[]>('loginDev_Api', { accid: accid.value }, { id: '006', onUnreachable: () => (failed.value = true) })
    // Set before the reply is examined, so it also turns true when no usable scenes came.
    scenesLoaded.value = true
    if (!Array.isArray(scenes)) return
    if (isCustomer.value) {
      host.value = hostScene(scenes)
      channels.value = channelScene(scenes)
    }
    const scene = shortcutScene(scenes)
    if (!scene) return
    const list = (scene.sceneContent?.shortcutsList ?? []).map((shortcut) => completeShortcut(shortcut, videoSceneBeforeShortcuts(scenes)))
    // The second condition covers an entry that is stored but yielded no grid. Otherwise the
    // stored grid stays, and the new list only decides whether to look up the repair page.
    if (!storage.get(cacheKey) || !shortcutSceneId.value) {
      // Only the shortcut scene is swapped for a copy with completed shortcuts. The other scenes
      // stay in place, so showStored can pick it out of the list in the same way.
      const kept = scenes.map((other) => (other === scene ? { ...scene, sceneContent: { ...scene.sceneContent, shortcutsList: list } } : other))
      storage.set(cacheKey, { code: 200, data: kept })
      showGrid(scene, list)
    }
    if (list.some(isRepairRequest)) void findRepairPage()
  }

  async function loadGeneralSettings() {
    const settings = await callServer<string>('getGeneralSettings_Api', { accid: accid.value }, { id: '006', silent: true })
    // An empty or missing reply stores this default.
    storage.set('appSetStatus', settings || '1,1,0,1,1,5')
  }

  async function loadRingMode() {
    const reply = await callServer<{ soundmethod?: string }>('querySoundMethod_Api', { accid: accid.value }, { toastMs: 1000 })
    // Without a mode in the reply, the empty text is stored and sent on, replacing the earlier
    // mode.
    const mode = reply?.soundmethod ?? ''
    storage.set(`soundmethod${accid.value}`, mode)
    sendRingMode(mode)
  }

  async function loadNotices() {
    const rows = await callServer<HomeNotice[]>('homePageFormNotice_Api', { accid: accid.value }, { id: '006', silent: true })
    // Any reply that is not a list clears the notices.
    notices.value = Array.isArray(rows) ? rows : []
  }

  /** Outlines of the areas in which the worker counts as present. */
  async function loadBoundaries() {
    boundaries.value = (await callServer('getWorkSpaceByAccId_Api', { accId: accid.value }, { silent: true })) ?? []
  }

  return {
    account, isCustomer, worksInAreas, failed, loadingBanner, banners, shortcuts, shortcutSceneId, scenesLoaded, host, channels, notices, boundaries, duty,
    loadBanner, showStored, loadScenes, loadGeneralSettings, loadRingMode, loadNotices, loadBoundaries,
  }
}
