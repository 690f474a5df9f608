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
}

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

const eventHistory = '../applicationCenter/eventhistory/eventhistory'
const armingIcon = '../../static/index/icon_wbf.png'
const described = ({ username = '', alarmdescribe = '' }: PushMessage) => username + alarmdescribe

type Filling = (message: PushMessage, now: string) => Partial<Notice>

const fillings: Record<string, Filling> = {
  2: (message, now) => ({
    title: '报警消息', color: '#F79A79', tip: '报警', content: described(message), createtime: message.createTime || now,
    iconUrl: '../../static/index/iv_warnning_message.png', lunchUrl: eventHistory,
  }),
  8: (message, now) => ({
    title: '布防提醒', color: '#FF5A17', tip: '布防', content: described(message), createtime: message.createTime || now,
    formId: message.formId, iconUrl: armingIcon, lunchUrl: eventHistory,
  }),
  9: (message, now) => ({
    title: '未布防提醒', color: '#FF5A17', tip: '提醒', content: described(message), createtime: message.createTime || now,
    formId: message.formId, iconUrl: armingIcon, lunchUrl: eventHistory,
  }),
  12: (message) => ({
    title: '跨区提醒', color: '#aa5A20', tip: '跨区', content: message.content, createtime: message.createTime,
    id: message.id, formId: message.formId, iconUrl: armingIcon, lunchUrl: eventHistory,
  }),
}

const other: Filling = (message, now) => ({
  title: message.subject, color: `#${message.icon_color ?? ''}`, tip: message.icon_name, content: message.content,
  createtime: message.createTime || now, id: message.id,
})

const isOrder = (type: string) => ['3', '4', '5', '6', '7'].includes(type)

/** The notice to keep of a message; order messages only ring. `now` stands in for a missing time. */
export function noticeOf(message: PushMessage, now: string): Notice | undefined {
  const msgtype = String(message.msgType)
  if (isOrder(msgtype)) return undefined
  return { msgtype, uuid: message.uuid, istop: true, count: 1, ...(fillings[msgtype] ?? other)(message, now) }
}

export function soundOf(type: string | number) {
  const kind = String(type)
  return `static/wav-file/iVMSACAlarm${kind === '2' ? 0 : isOrder(kind) ? 1 : 3}.mp3`
}
