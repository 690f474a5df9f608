import { orderKindOf } from './orderKinds'

/** A push message as the server sends it. */
export interface PushMessage {
  msgType: string | number
  uuid?: string
  createTime?: string
  username?: string
  alarmdescribe?: string
  formId?: string
  id?: string
  content?: string
  subject?: string
  icon_color?: string
  icon_name?: string
  name?: string
  workspaceName?: string
  accId?: string
}

/** What is kept of a message for the notification centre. */
export interface Notice {
  msgtype: string
  uuid?: string
  istop: true
  count: 1
  formId?: string
  id?: string
  title?: string
  color?: string
  tip?: string
  content?: string
  createtime?: string
  iconUrl?: string
  lunchUrl?: string
}

/** A row of the home screen's order notices. */
export interface HomeNotice {
  dopeType: string
  userNameAndAddress?: string
  createTime?: string
  formNumber?: number | string
  devid?: string
}

export interface Landing {
  path: string
  query?: Record<string, string | undefined>
}

export type NoticeIcon = 'alarm' | 'deal' | 'epc' | 'bus' | 'xj' | 'repair' | 'other' | 'arming' | 'inspections' | 'region'

interface NoticeKind {
  title?: string
  icon?: NoticeIcon
  sound: 0 | 1 | 3
  /** where a tapped push message leads */
  push?: (message: PushMessage) => Landing | undefined
  /** where a row of the home screen leads */
  row?: (notice: HomeNotice) => Landing | undefined
  /** the notification centre leads on from the kept notice as the push message did */
  reopens?: true
  /** what is kept beside the common fields; order messages are not kept */
  kept?: ((message: PushMessage, now: string) => Partial<Notice>) | false
}

const eventHistory: Landing = { path: '/pages/applicationCenter/eventhistory/eventhistory' }
const inspections: Landing = { path: orderKindOf('messageType', 6)!.list }

/** Arming without a device would mean the whole account: it doesn't open. */
const arming = (device?: string): Landing | undefined =>
  device ? { path: '/pages/index/defence', query: { dev_id: device } } : undefined

function orderNotice(type: number): NoticeKind {
  const { key, name, list, detail } = orderKindOf('messageType', type)!
  return {
    title: name,
    icon: key,
    sound: 1,
    push: ({ formId }) => (formId ? { path: detail, query: { formId } } : undefined),
    row: () => ({ path: list }),
    kept: false,
  }
}

const historyPage = '../applicationCenter/eventhistory/eventhistory'
const armingPicture = '../../static/index/icon_wbf.png'
const described = ({ username = '', alarmdescribe = '' }: PushMessage) => username + alarmdescribe

/** Everything that depends on a message's type stands here, for push, home screen and notification centre. */
const noticeKinds: Record<string, NoticeKind> = {
  2: {
    title: '报警消息', icon: 'alarm', sound: 0, push: () => eventHistory, row: () => eventHistory, reopens: true,
    kept: (message, now) => ({
      title: '报警消息', color: '#F79A79', tip: '报警', content: described(message), createtime: message.createTime || now,
      iconUrl: '../../static/index/iv_warnning_message.png', lunchUrl: historyPage,
    }),
  },
  3: orderNotice(3),
  4: orderNotice(4),
  5: orderNotice(5),
  6: orderNotice(6),
  7: orderNotice(7),
  8: {
    title: '其他消息', icon: 'other', sound: 3,
    kept: (message, now) => ({
      title: '布防提醒', color: '#FF5A17', tip: '布防', content: described(message), createtime: message.createTime || now,
      formId: message.formId, iconUrl: armingPicture, lunchUrl: historyPage,
    }),
  },
  9: {
    title: '未布防提醒', icon: 'arming', sound: 3, push: ({ formId }) => arming(formId), row: ({ devid }) => arming(devid), reopens: true,
    kept: (message, now) => ({
      title: '未布防提醒', color: '#FF5A17', tip: '提醒', content: described(message), createtime: message.createTime || now,
      formId: message.formId, iconUrl: armingPicture, lunchUrl: historyPage,
    }),
  },
  10: { title: '批量巡检单', icon: 'inspections', sound: 3, push: () => inspections, row: () => inspections },
  11: { sound: 3, push: () => ({ path: '/pages/operateCenter/outletsOpened' }) },
  12: {
    icon: 'region', sound: 3,
    push: ({ name, workspaceName, accId }) => ({
      path: '/pages/defenseCircle/RegionalRecordList', query: { name, workplace: workspaceName, accid: accId },
    }),
    kept: (message) => ({
      title: '跨区提醒', color: '#aa5A20', tip: '跨区', content: message.content, createtime: message.createTime,
      id: message.id, formId: message.formId, iconUrl: armingPicture, lunchUrl: historyPage,
    }),
  },
}

const keptOfOther = (message: PushMessage, now: string): Partial<Notice> => ({
  title: message.subject, color: `#${message.icon_color ?? ''}`, tip: message.icon_name, content: message.content,
  createtime: message.createTime || now, id: message.id,
})

/** Types come as text or number. */
const kindOf = (type: string | number | undefined): NoticeKind => noticeKinds[String(Number(type))] ?? { sound: 3 }

/** The notice to keep of a message; order messages only ring. `now` stands in for a missing time. */
export function noticeOf(message: PushMessage, now: string): Notice | undefined {
  const { kept = keptOfOther } = kindOf(message.msgType)
  return kept ? { msgtype: String(message.msgType), uuid: message.uuid, istop: true, count: 1, ...kept(message, now) } : undefined
}

export const soundOf = (type: string | number) => `static/wav-file/alarm${kindOf(type).sound}.mp3`

/** Which orders a message tells of; a batch of inspections has a type of its own. */
export const orderKindOfMessage = ({ msgType }: PushMessage) => orderKindOf('messageType', Number(msgType) === 10 ? 6 : Number(msgType))

export const isAlarm = (type: string | number) => kindOf(type).icon === 'alarm'

export const pushLanding = (message: PushMessage) => kindOf(message.msgType).push?.(message)

export const homeNoticeLanding = (notice: HomeNotice) => kindOf(notice.dopeType).row?.(notice)

export const homeNoticeLook = ({ dopeType }: HomeNotice) => {
  const { title, icon } = kindOf(dopeType)
  return { title, icon }
}

/** The sign of a kept notice; kinds that only the server knows bring a look of their own. */
export const keptNoticeIcon = ({ msgtype }: Notice) => (Number(msgtype) === 8 ? 'arming' : kindOf(msgtype).icon)

export function keptNoticeLanding({ msgtype, formId }: Notice) {
  const kind = kindOf(msgtype)
  return kind.reopens ? kind.push?.({ msgType: msgtype, formId }) : undefined
}
