/*
 * Asks the server for an account's work areas and turns each outline into a list of map points for
 * drawing.
 */
import { callServer } from '@/common/server/server'
import { pointOf, type Point } from '@/common/distance'
import { listOf } from '@/common/server/listOf'

/** The outlines of an account's work areas; some have none. */
export async function loadAreas(accId: string, { silent = false } = {}): Promise<Point[][]> {
  const areas = await callServer<{ area?: { lat: number | string; lng: number | string }[] }[]>('getWorkSpaceByAccId_Api', { accId }, { silent })
  return listOf(areas).flatMap(({ area }) => {
    // `pointOf` takes the longitude first. A corner for which it gives nothing is dropped, and an
    // area left without corners goes with it.
    const outline = listOf(area).flatMap(({ lat, lng }) => pointOf(lng, lat) ?? [])
    return outline.length ? [outline] : []
  })
}
