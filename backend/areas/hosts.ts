/*
 * Finds alarm hosts with their video devices and channels, and answers the searches, the directory
 * and the device changes built on them. hostsSeenBy decides what an account may see, and both
 * hostSeenBy and searchHosts start from it. The lookups hand out the host objects of the state
 * itself, so changing one changes the state. Devices and channels hang on a host by userId and on
 * each other by devId, and adding and deleting must keep both lists in step.
 */
import { hasRight, isCustomer, type Account } from './accounts'
import type { State } from '../areas'
import { dayText } from './days'
import type { Channel, Host } from './hostsSeed'
import { holds, pageOf, refuse, type Methods } from '../methods'

export { seed } from './hostsSeed'
export type { Channel, Host, VideoDevice } from './hostsSeed'

/** By the host's key, its number on the alarm platform, or its alarm panel's id. */
export const findHost = (state: Pick<State, 'hosts'>, key: unknown) =>
  state.hosts.find(({ userId, userPlatid, devId }) => [userId, userPlatid, devId].includes(String(key)))

/** The hosts that a customer owns. */
export const hostsOwnedBy = (state: State, accId: unknown) => state.hosts.filter((host) => host.accId === String(accId))

/** Customers see their own hosts, staff see all. */
export const hostsSeenBy = (state: State, account: Account) =>
  isCustomer(account) ? hostsOwnedBy(state, account.accId) : state.hosts

/** One of them; any other host is as good as none. */
export const hostSeenBy = (state: State, account: Account, userId: unknown) =>
  hostsSeenBy(state, account).find((host) => host.userId === String(userId)) ?? refuse(404, '主机不存在')

/**
 * Compares as text, so a store number may come as a number. leaveService relies on getting the
 * live objects to set their openState.
 */
export const hostsOfSite = (state: State, storeNo: unknown) => state.hosts.filter((host) => host.storeNo === String(storeNo))
const videoDevicesOf = (state: State, ...userIds: string[]) =>
  state.videoDevices.filter(({ userId }) => userIds.includes(userId))
/**
 * The result follows the order of state.channels, not that of the ids given, and no ids give an
 * empty list.
 */
export const channelsOf = (state: State, ...userIds: string[]) =>
  state.channels.filter(({ userId }) => userIds.includes(userId))

/** A channel with the field names that the scene and channel lists use. */
export const channelRecord = ({ userId, devId, devPlatid, channelNumber, channelName }: Channel) => ({
  user_id: userId,
  dev_id: devId,
  dev_platid: devPlatid,
  channel_number: channelNumber,
  channel_name: channelName,
})

/** The video devices and channels of some hosts. A list without entries is left out. */
export function videoAnswer(state: State, ...userIds: string[]) {
  const list = videoDevicesOf(state, ...userIds)
  return list.length ? { list, channellist: channelsOf(state, ...userIds) } : {}
}

/**
 * The fields come from requests as text or number, hence unknown; searchHosts turns them into text
 * before comparing.
 */
interface HostFilter {
  keyword?: unknown
  /** 0 number, 1 name, 2 both */
  searchtype?: unknown
  armstatus?: unknown
  openstatus?: unknown
  paymentstatus?: unknown
  /** Ids joined by commas. */
  workspaceid?: unknown
}

export function searchHosts(state: State, account: Account, filter: HostFilter): Host[] {
  // A filter that is missing or empty lets every host through. Both sides are compared as text, so
  // 0 and '0' match, and 0 still counts as a filter.
  const fits = (wanted: unknown, value: unknown) => wanted === undefined || wanted === '' || String(wanted) === String(value)
  // Dropping the empty parts matters: an empty text would otherwise leave one blank area that
  // shuts out hosts with a real one.
  const areas = String(filter.workspaceid ?? '').split(',').filter(Boolean)
  const keyword = String(filter.keyword ?? '').trim()
  return hostsSeenBy(state, account).filter((host) => {
    // Type 0 rules out the name search and type 1 the number search; other values leave both on. A
    // name search covers the address too.
    const named = String(filter.searchtype) !== '0' && holds(keyword, host.userName, host.userAddress)
    const numbered = String(filter.searchtype) !== '1' && holds(keyword, host.userPlatid)
    // A keyword equal to the host's key matches whatever the search type is, but the other filters
    // still have to fit.
    return (named || numbered || host.userId === keyword)
      && fits(filter.armstatus, host.userArm)
      && fits(filter.openstatus, host.openState)
      && fits(filter.paymentstatus, host.userPayment)
      && (!areas.length || areas.includes(host.workspaceId))
  })
}

/**
 * The place in the list makes the group id, from 601 for the first to 605 for the last, so a new
 * name belongs at the end.
 */
const groupNames = ['武林', '西湖', '拱墅', '上城', '滨江']

/** The directory: a group for each work area, and within it the hosts of sites apart from the others. */
const groupsBelow = (group: string) => {
  // Three levels in all: '0' gives the five areas, '601' gives '6011' and '6012', and an id of
  // more than three characters has nothing below it.
  if (group === '0') return groupNames.map((name, place) => ({ group_id: String(601 + place), group_name: `${name}用户`, group_fmemo: `${name}工作区的全部主机` }))
  if (group.length > 3) return []
  return [['1', '网点主机'], ['2', '其他主机']].map(([mark, name]) => ({ group_id: group + mark, group_name: name, group_fmemo: '' }))
}
/**
 * A host of group 601 with a store number belongs to '601' and '6011', one without to '601' and
 * '6012'. No group or '0' takes in every host.
 */
const isIn = ({ groupId, storeNo }: Host, group: unknown) => !group || group === '0' || groupId === group || `${groupId}${storeNo ? 1 : 2}` === group

export const methods: Methods = {
  user_api_fuzzySearchUserBysearchType: {
    answer({ start, limit, ...filter }, { state, account }) {
      const found = searchHosts(state, account, filter)
      const exact = found.filter(({ userId }) => userId === String(filter.keyword))
      // A host whose key is the keyword itself moves to the front; the rest keep their order. This
      // happens before paging, so it lands on the first page.
      const rows = [...exact, ...found.filter((host) => !exact.includes(host))]
      // The start counts pages from 0 while pageOf is given them from 1, hence the added 1. The
      // total is that of all matches, and fileUrl goes out as zonepic_url.
      return {
        list: pageOf(rows, Number(start ?? 0) + 1, limit).map(({ fileUrl, ...host }) => ({ ...host, zonepic_url: fileUrl })),
        total: rows.length,
      }
    },
  },

  user_api_fuzzySearchUserBySortByDistance: {
    answer({ start, limit, groupid, startTime, endTime, ...filter }, { state, account }) {
      const days = [startTime, endTime].map(dayText)
      // Days are compared as text. The end is held against the first ten characters of openTime,
      // so its whole day counts. A host without an openTime drops out as soon as either bound is
      // set.
      const found = searchHosts(state, account, filter).filter((host) => isIn(host, groupid)
        && (!days[0] || host.openTime >= days[0]) && (!days[1] || (!!host.openTime && host.openTime.slice(0, 10) <= days[1])))
      return { list: pageOf(found, Number(start ?? 0) + 1, limit), total: found.length, rootchildcount: null }
    },
  },

  configurationmgr_api_findgroupbyid: {
    answer({ group_id, start, limit, user_arm }, { state, account }) {
      const hosts = searchHosts(state, account, { armstatus: user_arm })
      // The counts cover just the hosts that the account sees and that match user_arm, so they
      // change with that filter. An area's count is the sum of its two subgroups.
      const groups = groupsBelow(String(group_id || '0')).map((group) => ({ ...group, usercount: hosts.filter((host) => isIn(host, group.group_id)).length }))
      return { items: pageOf(groups, Number(start ?? 0) + 1, limit), itemsex: [], total: groups.length, rootchildcount: groups.length }
    },
  },

  userapp_api_selectUserByUserId: {
    answer({ userId }, { state, account }) {
      const user = hostSeenBy(state, account, userId)
      // An undefined value disappears in JSON, so a host without an openTime is sent without
      // storefrontInfoOpen.
      return { user, storefrontInfoOpen: user.openTime ? { openTime: user.openTime } : undefined }
    },
  },

  user_api_getUserbyUserid: {
    answer: ({ userid }, { state, account }) => hostSeenBy(state, account, userid),
  },

  user_api_getDeviceByUserId: {
    answer: ({ userid }, { state, account }) => videoAnswer(state, hostSeenBy(state, account, userid).userId),
  },

  user_api_getDeviceByaccid: {
    answer(_, { state, account }) {
      // Goes by ownership, not by what the account may see, so staff do not get the devices of all
      // hosts here.
      return { deviceinfo: videoDevicesOf(state, ...hostsOwnedBy(state, account.accId).map(({ userId }) => userId)) }
    },
  },

  user_api_addDevice: {
    answer({ userid, deviceplatid, devmodelid, validatecode, instdate }, { state, account }) {
      if (!hasRight(account, '2005')) refuse(403, '没有权限')
      // The host may be named by any of its three keys; the entries below store its userId, which
      // the lookups compare with.
      const host = findHost(state, userid) ?? refuse(404, '主机不存在')
      // Trimmed before the comparison below, so blanks around a serial number cannot hide a device
      // that is already bound.
      const devPlatid = String(deviceplatid ?? '').trim()
      if (!devPlatid || !validatecode) refuse(400, '设备序列号或验证码错误')
      if (state.videoDevices.some((device) => device.devPlatid === devPlatid)) refuse(409, '该设备已被绑定')
      // One above the highest id in use and at least 50001: with 50007 as the highest, the next is
      // 50008. The ids must stay numeric, as one NaN would spoil the maximum.
      const devId = String(Math.max(50000, ...state.videoDevices.map((device) => Number(device.devId))) + 1)
      const devmodelName = String(devmodelid ?? '')
      state.videoDevices.push({
        id: devId, devId, devPlatid, devName: '', devtypeName: '网络摄像机', devmodelName,
        userId: host.userId, instdate: String(instdate), online: true,
      })
      // The new device gets one channel, named by its serial number. The shared devId lets
      // deletion find it again.
      state.channels.push({ userId: host.userId, devId, devPlatid, channelNumber: '01', channelName: devPlatid, online: true })
    },
  },

  user_api_deleteDevice: {
    answer({ deviceid }, { state, account }) {
      if (!hasRight(account, '2007')) refuse(403, '没有权限')
      if (!state.videoDevices.some(({ devId }) => devId === String(deviceid))) refuse(404, '设备不存在')
      // Both lists are replaced, not changed in place, so an array taken earlier still holds the
      // device. Leaving out the channels would keep its camera in scenes and alarm records.
      state.videoDevices = state.videoDevices.filter(({ devId }) => devId !== String(deviceid))
      state.channels = state.channels.filter(({ devId }) => devId !== String(deviceid))
    },
  },
}
