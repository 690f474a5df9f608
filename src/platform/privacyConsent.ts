import { phoneMemory } from '@/platform/storage/storage'

/** The consent that Android keeps for the app: true, false once refused, '' while never asked. */
export const privacyConsent = {
  get: () => phoneMemory.get<boolean>('privacyConsent'),
  set: (given: boolean) => phoneMemory.set('privacyConsent', given),
}
