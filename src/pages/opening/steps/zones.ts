/*
 * Numbers new zones and names the first fault in a list.
 */
import type { Zone } from './sectorInfo'

export const highestZone = 47
export const alarmSettings = ['延时', '瞬时', '24小时']

/**
 * Counts on from the last zone, not the highest: an empty list gives 1, 5 gives 6.
 */
export const nextZone = (zones: Zone[]): Zone =>
  ({ alarmSetting: '', devASector: Math.min(highestZone, (Number(zones.at(-1)?.devASector) || 0) + 1) })

/** Why the zones can't be handed back yet. */
export function zoneFault(zones: Zone[]) {
  if (!zones.length) return '请先添加防区'
  if (zones.some(({ alarmSetting }) => !alarmSetting)) return '请完善警情设定'
  if (zones.some(({ devASector }) => !Number(devASector))) return '请完善防区号'
  // Compared as numbers, so '05' and 5 clash.
  if (new Set(zones.map(({ devASector }) => Number(devASector))).size < zones.length) return '防区号不能重复'
}
