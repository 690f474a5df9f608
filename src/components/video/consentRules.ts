/** The screen from which a camera was opened. */
export type Opener = 'home' | 'list' | 'cameras' | 'alarm' | 'visitor'
export type VideoPermission = 'microphone' | 'storage'

export const consentKeys = { microphone: 'CallPermission1', storage: 'storagePermission5' }

/** On Android most screens take any answer about the microphone for the consent; only the channel list logs. */
export function afterAnswer(permission: VideoPermission, granted: boolean, opener: Opener, os: string) {
  const anyAnswer = os === 'android' && permission === 'microphone' && opener !== 'list'
  return {
    store: opener !== 'visitor' && (granted || anyAnswer),
    log: opener === 'list' && (granted || os === 'android'),
  }
}
