/*
 * Keeps the history of host events and answers questions about it. The history has two parts:
 * samples made once when the module loads, whose times hang on eventsSince, and state.newEvents,
 * which raiseAlarm fills from the front. eventsOf walks the new events and then the samples,
 * filters them and turns one page into records. Nothing is sorted there, so both lists must stay
 * newest first. The two history methods share eventsOf and differ in the hosts they hand it.
 */
import type { State } from '../areas'
import { holds, refuse, timeText, type Methods, type PushMessage, type SignedIn } from '../methods'
import { channelsOf, findHost, hostSeenBy, hostsSeenBy, type Host } from './hosts'
import { membershipsOf } from './staff'
import { scatter } from './workAreas'

/**
 * The sign of at tells its meaning: positive is a time in milliseconds, negative is an offset from
 * eventsSince. timeOfEvent resolves both.
 */
interface HostEvent {
  id: string
  at: number
  userId: string
  /** 1 alarm, 2 armed or disarmed, 3 fault, 4 state, 5 test, 6 other */
  way: number
  type: string
  code: string
  memo: string
  zone: number
}

// What a host reports: the text, its code, the words of the duty desk
const reports: [string, string, string][][] = [
  [
    ['门磁报警', 'E130', '大门门磁报警'], ['红外报警', 'E132', '店堂红外探测器报警'], ['紧急报警', 'E120', '收银台紧急按钮报警'],
    ['防拆报警', 'E137', '探测器外壳被打开'], ['玻璃破碎报警', 'E131', '橱窗玻璃破碎探测器报警'], ['烟感报警', 'E111', '仓库烟雾探测器报警'],
  ],
  [['布防', 'R401', '键盘布防'], ['撤防', 'E401', '键盘撤防'], ['布防', 'R407', '手机布防'], ['撤防', 'E407', '手机撤防']],
  [['交流电断电', 'E301', '主机交流电断电，使用备用电池'], ['电池电压低', 'E302', '备用电池电压低于11伏'], ['通讯故障', 'E350', '主机与中心失去联系'], ['防区故障', 'E380', '探测器线路故障']],
  [['交流电恢复', 'R301', '主机交流电恢复'], ['防区恢复', 'R130', '防区恢复正常'], ['通讯恢复', 'R350', '主机与中心恢复联系']],
  [['定时测试', 'E602', '每日自动测试报告'], ['手动测试', 'E601', '现场人员手动测试']],
  [['进入编程', 'E627', '工程人员进入编程'], ['时间校准', 'E625', '主机时间已校准']],
]
/**
 * Running upper bounds, one for each way: the first that exceeds the drawn number wins, so 0.5
 * passes 0.36, stops at 0.66 and gives way 2. A new group in reports needs a bound here too, and
 * the last must stay 1.
 */
const shares = [0.36, 0.66, 0.76, 0.86, 0.96, 1]

const eventCount = 5000
const lasting = 30 * 24 * 3600_000

/** Newest first; `at` counts back from the start. Made once, shared and never changed. */
const samples: HostEvent[] = Array.from({ length: eventCount }, (_, turn) => {
  // The ways start at 1 and the places in reports at 0, hence the 1 added here and taken off again
  // in the next step.
  const way = 1 + shares.findIndex((share) => scatter(turn, 61) < share)
  const offered = reports[way - 1]
  const [type, code, memo] = offered[Math.floor(scatter(turn, 62) * offered.length)]
  // The ids fall from 900000 while those of new events rise from 900001, so the two cannot meet.
  // The exponent 1.3 crowds events towards the present: the first lies about 16 seconds back, the
  // middle one about 12 days, the last almost 30. The cube does the same for hosts: a draw of 0.5
  // gives 2000 * 0.125 = 250 and thus host 20251.
  return {
    id: String(900000 - turn),
    at: -Math.round(lasting * ((turn + 0.5) / eventCount) ** 1.3),
    // A few places have much to tell, most have little.
    userId: String(20001 + Math.floor(2000 * scatter(turn, 63) ** 3)),
    way, type, code, memo,
    zone: 1 + Math.floor(scatter(turn, 64) * 12),
  }
})

export const seed = () => ({
  eventsSince: Date.now(),
  /** What happened while the app runs, newest first. */
  newEvents: [] as HostEvent[],
})

function eventRecord({ state, address }: SignedIn, event: HostEvent, host: Host, time: number) {
  // Just alarms name a camera, the first channel of the host. For other ways, or a host without
  // channels, the camera fields and the picture stay empty.
  const [camera] = event.way === 1 ? channelsOf(state, host.userId) : []
  return {
    almevtid: event.id,
    evttype: event.type,
    evtdatetime: timeText(new Date(time)),
    usrname: host.userName,
    usraddr: host.userAddress,
    evtmemo: event.memo,
    userid: host.userId,
    zoneid: String(event.zone),
    syscode: `${event.code} ${event.type}`,
    atpos: `${event.zone}号防区`,
    pnlactid: camera?.devPlatid ?? '',
    channelnum: camera?.channelNumber ?? '',
    channelname: camera?.channelName ?? '',
    pic_url: camera && event.zone % 3 ? `${address}/internetmgr/api/file/img?url=${encodeURIComponent(`/kms/sample/报警抓拍-${camera.channelName}.svg`)}` : '',
  }
}

interface Asked {
  starttime?: string
  endtime?: string
  eventway?: number | string
  condition?: string
  start?: number | string
  limit?: number | string
}

/**
 * Slashes make a bare day count as local time, where the hyphen form would be read as UTC. Without
 * a text the given open bound applies.
 */
const timeOf = (text: unknown, open: number) => (text ? new Date(String(text).replaceAll('-', '/')).getTime() : open)

/** The samples count from the start, new events tell their own time. */
const timeOfEvent = ({ eventsSince }: State, { at }: HostEvent) => (at > 0 ? at : eventsSince + at)

/** One page of what the given hosts reported. */
function eventsOf(visit: SignedIn, hosts: Host[], { starttime, endtime, eventway, condition, start, limit }: Asked) {
  const { state } = visit
  const from = timeOf(starttime, -Infinity)
  // Its last second counts whole.
  const until = timeOf(endtime, Infinity) + 999
  // 0 stands for every way, and a missing or unreadable eventway ends up there as well.
  const way = Number(eventway) || 0
  // Events of hosts outside this map are dropped, which is how the caller's choice of hosts limits
  // the answer.
  const known = new Map(hosts.map((host) => [host.userId, host]))
  const found: [HostEvent, Host, number][] = []
  for (const event of [...state.newEvents, ...samples]) {
    const time = timeOfEvent(state, event)
    const host = known.get(event.userId)
    if (!host || time < from || time > until || (way && event.way !== way)) continue
    if (!holds(condition, host.userName, host.userAddress, event.memo, event.type)) continue
    found.push([event, host, time])
  }
  const size = Number(limit) || 10
  // The start is a page counted from 0: start 2 with limit 10 skips 20 events. The total counts
  // all matches, while records are built for the page alone.
  const first = Number(start ?? 0) * size
  return { totalcount: found.length, alarm: found.slice(first, first + size).map(([event, host, time]) => eventRecord(visit, event, host, time)) }
}

/** A host raises the alarm: its owner and the staff on duty around it get the notice. */
export function raiseAlarm(state: State, key: unknown, push: (accId: string, message: PushMessage) => unknown, { memo = '大门门磁报警', type = '门磁报警' } = {}) {
  // The key may be any of the three that findHost accepts. An unknown one throws a plain error
  // instead of a refusal.
  const host = findHost(state, key)
  if (!host) throw new Error(`no host ${key}`)
  const at = Date.now()
  // The id counts on the length of newEvents, so it must be taken before the event is added, and
  // events must not be removed from that list.
  const event: HostEvent = { id: String(900001 + state.newEvents.length), at, userId: host.userId, way: 1, type, code: 'E130', memo, zone: 1 }
  state.newEvents.unshift(event)
  // On duty means a membership with accWorkspaceType 1 in the host's own workspace; other
  // memberships do not count.
  const onDuty = state.accounts.filter(({ accId }) => membershipsOf(state, accId).some(({ workspaceId, accWorkspaceType }) => accWorkspaceType === 1 && workspaceId === host.workspaceId))
  const message = { msgType: '2', uuid: `alarm${event.id}`, username: host.userName, alarmdescribe: memo, createTime: timeText(new Date(at)) }
  // The set spares an owner who is also on duty a second notice, and an empty accId is passed
  // over.
  for (const accId of new Set([host.accId, ...onDuty.map((account) => account.accId)])) if (accId) push(accId, message)
}

export const methods: Methods = {
  event_api_getHistoryEvent: {
    answer: (asked, visit) => eventsOf(visit, hostsSeenBy(visit.state, visit.account), asked),
  },

  event_api_getRelateEvent: {
    answer({ userid, ...asked }, visit) {
      // A host the account may not see is refused here, before any event is read.
      const host = hostSeenBy(visit.state, visit.account, userid)
      return eventsOf(visit, [host], asked)
    },
  },

  form_api_findFormIdByEventIdApp: {
    // Orders don't name their event: the host and the minute tell which one is meant.
    answer({ form_a100id }, { state }) {
      const event = [...state.newEvents, ...samples].find(({ id }) => id === String(form_a100id)) ?? refuse(404, '报警记录不存在')
      // The time is cut after the minute, so two alarms of one host within the same minute get the
      // same answer.
      const minute = timeText(new Date(timeOfEvent(state, event))).slice(0, 16)
      return { isSend: state.orders.some(({ kind, record }) => kind.formtype === '1' && record.user_id === event.userId && String(record.deal_alarmtime).startsWith(minute)) ? 1 : 0 }
    },
  },
}
