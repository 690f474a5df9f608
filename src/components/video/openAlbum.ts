import { openCard } from '@/platform/dialogs'
import { mayUse } from './consent'
import type { Opener } from './consentRules'

export async function openAlbum(opener: Opener) {
  if (!(await mayUse('storage', opener))) return
  const { default: VideoAlbum } = await import('./VideoAlbum.vue')
  void openCard(VideoAlbum, {}, { place: 'bottom' })
}
