import { configURL } from '@/common/server/environment'
import { openCard } from '@/platform/overlays/dialogs'
import { os } from '@/platform/os'
import { privacyConsent } from '@/platform/privacyConsent'
import { storage } from '@/platform/storage/storage'
import ConsentCard from './ConsentCard.vue'

/** Android keeps the consent itself, elsewhere the app does. */
export const hasPrivacyConsent = () => (os === 'android' ? privacyConsent.get() : storage.get('privacy')) === true

/** Android's own question for the consent; its links open in the phone's browser. */
export async function askPrivacyConsent() {
  const onOpen = (path: string) => void window.open(configURL.kServicewebBaseUrl + path, '_blank', 'noopener')
  const given = (await openCard<boolean>(ConsentCard, { onOpen }, { dismissible: false })) === true
  privacyConsent.set(given)
  return given
}
