import { configURL } from '@/common/environment'
import { openCard } from '@/platform/dialogs'
import { privacyConsent } from '@/platform/privacyConsent'
import ConsentCard from './ConsentCard.vue'

/** Android's own question for the consent; its links open in the phone's browser. */
export async function askPrivacyConsent() {
  const onOpen = (path: string) => void window.open(configURL.kServicewebBaseUrl + path, '_blank', 'noopener')
  const given = (await openCard<boolean>(ConsentCard, { onOpen }, { dismissible: false })) === true
  privacyConsent.set(given)
  return given
}
