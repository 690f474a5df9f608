import { configURL } from '@/common/server/environment'
import { orderKindList } from '@/domain/orderKinds'

/** A cell of the home screen's grid, as the server keeps it. */
export interface Shortcut {
  shortcutsId: string
  shortcutsName: string
  shortcutsIcon: string
  /** "1" for a screen of the app, anything else for a web page */
  shortcutsIsh5: string
  shortcutsUrl?: string
  /** the address that a tap opens, worked out here */
  clickUrl?: string
  /** the app draws the standard picture itself */
  drawn?: string
}

const area = '/pages/applicationCenter'

const screens: Record<string, string> = {
  ...Object.fromEntries(orderKindList.map(({ formtype, list }) => [formtype, list])),
  5: `${area}/user/user`,
  17: `${area}/formapplication/formapplication`,
  18: `${area}/formhistory/formhistory`,
  19: `${area}/eventhistory/eventhistory`,
  21: '/pages/index/defence',
  22: `${area}/devManagement/devManagement`,
  30: `${area}/writeapp/writeapp`,
}

/** The server's standard picture of each built-in shortcut, by file name. */
const standardPictures: Record<string, string> = {
  0: 'ywpd', 1: 'cjgd', 2: 'gcpd', 3: 'wxgd', 4: 'xjpd', 5: 'yh', 17: 'pdyy', 18: 'pdls', 19: 'bjls', 20: 'spyy', 21: 'hk', 22: 'sbgl', 30: 'sbgl',
}

/** People without a login get some of them under other names. */
export const publicFileNames: Record<string, string> = { 19: '报警历史', 20: '视频应用', 21: '回控', 22: '设备管理' }

export const isRepairRequest = ({ shortcutsIsh5, shortcutsName }: Shortcut) => shortcutsIsh5 !== '1' && shortcutsName === '报修'

export const webAddress = (path: unknown = '') => (String(path).startsWith('http') ? String(path) : configURL.kServicewebBaseUrl + String(path))

function addressOf(shortcut: Shortcut, videoScene: string) {
  if (shortcut.shortcutsIsh5 !== '1') {
    return isRepairRequest(shortcut) ? undefined : `/pages/myInfo/h5?url=${encodeURIComponent(shortcut.shortcutsUrl ?? '')}`
  }
  return shortcut.shortcutsId === '20'
    ? `/pages/index/Video_List?searchtype=1&sceneId=${videoScene}&isfromVideo=false`
    : screens[shortcut.shortcutsId]
}

/** Gives the record its picture and its target. */
export function completeShortcut(shortcut: Shortcut, videoScene = ''): Shortcut {
  return { ...shortcut, shortcutsIcon: webAddress(shortcut.shortcutsIcon), clickUrl: addressOf(shortcut, videoScene) }
}

/** Names the packaged picture that takes the place of the server's standard one. */
export function packagedPicture(shortcut: Shortcut, fileNames: Record<string, string> = {}) {
  const code = isRepairRequest(shortcut) ? 'bx' : shortcut.shortcutsIsh5 === '1' ? standardPictures[shortcut.shortcutsId] : undefined
  return code && shortcut.shortcutsIcon.endsWith(`/${fileNames[shortcut.shortcutsId] ?? code}@3x.png`) ? code : undefined
}

const gated = [
  ...orderKindList.map(({ list }) => list),
  screens[17],
  `/pages/myInfo/h5?url=${encodeURIComponent('/defenseCircleapp/homePage')}`,
]

/** Order pages and the joint-defence circle use the phone's position. */
export const usesPosition = ({ clickUrl }: Shortcut) => gated.includes(clickUrl ?? '')
