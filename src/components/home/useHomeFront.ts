import { reactive, ref, shallowRef } from 'vue'
import { callServer } from '@/common/server/server'
import defaultBanner from '@/components/pictures/defaultBanner.svg'
import type { Scene } from './scenes'
import { publicFileNames, packagedPicture, webAddress, type Shortcut } from './shortcuts'

export interface BannerEntry {
  fileUrl: string
}

type Section = 'banner' | 'scenes' | 'duty' | 'notices'

/** What everybody sees at the top of a home screen, signed in or not. */
export function useHomeFront() {
  const banners = shallowRef<BannerEntry[]>([{ fileUrl: defaultBanner }])
  /** unknown until stored or told */
  const shortcuts = shallowRef<Shortcut[]>()
  /** the latest question about the scenes got no answer */
  const scenesFailed = ref(false)

  /** Sections whose data are on their way: they keep their room and don't yet say that there is nothing. */
  const waiting = reactive(new Set<Section>())
  const newest = new Map<Section, Promise<unknown>>()
  async function waitFor<T>(section: Section, call: Promise<T>) {
    waiting.add(section)
    newest.set(section, call)
    try {
      return await call
    } finally {
      if (newest.get(section) === call) waiting.delete(section)
    }
  }

  /** What the server shows to people without a login; an account's own comes before it. */
  async function loadPublicScenes() {
    scenesFailed.value = false
    const question = { longitude: 0, latitude: 0, radius: 0 }
    try {
      const scenes = await waitFor('scenes', callServer<Scene[]>('nologinBaner_Api', question, { id: '006', endpoint: 'open' }))
      const banner = scenes?.[5]?.sceneContent?.banner
      if (banner?.length) banners.value = banner.map(({ bannerurl }) => ({ fileUrl: webAddress() + bannerurl }))
      shortcuts.value ??= (scenes?.[0]?.sceneContent?.shortcutsList ?? []).map((shortcut) => {
        const shortcutsIcon = webAddress(shortcut.shortcutsIcon)
        return { ...shortcut, shortcutsIcon, drawn: packagedPicture({ ...shortcut, shortcutsIcon }, publicFileNames) }
      })
    } catch (error) {
      scenesFailed.value = !shortcuts.value
      throw error
    }
  }

  return { banners, shortcuts, scenesFailed, waiting, waitFor, loadPublicScenes }
}
