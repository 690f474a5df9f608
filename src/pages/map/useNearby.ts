import { computed, ref, shallowRef } from 'vue'
import { pointOf, type Point } from '@/common/distance'
import { listOf } from '@/common/server/listOf'
import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import { newestOnly } from '@/common/newestOnly'
import { armMoment, knownArm, learnArm } from '@/components/arming/armStates'
import type { MapMarker } from '@/components/map/MarkerLayer'
import { hostTarget } from '@/domain/arming'
import { usePage } from '@/platform/pages/usePage'
import { hostKinds, worker } from './markerKinds'

/** What lies on the map: 0 a worker; 1 armed, 2 disarmed, 3 undetermined hosts. */
export interface Found {
  id: string | number
  type: number | string
  gps_x: number | string
  gps_y: number | string
}

const most = 100
/** By the type that the map gives to hosts, the arm code of their records. */
const armCodes: Record<string, number> = { 1: 1, 2: 0 }
export function learnFound(rows: Found[], moment: number) {
  for (const { id, type } of rows) if (Number(type) !== 0) learnArm(hostTarget(String(id)), armCodes[String(type)], moment)
}
const kindOf = ({ id, type }: Found) => (Number(type) === 0 ? worker : hostKinds[knownArm(hostTarget(String(id)))?.state ?? 'unknown'])

/** Workers drive on while the map is looked at. */
const renewal = 15_000

const isSame = (one?: Found, other?: Found) => !!one && !!other && String(one.id) === String(other.id) && (Number(one.type) === 0) === (Number(other.type) === 0)
export const markerId = ({ id, type }: Found) => `${Number(type) === 0 ? 'worker' : 'host'} ${id}`

/** Who and what is nearest to a place; the newest question counts, whichever answer comes last. */
export function useNearby(types: () => number[]) {
  const page = usePage()
  const found = shallowRef<Found[]>([])
  /** found by name: shown even where it is none of the nearest */
  const sought = shallowRef<Found>()
  const asking = ref(false)
  let around: Point | undefined
  const begin = newestOnly()

  async function ask(place: Point, quiet = false) {
    const isNewest = begin()
    around = place
    asking.value = !quiet
    const moment = armMoment()
    try {
      const params = { accId: account().accId, type: types(), gps_x: place.longitude, gps_y: place.latitude, limit: most }
      const answer = await callServer<Found[]>('queryNearestUserAndAccountByGps_Api', params, quiet ? { quiet } : {})
      const rows = listOf(answer)
      learnFound(rows, moment)
      if (isNewest()) found.value = rows
    } finally {
      if (isNewest()) asking.value = false
    }
  }

  const renew = () => (around && !asking.value && page.isSeen() ? ask(around, true).catch(() => {}) : undefined)
  page.every(renewal, renew)

  const shown = computed(() => {
    const extra = sought.value
    return extra && !found.value.some((other) => isSame(other, extra)) ? [...found.value, extra] : found.value
  })
  const markers = computed<MapMarker[]>(() => shown.value.flatMap((row) => {
    const place = pointOf(row.gps_x, row.gps_y)
    return place ? [{ id: markerId(row), kind: kindOf(row), ...place }] : []
  }))

  return { ask, renew, asking, shown, markers, sought }
}
