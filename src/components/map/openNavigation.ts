import { openApp } from '@/platform/calls'
import { openCard } from '@/platform/overlays/dialogs'
import { os } from '@/platform/os'
import NavigationChooser from './NavigationChooser.vue'
import { systemMapLink, type Destination } from './navigationApps'

/** Shows the way to a place in GCJ-02: on Android in a map app of the user's choice, on iOS in the phone's map. */
export async function openNavigation(destination: Destination) {
  if (os === 'ios') await openApp(systemMapLink(destination))
  else await openCard(NavigationChooser, { destination }, { place: 'bottom' })
}
