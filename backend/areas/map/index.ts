/*
 * Answers the map screen's requests: which work areas to show, which workers and hosts lie near a
 * point or match a keyword, what stands behind one marker, and when workers left their areas.
 * Staff accounts from the state and a fixed set of generated patrolmen are brought into one Worker
 * shape, so the handlers treat both alike. A worker's round comes from patrolOf by number and
 * areas, and leaving records, phone tracks and most positions are computed from it and the clock.
 * Nothing here writes to the state.
 */
import type { State } from '../../areas'
import type { Account } from '../accounts'
import { hostsOwnedBy, hostSeenBy, hostsSeenBy, type Host } from '../hosts'
import { membershipsOf } from '../staff'
import { personName } from '../names'
import { phone } from '../sitesSeed'
import { pickBy, scatter, workAreas } from '../workAreas'
import { json } from '../../http'
import { day, holds, minute, pageOf, refuse, timeText, type Methods } from '../../methods'
import type { Pages } from '../../pages'
import { patrolOf, spotAt, type Patrol } from './patrols'
import { metres, type Spot } from './roads'

interface Worker {
  id: string
  name: string
  phone: string
  areas: string[]
  areaNames: string[]
  /** the phone's track; empty when it keeps none */
  terminal: string
  onDuty: boolean
}

/** Patrolmen of other companies: on the map, without a login of their own. */
const others: Worker[] = Array.from({ length: 32 }, (_, turn) => {
  const [home, second] = [pickBy(workAreas(), turn, 71), pickBy(workAreas(), turn, 72)]
  // A second area counts only if the draw is below 0.3 and the two picks differ, so no patrolman
  // lists an area twice.
  const areas = scatter(turn, 73) < 0.3 && home !== second ? [home, second] : [home]
  // Ids run from 3001 to 3032, and turn 0 has terminal 703001. Turns 14 and 29 have no name, turns
  // 7, 15, 23 and 31 no terminal.
  return {
    id: String(3001 + turn),
    name: turn % 15 === 14 ? '' : personName(700 + turn),
    phone: turn % 9 === 8 ? '' : phone(700 + turn),
    areas: areas.map(({ spaceId }) => spaceId),
    areaNames: areas.map(({ spaceName }) => spaceName),
    terminal: turn % 8 === 7 ? '' : `70${3001 + turn}`,
    onDuty: turn % 6 !== 5,
  }
})

function workers(state: State): Worker[] {
  const own = state.accounts.filter(({ accType }) => accType === 2).map((account) => {
    const areas = membershipsOf(state, account.accId)
    return {
      id: account.accId,
      name: account.ainfoRealname,
      phone: account.accPhone,
      areas: areas.map(({ workspaceId }) => workspaceId),
      areaNames: areas.map(({ workspaceName }) => workspaceName),
      terminal: account.accLocusId,
      onDuty: account.accOnjob === 1,
    }
  })
  // The state's accounts come first, so a lookup by id prefers them to a generated patrolman.
  return [...own, ...others]
}

/**
 * The id must be numeric, as it selects the round. A change of areas gives the worker another
 * round, and with it another past.
 */
const roundOf = ({ id, areas }: Worker) => patrolOf(Number(id), areas)

/** Whoever is signed in stands where their phone says, the others are on their round. */
function placeOf(state: State, worker: Worker, now: Date): Spot {
  const signedIn = [...state.logins.values()].some(({ accId }) => accId === worker.id)
  const account = signedIn && state.accounts.find(({ accId }) => accId === worker.id)
  // Without a login, or with one that has no account in the state, the worker falls back to the
  // round.
  return account ? [Number(account.gps_x), Number(account.gps_y)] : spotAt(roundOf(worker), now.getTime())
}

/** 1 armed, 2 disarmed, 3 unknown; 0 is a worker. */
const markerOf = ({ userArm }: Host) => ({ 1: 1, 0: 2 })[userArm] ?? 3
const gps = ([x, y]: Spot) => ({ gps_x: x.toFixed(6), gps_y: y.toFixed(6) })
const seesWorkers = ({ accEmapLevel }: Account) => accEmapLevel !== 0

const kept = 7 * day

/** The times at which a worker left their areas in the last days, newest first. */
function leavings(worker: Worker, now: number) {
  const { lasts, leaves }: Patrol = roundOf(worker)
  const times: number[] = []
  // Rounds are counted from the epoch, which matches the `time % lasts` in spotAt. The walk goes
  // back from the current round and stops at the first that began before the kept span.
  for (let round = Math.floor(now / lasts); round * lasts > now - kept; round--) {
    // Within a round the times ascend, hence the reverse. Whole seconds keep a leaving's time, and
    // so its record id, the same on each request; the filter drops those still ahead in the
    // current round.
    times.push(...leaves.map((at) => Math.round((round * lasts + at) / 1000) * 1000).filter((at) => at < now).reverse())
  }
  return worker.terminal ? times : []
}

/**
 * The id is split again at the hyphen by emap_api_getTransRegionalRecordById, so a worker's id
 * must not contain one.
 */
const recordOf = (worker: Worker, at: number) => ({
  id: `${worker.id}-${at}`,
  createTime: timeText(new Date(at)),
  accId: worker.id,
  accName: worker.name,
  locusId: worker.terminal,
  workspaceName: worker.areaNames.join(','),
})

export const methods: Methods = {
  emap_api_getWorkSpaceByAccId: {
    answer({ accId }, { state }) {
      const patrolled = others.find(({ id }) => id === String(accId))?.areas ?? []
      const areas = [...patrolled, ...[...membershipsOf(state, accId), ...hostsOwnedBy(state, accId)].map(({ workspaceId }) => workspaceId)]
      // Filtering the full list keeps its order and returns an area once, even if membership and
      // owned hosts both name it.
      return state.workAreas.filter(({ spaceId }) => areas.includes(spaceId))
    },
  },

  emap_app_queryNearestUserAndAccountByGps: {
    answer({ type, gps_x, gps_y, limit }, { state, account, now }) {
      const here: Spot = [Number(gps_x), Number(gps_y)]
      // No list, or an empty one, means every marker type.
      const wanted = (Array.isArray(type) ? type : []).map(Number)
      const nearest = <Row extends { spot: Spot }>(rows: Row[], count: number) => rows
        .map((row) => ({ row, away: metres(row.spot, here) }))
        .sort((one, other) => one.away - other.away)
        .slice(0, count)
      // A missing, zero or unreadable limit becomes 100, and 1000 is the ceiling.
      const most = Math.min(Number(limit) || 100, 1000)
      const people = seesWorkers(account) && (!wanted.length || wanted.includes(0))
        ? workers(state).filter(({ onDuty }) => onDuty).map((worker) => ({ id: worker.id, type: 0, spot: placeOf(state, worker, now) }))
        : []
      // Among so many hosts nobody would be seen.
      const first = nearest(people, wanted.length === 1 ? most : Math.ceil(most / 5))
      const hosts = hostsSeenBy(state, account)
        .map((host) => ({ id: host.userId, type: markerOf(host), spot: [Number(host.userGpsx), Number(host.userGpsy)] as Spot }))
        .filter(({ type }) => !wanted.length || wanted.includes(type))
      // Hosts fill the places that workers left. With a limit of 100 and no types named, at most
      // 20 workers come first and 80 or more places go to hosts; the second sort then mixes both
      // by distance.
      return [...first, ...nearest(hosts, most - first.length)]
        .sort((one, other) => one.away - other.away)
        .map(({ row: { id, type, spot } }) => ({ id, type, ...gps(spot) }))
    },
  },

  emap_api_getPatrolmanOrUser: {
    answer({ id, type }, { state, account, now }) {
      // Any type other than 0, also a missing one, is looked up as a host.
      if (Number(type) === 0) {
        const worker = workers(state).find((known) => known.id === String(id)) ?? refuse(404, '巡逻员不存在')
        return { accName: worker.name, accPhone: worker.phone, workspaceModelList: worker.areaNames, accLocusId: worker.terminal, ...gps(placeOf(state, worker, now)) }
      }
      const host = hostSeenBy(state, account, id)
      return { userName: host.userName, userAddress: host.userAddress, userArm: host.userArm, gps_x: host.userGpsx, gps_y: host.userGpsy }
    },
  },

  emap_app_queryUserAndAccountByKeyword: {
    answer({ keyword }, { state, account, now }) {
      const areas = membershipsOf(state, account.accId).map(({ workspaceId }) => workspaceId)
      // Workers match only if they share an area with the person searching.
      const found = workers(state).filter((worker) => holds(keyword, worker.name) && worker.areas.some((area) => areas.includes(area)))
      // An account that sees workers finds hosts in its own areas only; for one that doesn't, the
      // area test is skipped.
      const hosts = hostsSeenBy(state, account)
        .filter((host) => holds(keyword, host.userName) && (!seesWorkers(account) || areas.includes(host.workspaceId)))
      // Each list stops at 50. For accounts `type` is on duty or not here, for hosts it is the
      // marker.
      return {
        account: (seesWorkers(account) ? found : []).slice(0, 50).map((worker) => ({
          id: worker.id, name: worker.name, remark: worker.areaNames.join(','), type: worker.onDuty ? 1 : 0, locus_id: worker.terminal, ...gps(placeOf(state, worker, now)),
        })),
        user: hosts.slice(0, 50).map((host) => ({
          id: host.userId, name: host.userName, remark: host.userAddress, type: markerOf(host), gps_x: host.userGpsx, gps_y: host.userGpsy,
        })),
      }
    },
  },

  emap_api_getTransRegionalRecordByAccId: {
    answer({ accId, page, pageSize }, { state, now }) {
      const worker = workers(state).find(({ id }) => id === String(accId)) ?? refuse(404, '巡逻员不存在')
      // The list is computed anew for each page, so a leaving between two requests moves later
      // entries down by one.
      return { records: pageOf(leavings(worker, now.getTime()), Number(page) + 1, pageSize).map((at) => recordOf(worker, at)) }
    },
  },

  emap_api_getTransRegionalRecordById: {
    answer({ id }, { state, now }) {
      // '3001-1700000000000' gives worker 3001 and that time; a bare '3001' leaves the time
      // undefined, and the first, newest leaving matches.
      const [accId, time] = String(id).split('-')
      const worker = workers(state).find((known) => known.id === accId) ?? refuse(404, '跨区记录不存在')
      // A worker's id alone stands for the latest.
      const at = leavings(worker, now.getTime()).find((leaving) => !time || String(leaving) === time) ?? refuse(404, '跨区记录不存在')
      return recordOf(worker, at)
    },
  },
}

const fix = 15_000

/** The tracks that the workers' phones have left, by terminal and epoch milliseconds. */
export const pages: Pages = {
  '/phone/track': (query, state) => {
    // The first test keeps an empty terminal in the query from matching a worker who has none.
    const worker = workers(state).find(({ terminal }) => terminal && terminal === query.get('terminal'))
    const now = Date.now()
    // A missing `from` reads as 0 and is raised to two kept spans ago; a missing `to` also reads
    // as 0 and gives an empty track.
    const from = Math.max(Number(query.get('from')), now - 2 * kept)
    const to = Math.min(Number(query.get('to')), now)
    const points = []
    for (let time = from; worker && time <= to; time += fix) {
      const [longitude, latitude] = spotAt(roundOf(worker), time)
      points.push({ longitude, latitude, locateTime: timeText(new Date(time)) })
    }
    // At most 25 hours of points are sent, 6000 at one every 15 seconds, counted from the start of
    // the span.
    return json(points.slice(0, (25 * 60 * minute) / fix))
  },
}
