/*
 * Answers which cameras an account may watch and plays the part of the video cloud with clips from
 * disk. The two halves meet in `state.videoTokens`: a method issues a token, and the pages for
 * recordings and streams ask for it. On the method side, lists and lookups go through the hosts
 * that belong to the account or that it can see. Recordings are not stored but calculated from the
 * time and the camera's serial, so the same question gets the same answer.
 */
import { readFileSync } from 'node:fs'
import { isCustomer } from './accounts'
import type { State } from '../areas'
import { channelRecord, channelsOf, findHost, hostsOwnedBy, hostsSeenBy, searchHosts, videoAnswer } from './hosts'
import { json, notFound, type Content } from '../http'
import { minute, pageOf, refuse, type Methods } from '../methods'
import type { Pages } from '../pages'

export const seed = () => ({
  videoTokens: new Set<string>(),
  /** Viewing rights of an account on a host, by "account host"; both are given where nothing stands. */
  videoRights: new Map<string, { preview: string; playback: string }>(),
})

/**
 * Keyed by `userId`, for quick tests of whether the account sees a host.
 */
const seenHosts = (...[state, account]: Parameters<typeof hostsSeenBy>) =>
  new Map(hostsSeenBy(state, account).map((host) => [host.userId, host]))

export const methods: Methods = {
  YS7_api_getYS7Token: {
    endpoint: 'either',
    answer(_, { state, now }) {
      // The size of the set goes at the end so that two tokens from the same millisecond differ.
      const ys7token = `at.sample${now.getTime().toString(36)}${state.videoTokens.size}`
      state.videoTokens.add(ys7token)
      return { ys7token }
    },
  },

  configurationmgr_api_findright: {
    answer({ user_id }, { state, account }) {
      const host = findHost(state, user_id)
      if (!host && !isCustomer(account)) refuse(404, '主机不存在')
      if (host && !seenHosts(state, account).has(host.userId)) refuse(403, '没有查看权限')
      // The key is the account id, a space and the host id; whatever writes to `videoRights` has
      // to build it the same way.
      return state.videoRights.get(`${account.accId} ${host?.userId}`) ?? { preview: '1', playback: '1' }
    },
  },

  sceneconfig_api_getUserWithChannelList: {
    answer({ pageNo, pageSize, keyword, workspaceid }, { state, account }) {
      // The hosts that have at least one channel. They are picked out before paging, so that a
      // page is not left short by hosts without cameras.
      const filmed = new Set(state.channels.map(({ userId }) => userId))
      const hosts = searchHosts(state, account, { keyword, workspaceid, searchtype: '1' }).filter(({ userId }) => filmed.has(userId))
      return pageOf(hosts, pageNo, pageSize).map(({ userId, userName, userPlatid }) =>
        ({ userName, userPlatid, channelList: channelsOf(state, userId).map(channelRecord) }))
    },
  },

  user_api_deviceExperience: {
    answer({ userid }, { state, account }) {
      return seenHosts(state, account).has(String(userid)) ? videoAnswer(state, String(userid)) : refuse(404, '主机不存在')
    },
  },

  user_api_getDeviceByStrUserId: {
    answer({ userid }, { state, account }) {
      const seen = seenHosts(state, account)
      // Unlike the request for a single host, ids that the account cannot see are dropped without
      // a refusal, and the rest are answered.
      return videoAnswer(state, ...String(userid).split(',').filter((id) => seen.has(id)))
    },
  },

  user_api_getUserbyaccid: {
    answer: (_, { state, account }) => hostsOwnedBy(state, account.accId)[0] ?? refuse(404, '没有关联的主机'),
  },

  user_api_getUserlistbyaccid: {
    answer(_, { state, account }) {
      const userlist = hostsOwnedBy(state, account.accId)
      return userlist.length ? { userlist } : refuse(404, '没有关联的主机')
    },
  },
}

/**
 * Channel name to the name of its clip and cover. Where a channel has another name, its users
 * below fall back to 'shop'.
 */
const scenes: Record<string, string> = { 收银台: 'counter', 大门口: 'gate', 仓库: 'warehouse', 后门通道: 'passage', 二楼走廊: 'corridor', 店堂全景: 'shop' }
/**
 * Resolved against this module, so the `clips` folder has to stay beside it. The file is read anew
 * on every call.
 */
const clip = (name: string) => readFileSync(new URL(`clips/${name}`, import.meta.url))

function findChannel(state: State, query: URLSearchParams) {
  // The channel number is compared as a number, so '01' and '1' are the same channel.
  return state.channels.find(({ devPlatid, channelNumber }) =>
    devPlatid === query.get('serial') && Number(channelNumber) === Number(query.get('number')))
}

/** A camera films what moves: some minutes of each half hour, by day more than by night, and now and then an alarm. */
function recordingsOf(serial: string, from: number, until: number) {
  const found = []
  const step = 30 * minute
  // Starts at the half hour in which `from` lies, so a recording already running then is found
  // too.
  for (let start = Math.floor(from / step) * step; start < until; start += step) {
    // A number from 0 to 96 that depends on just the half hour and the last three digits of the
    // serial, which therefore have to be digits.
    const chance = (start / step * 7919 + Number(serial.slice(-3)) * 31) % 97
    const hour = new Date(start).getHours()
    // From 7 to 22 o'clock a recording lasts 12 to 29 minutes; at night it lasts 5, and only if
    // `chance` divides by 4. With 46, the day gives 12 + 10 = 22 minutes, marked as an alarm
    // because 46 is a multiple of 23, and the night gives nothing.
    const length = (hour > 6 && hour < 22 ? 12 + chance % 18 : chance % 4 ? 0 : 5) * minute
    if (length) found.push({ from: Math.max(from, start), until: Math.min(start + length, until), alarm: chance % 23 === 0 })
  }
  // Drops what ended before `from`: asked from 10:20, a recording of 10:00 to 10:12 would
  // otherwise start after its end.
  return found.filter((recording) => recording.from < recording.until)
}

/**
 * Wraps a page so that the token is checked first: without a known one the reply is 401, whether
 * or not the camera exists.
 */
const granted = (answer: Pages[string]): Pages[string] => (query, state): Content =>
  state.videoTokens.has(query.get('token') ?? '') ? answer(query, state) : json({ message: 'token' }, 401)

/** The video cloud of the browser build. */
export const pages: Pages = {
  '/phone/video/cameras': (query, state) => {
    const serials = (query.get('serials') ?? '').split(',')
    return json(state.channels.filter(({ devPlatid }) => serials.includes(devPlatid))
      .map(({ devPlatid, channelNumber, channelName, online }) => ({
        serial: devPlatid, number: Number(channelNumber), online, cover: `cover?scene=${scenes[channelName] ?? 'shop'}`,
      })))
  },
  '/phone/video/cover': (query) => {
    // The file name comes from `scenes` and not from the query, so an unknown scene ends in
    // `notFound` before the disk is read.
    const scene = Object.values(scenes).find((name) => name === query.get('scene'))
    return scene ? { type: 'image/webp', body: clip(`${scene}.webp`), headers: { 'Cache-Control': 'max-age=86400' } } : notFound
  },
  '/phone/video/recordings': granted((query, state) => {
    const channel = findChannel(state, query)
    if (!channel) return notFound
    // `until` is cut to the present, since the calculation would just as readily fill the future.
    return json(recordingsOf(channel.devPlatid, Number(query.get('from')), Math.min(Number(query.get('until')), Date.now())))
  }),
  '/phone/video/stream': granted((query, state) => {
    const channel = findChannel(state, query)
    if (!channel) return notFound
    // Applies to the live picture alone; the recordings of a camera that is offline can still be
    // listed.
    if (!channel.online) return json({ message: 'offline' }, 409)
    return { type: 'video/webm', body: clip(`${scenes[channel.channelName] ?? 'shop'}.webm`) }
  }),
}
