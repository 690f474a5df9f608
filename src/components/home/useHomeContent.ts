import { computed, ref, shallowRef } from 'vue'
import { onChange } from '@/common/changes'
import { getImgByRelUrl } from '@/common/server/environment'
import { callServer, postServer } from '@/common/server/server'
import { readAccount } from '@/common/server/session'
import { generalSettings } from '@/common/settings/generalSettings'
import { ringMode } from '@/common/settings/ringMode'
import { newestOnly } from '@/common/newestOnly'
import { armMoment, learnDevice } from '@/components/arming/armStates'
import defaultBanner from '@/components/pictures/defaultBanner.svg'
import type { HomeNotice } from '@/domain/noticeKinds'
import { useLoaded } from '@/components/useLoaded'
import { openCard } from '@/platform/overlays/dialogs'
import { onReturn } from '@/platform/onReturn'
import { storage } from '@/platform/storage/storage'
import { usePage } from '@/platform/pages/usePage'
import DutyPopup from './DutyPopup.vue'
import { channelScene, hostDevices, hostScene, shortcutScene, videoSceneBeforeShortcuts, type Scene } from './scenes'
import { completeShortcut, isRepairRequest, packagedPicture, type Shortcut } from './shortcuts'
import { useDuty } from './useDuty'
import { useFirstCamera } from './useFirstCamera'
import { useHomeFront, type BannerEntry } from './useHomeFront'

/** The first answer about an account's scenes; the shortcut editor removes it. */
export const storedScenes = 'requestGetInfologin'

/** What a home screen shows of an account and the calls that fill it. The screen decides which to make, and when. */
export function useHomeContent(opener: 'home' | 'visitor' = 'home') {
  const front = useHomeFront()
  const { banners, shortcuts, scenesFailed, waitFor } = front
  const account = ref(readAccount())
  const accid = computed(() => account.value?.accId ?? '')
  const isCustomer = computed(() => Number(account.value?.accType) === 1)
  const worksInAreas = computed(() => [0, 2, 3].includes(Number(account.value?.accType)))

  /** The scene call could not reach the server: the failure view takes the content's place. */
  const failed = ref(false)
  const shortcutSceneId = ref('')
  const host = shallowRef<Scene>()
  const channels = shallowRef<Scene>()
  const orderNotices = useLoaded(async () => {
    const rows = await callServer<HomeNotice[]>('homePageFormNotice_Api', { accid: accid.value }, { id: '006', silent: true })
    return Array.isArray(rows) ? rows : []
  })
  const notices = computed(() => orderNotices.value.value ?? [])
  const duty = useDuty()
  const camera = useFirstCamera(channels, opener)

  async function loadBanner() {
    const reply = await waitFor('banner', callServer<{ banner?: BannerEntry[] }>('loginBaner_Api', { accid: accid.value }, { id: '006' }))
    if (!reply?.banner) return
    const list = reply.banner.map((entry) => ({ ...entry, fileUrl: entry.fileUrl ? getImgByRelUrl(entry.fileUrl) : defaultBanner }))
    storage.set('banner', list)
    if (list.length) banners.value = list
  }

  /** The repair page's address is known only to the server. A refusal has a page of its own, and is asked for anew at the next tap. */
  async function findRepairPage(busy?: string) {
    const { code, data, msg } = await postServer<{ url: string }>('BXFormapp_Api', { accId: accid.value }, { busy })
    if (Number(code) !== 200 || !data?.url) return `/pages/index/msgShow?msg=${encodeURIComponent(msg || '报修页面暂时打不开，请稍后再试')}`
    const login = `accid_key=${encodeURIComponent(accid.value)}&accesstoken=${encodeURIComponent(storage.get<string>('accesstoken'))}`
    const clickUrl = `/pages/myInfo/h5Signal?url=${data.url}&${login}`
    shortcuts.value = shortcuts.value?.map((shortcut) => (isRepairRequest(shortcut) ? { ...shortcut, clickUrl } : shortcut))
    return clickUrl
  }
  const addressOf = async (shortcut: Shortcut) => shortcut.clickUrl ?? (isRepairRequest(shortcut) ? findRepairPage('加载中') : undefined)

  function showGrid(scene: Scene, list: Shortcut[]) {
    shortcutSceneId.value = scene.sceneId
    shortcuts.value = list
  }

  /** The grid as it was last saved; its standard pictures are drawn by the app. */
  function showStored() {
    const stored = storage.get<{ data?: Scene[] }>(storedScenes)
    const scene = stored && Array.isArray(stored.data) && shortcutScene(stored.data)
    if (!scene) return
    const list = (scene.sceneContent?.shortcutsList ?? []).map((shortcut) => completeShortcut(shortcut))
    showGrid(scene, list.map((shortcut) => ({ ...shortcut, drawn: packagedPicture(shortcut) })))
    if (list.some(isRepairRequest)) void findRepairPage()
  }

  const beginScenes = newestOnly()
  /** The grid stays as stored until the shortcut editor removes it; the cards are always fresh. */
  async function loadScenes() {
    const isNewest = beginScenes()
    const moment = armMoment()
    const options = { id: '006', onUnreachable: () => (failed.value ||= isNewest()) } as const
    scenesFailed.value = false
    const scenes = await waitFor('scenes', callServer<Scene[]>('loginDev_Api', { accid: accid.value }, options)).catch((error) => {
      scenesFailed.value ||= isNewest()
      throw error
    })
    if (!Array.isArray(scenes) || !isNewest()) return
    if (isCustomer.value) {
      host.value = hostScene(scenes)
      for (const device of hostDevices(host.value)) learnDevice(device, moment)
      channels.value = channelScene(scenes)
    }
    const scene = shortcutScene(scenes)
    if (!scene) return
    const list = (scene.sceneContent?.shortcutsList ?? []).map((shortcut) => completeShortcut(shortcut, videoSceneBeforeShortcuts(scenes)))
    if (!storage.get(storedScenes) || !shortcuts.value) {
      const kept = scenes.map((other) => (other === scene ? { ...scene, sceneContent: { ...scene.sceneContent, shortcutsList: list } } : other))
      storage.set(storedScenes, { code: 200, data: kept })
      showGrid(scene, list)
    }
    if (list.some(isRepairRequest)) void findRepairPage()
  }

  const loadGeneralSettings = () => generalSettings.load({ id: '006' })
  const loadRingMode = () => ringMode.load()

  const loadNotices = () => waitFor('notices', orderNotices.load())
  const page = usePage()
  /** A page shown again reads them anyway. */
  const renewNotices = () => void (account.value && !isCustomer.value && !failed.value && page.isSeen() && loadNotices())
  // A tapped message leads away at once, to a page that needs the phone more.
  onChange('messages', () => page.after(600, renewNotices))
  onReturn(renewNotices)

  /** Outlines of the work areas, for the tracking of workers; the home screen itself shows nothing of them. */
  const loadBoundaries = () => callServer('getWorkSpaceByAccId_Api', { accId: accid.value }, { silent: true })

  const loadDuty = () => waitFor('duty', duty.load())
  /** A lost answer may have left the switches wrong. */
  function showDuty() {
    void openCard(DutyPopup, { account: account.value, duty })
    return account.value && loadDuty()
  }

  /** Everything anew, after a pull or a failure. */
  async function reload() {
    failed.value = false
    account.value = readAccount()
    if (!account.value) return
    await Promise.allSettled([loadScenes(), loadBanner(), loadGeneralSettings(), worksInAreas.value && loadDuty(), loadNotices()])
  }

  return {
    ...front, account, isCustomer, worksInAreas, failed, shortcutSceneId, addressOf, host, channels, camera, notices, noticesFailed: orderNotices.failed, duty,
    loadBanner, showStored, loadScenes, loadGeneralSettings, loadRingMode, loadDuty, showDuty, loadNotices, loadBoundaries, reload,
  }
}

export type HomeContent = ReturnType<typeof useHomeContent>
