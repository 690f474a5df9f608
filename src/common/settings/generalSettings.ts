import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import { settingText } from './settingText'

export interface GeneralSettings {
  /** the service provider may look at the account's cameras */
  videoOpen: boolean
  wifiReminder: boolean
  /** place in `dataLimits` */
  dataLimit: number
  startsWithPhone: boolean
  keepsDeviceFacts: boolean
  /** played before and after an alarm */
  playbackSeconds: number
}

export const dataLimits = ['不开启', '5M', '10M', '15M', '20M', '30M', '50M']
export const playbackSpans = [5, 10, 15]

/** "0" opens the video, while "1" switches everything else on. */
export function parseGeneralSettings(text: string): GeneralSettings {
  const [video, wifi, limit, start, facts, seconds] = text.split(',').map((value) => value.trim())
  return {
    videoOpen: video === '0',
    wifiReminder: wifi === '1',
    dataLimit: dataLimits[Number(limit)] ? Number(limit) : 0,
    startsWithPhone: start === '1',
    keepsDeviceFacts: facts === '1',
    playbackSeconds: Number(seconds) || 5,
  }
}

const flag = (on: boolean) => (on ? '1' : '0')

export const formatGeneralSettings = (settings: GeneralSettings) => [
  flag(!settings.videoOpen), flag(settings.wifiReminder), settings.dataLimit,
  flag(settings.startsWithPhone), flag(settings.keepsDeviceFacts), settings.playbackSeconds,
].join(',')

export const generalSettings = settingText({
  storageKey: () => 'appSetStatus',
  ask: (options) => callServer<string>('getGeneralSettings_Api', { accid: account().accId }, { silent: true, ...options }),
  send: (text, options) => callServer('setGeneralSettings_Api', { accid: account().accId, generalSettings: text }, { silent: true, ...options }),
  busy: '设置中',
  parse: parseGeneralSettings,
  format: formatGeneralSettings,
  unset: '1,1,0,1,1,5',
})
