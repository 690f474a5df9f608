/** The screen from which a camera was opened. */
export type Opener = 'home' | 'list' | 'cameras' | 'alarm' | 'visitor'
export type VideoPermission = 'microphone' | 'storage'

export const consentKeys = { microphone: 'CallPermission1', storage: 'storagePermission5' }

/** Only what was granted is remembered as the consent; only the channel list logs. */
export const afterAnswer = (granted: boolean, opener: Opener, os: string) => ({
  store: opener !== 'visitor' && granted,
  log: opener === 'list' && (granted || os === 'android'),
})
