/*
 * Opens the album as a bottom card once storage is allowed, unless the user has left the page
 * while it loaded.
 */
import { openCard } from '@/platform/overlays/dialogs'
import { mayUse } from './consent'
import type { Opener } from './consentRules'
import { once } from './once'

export const openAlbum = (opener: Opener) => once(async (stays) => {
  if (!(await mayUse('storage', opener))) return
  const { default: VideoAlbum } = await import('./VideoAlbum.vue')
  if (stays()) void openCard(VideoAlbum, {}, { place: 'bottom' })
})
