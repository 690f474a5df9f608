/*
 * Arms and disarms alarm panels and cameras, and keeps a log for each device. A set command is
 * only queued in arming.underWay; later status readings count it down through goOn(), and setArm()
 * then changes the state and writes the log. Requests name an account, a host or a device, which
 * targetsOf() resolves and limits to the hosts the account may see. The control codes that
 * commands need are kept here too, and can be replaced after a check by text message.
 */
import type { Account } from './accounts'
import type { State } from '../areas'
import { findHost, hostsSeenBy, type Host } from './hosts'
import { holds, pageOf, refuse, timeText, wholeReply, type Methods, type Params, type Visit } from '../methods'
import { digest } from '../signature'
import { checkCode, sendCode } from './signUp'

/** One arming or disarming, as the records list it. */
interface ArmEntry {
  id: string
  devId: string
  userId: string
  ainfoRealName: string
  ainfoPhone: string
  /**
   * 1 for arming, 0 for disarming.
   */
  returnControlType: number
  /**
   * Compared and cut as text, so it has to start with a ten-character date and sort in order of
   * time.
   */
  evtdatetimeStr: string
  devName: string
  devPlatid: string
}

/** What can be armed: an alarm panel, whose state stands in its host's record, or a camera. */
interface Armed {
  userArm: number
  armTime: string
  armPerson: string
}

/**
 * A snapshot of a device together with its host. The arm fields are copied when targetOf() runs,
 * so after setArm() or goOn() the target must be fetched again.
 */
interface Target extends Armed {
  devId: string
  devName: string
  devPlatid: string
  host: Host
}

/**
 * Valid for a device until its code is changed; it is compared in digested form.
 */
const sampleControlCode = '123456'

export const seed = () => ({
  arming: {
    /** How often a state is read after a command until it is the new one; Infinity lets every command run out. */
    reads: 2,
    /** Of an accepted command: 200 or 13028. */
    code: 200,
    underWay: new Map<string, { on: boolean; person: string; reads: number }>(),
    cameras: new Map<string, Armed>(),
    /** Newest first; begun when a device is first asked for. */
    logs: new Map<string, ArmEntry[]>(),
    /** Hashes of the codes that were changed. */
    codes: new Map<string, string>(),
    /** The device that an account sees first, by account. */
    first: new Map<string, string>(),
  },
})

/**
 * Looks for a panel first and then for a camera, whose host is found through its userId. A camera
 * without a host counts as unknown.
 */
function targetOf(state: State, devId: unknown): Target | undefined {
  const panel = state.hosts.find((host) => host.devId === String(devId))
  const camera = panel ? undefined : state.videoDevices.find((device) => device.devId === String(devId))
  const host = panel ?? (camera && findHost(state, camera.userId))
  if (!host) return undefined
  // A camera's state is created at the first look, disarmed and without a time. The next line
  // relies on this entry being there.
  if (camera && !state.arming.cameras.has(camera.devId)) state.arming.cameras.set(camera.devId, { userArm: 0, armTime: '', armPerson: '' })
  const { userArm, armTime, armPerson } = panel ?? state.arming.cameras.get(camera!.devId)!
  const { devId: id, devName, devPlatid } = camera ?? { devId: host.devId, devName: host.userName, devPlatid: host.userPlatid }
  return { devId: id, devName, devPlatid, host, userArm, armTime, armPerson }
}

/**
 * Starts a device's log on first use by deriving a past from its present state, so it has to run
 * before that state is changed. A device that has no armTime starts with an empty log.
 */
function logOf(state: State, target: Target) {
  let log = state.arming.logs.get(target.devId)
  if (!log) {
    log = target.armTime ? pastOf(target) : []
    state.arming.logs.set(target.devId, log)
  }
  return log
}

/**
 * The id is the device id followed by the place in four digits, so place 128 ends in 0128.
 */
const entry = ({ devId, devName, devPlatid, host }: Target, place: number, on: number, time: string, person: string): ArmEntry => ({
  id: `${devId}${String(place).padStart(4, '0')}`, devId, userId: host.userId, devName, devPlatid,
  ainfoRealName: person, ainfoPhone: host.userContactsphone, returnControlType: on, evtdatetimeStr: time,
})

/** Armed in the evening and disarmed in the morning, for the last two weeks. */
function pastOf(target: Target) {
  const last = new Date(target.armTime.replaceAll('-', '/'))
  // Entry 0 is the present state at its real time; going back, arming and disarming alternate.
  return Array.from({ length: 27 }, (_, back) => {
    const on = (target.userArm + back) % 2
    const time = new Date(last)
    if (back) {
      // Counts the days back. If armed now, entry 1 is this morning's disarming (floor(1/2) = 0
      // days) and entry 2 last evening's arming (1 day). If disarmed now, the added 1 puts entry
      // 1, an arming, on the evening before.
      time.setDate(last.getDate() - Math.floor((back + (target.userArm ? 0 : 1)) / 2))
      time.setHours(on ? 22 : 8, (last.getMinutes() + back * 7) % 60)
    }
    // Derived entries are numbered from 100 down to 74, which leaves the higher numbers to
    // setArm().
    return entry(target, 100 - back, on, timeText(time), target.armPerson)
  })
}

/** The one way to change a state: it writes the log as well. */
export function setArm(state: State, devId: string, on: boolean, person: string, now = new Date()) {
  const target = targetOf(state, devId)
  // An unknown device is passed over without an error.
  if (!target) return
  // Must come before the assignment below: a log begun afterwards would already contain the new
  // state as its first entry, and the unshift would list it twice.
  const log = logOf(state, target)
  const armed: Armed = { userArm: on ? 1 : 0, armTime: timeText(now), armPerson: person }
  Object.assign(state.hosts.find((host) => host.devId === devId) ?? state.arming.cameras.get(devId)!, armed)
  // Numbers go on upwards with the length: after the 27 derived entries the next is 101 + 27 =
  // 128, and in an empty log it is 101.
  log.unshift(entry(target, 101 + log.length, armed.userArm, armed.armTime, person))
}

/** The account's first-shown device leads its lists. */
export function inOrderOf<Row extends { devId: string }>(state: State, accId: string, rows: Row[]) {
  const first = state.arming.first.get(accId)
  // Sorts a copy, so the caller's array keeps its order. The sort is stable, so the rows behind
  // the first one stay as they were.
  return first ? [...rows].sort((a, b) => Number(b.devId === first) - Number(a.devId === first)) : rows
}

/** "0" the account's own hosts, "1" a host, "2" a device; never what the account may not see. */
function targetsOf({ idtype, id }: Params, state: State, account: Account): Target[] {
  const seen = hostsSeenBy(state, account)
  // For "0" the id sent must be the caller's own account id, otherwise the list is empty and the
  // request ends in a 404.
  const ids = String(idtype) === '0' ? state.hosts.filter(({ accId }) => accId === account.accId && accId === String(id)).map(({ devId }) => devId)
    : String(idtype) === '1' ? seen.filter(({ userId }) => userId === String(id)).map(({ devId }) => devId)
    : [id]
  // A device id comes straight from the request, so the filter by visible hosts decides whether it
  // may be used. The result is never empty, which lets callers take the first target without a
  // check.
  const found = ids.flatMap((devId) => targetOf(state, devId) ?? []).filter(({ host }) => seen.includes(host))
  return found.length ? found : refuse(404, '设备不存在')
}

/** Each reading brings a command that is under way nearer to its end. */
export function goOn(state: State, devId: string, now: Date) {
  const command = state.arming.underWay.get(devId)
  // With reads at 2, the first reading leaves 1 and returns, and the second reaches 0 and carries
  // the command out. Infinity stays Infinity, so such a command never ends.
  if (!command || --command.reads > 0) return
  state.arming.underWay.delete(devId)
  setArm(state, devId, command.on, command.person, now)
}

/** A list tells the states of many at once. */
function allGoOn(state: State, now: Date) {
  for (const devId of state.arming.underWay.keys()) goOn(state, devId, now)
}

/**
 * Tests only that the device exists. Unlike targetsOf() it takes no account, and its callers do
 * not read one from the visit.
 */
function checkedTarget({ state }: Visit, deviceId: unknown) {
  return targetOf(state, deviceId) ?? refuse(404, '设备不存在')
}

export const methods: Methods = {
  user_api_getArmStatus: {
    answer(params, { state, account, now }) {
      for (const { devId } of targetsOf(params, state, account)) goOn(state, devId, now)
      // Resolved a second time because goOn() may just have changed the states, which the first
      // snapshots would not show.
      const targets = targetsOf(params, state, account)
      const states = new Set(targets.map(({ userArm }) => userArm))
      // Takes the newest entry of each log and then the latest of those; devices with an empty log
      // drop out, and last may be undefined.
      const [last] = targets.flatMap((target) => logOf(state, target)[0] ?? []).sort((a, b) => b.evtdatetimeStr.localeCompare(a.evtdatetimeStr))
      return {
        username: String(params.idtype) === '0' ? `${account.ainfoRealname}的全部主机` : targets[0].devName || '未命名',
        arm: states.size === 1 ? targets[0].userArm : 2,
        deviceOperationLog: last && { operationName: last.ainfoRealName, operationDate: last.evtdatetimeStr, returnControlType: last.returnControlType },
      }
    },
  },

  user_api_setArmStatus: {
    answer(params, { state, account }) {
      const { reads, code, codes, underWay } = state.arming
      const targets = targetsOf(params, state, account)
      // All codes are compared before anything is queued, so one wrong code leaves every device
      // untouched. The client sends the code digested.
      if (targets.some(({ devId }) => params.controlcode !== (codes.get(devId) ?? digest(sampleControlCode)))) refuse(13001, '回控码错误')
      // A new command replaces one still under way for the same device and starts its count
      // afresh.
      for (const { devId } of targets) underWay.set(devId, { on: Number(params.armstatus) === 1, person: account.ainfoRealname, reads })
      return wholeReply({ code, msg: '命令已下发' })
    },
  },

  user_api_setUpdateArmStatus: { answer: () => undefined },

  sceneconfig_api_getallsceneequip: {
    answer({ start, limit, devarm, keyword }, { state, account, now }) {
      allGoOn(state, now)
      // Without devarm the filter is 3, which lets both states through; 0 and 1 select disarmed
      // and armed hosts.
      const wanted = Number(devarm ?? 3)
      const found = inOrderOf(state, account.accId, hostsSeenBy(state, account))
        .filter(({ userArm, userName, userPlatid }) => (wanted === 3 || userArm === wanted) && holds(keyword, userName, userPlatid))
      // Here start counts pages from 0, hence the added 1, whereas
      // user_app_getAllDeviceArmStatusApi hands start to pageOf() unchanged.
      return {
        list: pageOf(found, Number(start ?? 0) + 1, limit).map(({ devId, userName, userArm, armTime, armPerson }) => ({
          dev_id: devId, dev_name: userName, dev_arm: userArm, operation_date: armTime, ainfo_realname: armPerson,
          devsp_first: state.arming.first.get(account.accId) === devId ? '1' : '0',
        })),
      }
    },
  },

  configurationmgr_api_findequipscenegroupbyid: { answer: () => ({ list: [] }) },

  user_api_getDevToMultiControl: {
    answer({ keyword }, { state, account, now }) {
      allGoOn(state, now)
      const found = hostsSeenBy(state, account).filter(({ userName, userPlatid }) => holds(keyword, userName, userPlatid))
      return {
        deviceinfo: found.map(({ devId, userName, userPlatid, userArm, userId }) =>
          ({ dev_id: devId, dev_name: userName, dev_platid: userPlatid, dev_arm: userArm, user_id: userId })),
      }
    },
  },

  user_api_setFirstDisplay: {
    answer({ devId, disjunctor }, { state, account }) {
      const [target] = targetsOf({ idtype: '2', id: devId }, state, account)
      const { first } = state.arming
      // Switching off clears the choice only if this device holds it, so switching off another
      // device does not disturb it.
      if (Number(disjunctor) === 1) first.set(account.accId, target!.devId)
      else if (first.get(account.accId) === target!.devId) first.delete(account.accId)
    },
  },

  mainframe_api_getZoneAdvert: {
    answer: () => ({ zoneadvertlist: ['离店布防，到店撤防', '回控码请勿告诉他人'].map((text) => ({ fileUrl: `/kms/sample/banner-${text}.svg` })) }),
  },

  user_app_getAllDeviceArmStatusApi: {
    answer({ start, limit, devId, userId, startDate, endDate }, { state, account }) {
      // A devId takes precedence; with a userId the log is that of the first target found for the
      // host.
      const [target] = targetsOf(devId ? { idtype: '2', id: devId } : { idtype: '1', id: userId }, state, account)
      const day = (entry: ArmEntry) => entry.evtdatetimeStr.slice(0, 10)
      // Both dates are inclusive and compared as text; one that is missing leaves its side open.
      const found = logOf(state, target!).filter((item) => (!startDate || day(item) >= startDate) && (!endDate || day(item) <= endDate))
      return { list: pageOf(found, start, limit) }
    },
  },

  user_api_selectPhoneByDevId: {
    endpoint: 'either',
    answer: ({ deviceId }, visit) => ({ phone: checkedTarget(visit, deviceId).host.userContactsphone }),
  },

  userapp_api_backControlNumtosms: {
    endpoint: 'either',
    answer({ phone, deviceId }, visit) {
      // The phone has to be the contact of the device's host before a code is sent to it.
      if (checkedTarget(visit, deviceId).host.userContactsphone !== String(phone)) refuse(400, '手机号与设备不符')
      sendCode(visit.state, phone, visit.now)
    },
  },

  userapp_api_updatebackControlNumBysms: {
    endpoint: 'either',
    answer({ deviceId, phoneNum, backControlNum }, visit) {
      const { devId, host } = checkedTarget(visit, deviceId)
      checkCode(visit.state, host.userContactsphone, phoneNum, visit.now)
      // Removes the code that was just accepted, so it cannot be used for a second change.
      visit.state.codes.delete(host.userContactsphone)
      // Stored as sent, so it has to be in the same form as the controlcode that
      // user_api_setArmStatus compares with it.
      visit.state.arming.codes.set(devId, String(backControlNum))
    },
  },

  user_api_setChannelName: {
    answer({ deviceid, channum, channame }, { state, account }) {
      const [target] = targetsOf({ idtype: '2', id: deviceid }, state, account)
      // Channel numbers are compared as numbers, so '01' and 1 name the same channel.
      const channel = state.channels.find(({ devId, channelNumber }) => devId === target!.devId && Number(channelNumber) === Number(channum))
      ;(channel ?? refuse(404, '通道不存在')).channelName = String(channame)
    },
  },

  user_api_modifyDeviceName: {
    answer({ deviceid, devicename }, { state, account }) {
      const [target] = targetsOf({ idtype: '2', id: deviceid }, state, account)
      // Searches the cameras only: the id of a panel passes targetsOf() but ends here in a 404.
      const device = state.videoDevices.find(({ devId }) => devId === target!.devId) ?? refuse(404, '设备不存在')
      device.devName = String(devicename)
    },
  },
}
