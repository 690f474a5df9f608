import { callServer } from '@/common/server'
import type { Point } from '@/common/distance'

/** The outlines of an account's work areas; some have none. */
export async function loadAreas(accId: string, { silent = false } = {}): Promise<Point[][]> {
  const areas = await callServer<{ area?: { lat: number | string; lng: number | string }[] }[] | null>('getWorkSpaceByAccId_Api', { accId }, { silent })
  return (areas ?? []).flatMap(({ area }) => (area?.length ? [area.map(({ lat, lng }) => ({ latitude: Number(lat), longitude: Number(lng) }))] : []))
}
