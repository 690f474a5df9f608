import { ref } from 'vue'
import { openCard } from '@/platform/overlays/dialogs'
import UpdateDialog from './UpdateDialog.vue'

/** The server's reply about the newest version. */
export interface Release {
  version: string
  /** 1: the app can't be used without it */
  isfore?: number | string
  content?: string
  url?: string
}

const comparable = (version: string) => version.split('.').map((part) => part.padStart(4, '0')).join('')

/** Parts count as groups of four digits; a version that goes on where the other ends is the newer one. */
export const isNewer = (offered: string, own: string) => comparable(offered) > comparable(own)

/** Shows the update dialog; `offering` is true while it is open. */
export function useAppUpdate() {
  const offering = ref(false)

  async function offerUpdate(release: Release) {
    offering.value = true
    // A tapped notice must not lead past an update that the app can't be used without.
    await openCard(UpdateDialog, { release }, { dismissible: false, everywhere: Number(release.isfore) === 1 })
    offering.value = false
  }
  return { offering, offerUpdate }
}
