import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import { settingText } from './settingText'

/** In the order of the text, which is not that of the order kinds. */
export const messageKinds = ['处警单', '工程单', '业务单', '巡检单', '维修单', '广告消息', '公告消息', '报警消息', '其他消息']

/** Not received, received with sound and vibration, received in silence. */
export type Reception = '0' | '1' | '2'

export const parseMessageSetting = (text: string): Reception[] => {
  const values = text.split(',').map((value) => value.trim())
  return messageKinds.map((_, place) => (values[place] === '0' || values[place] === '2' ? values[place] : '1'))
}

export const messageSetting = settingText({
  storageKey: () => `messageSetting${account().accId}`,
  ask: async (options) => (await callServer<{ msgparam?: string }>('queryMsgParam_Api', { accid: account().accId }, { silent: true, ...options }))?.msgparam,
  send: (text, options) => callServer('setMsgParam_Api', { accid: account().accId, msgparam: text }, { toastMs: 1000, ...options }),
  busy: '提交中',
  parse: parseMessageSetting,
  format: (receptions: Reception[]) => receptions.join(','),
  unset: messageKinds.map(() => '1').join(','),
})
