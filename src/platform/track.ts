import { registerPlugin } from '@capacitor/core'
import { getText } from './http'
import { isNative, os } from './os'

/** A place on the way, in GCJ-02, and when the phone was there. */
export interface TrackPoint {
  longitude: number
  latitude: number
  locateTime: string
}

interface TrackQuery {
  terminalID: string
  /** epoch milliseconds */
  startime: number | string
  endtime: number | string
}

interface TrackModule {
  startTrackService(worker: { online: 0 | 1; TerminalID: string }): Promise<void>
  startUpdatingLocation(area: { areWork: string }): Promise<void>
  stopUpdatingLocation(): Promise<void>
  /** Android, the points as JSON */
  queryHistoryTrack(query: TrackQuery): Promise<{ points?: string | null }>
  /** iOS */
  onQueryTrackHistoryAndDistanceDone(query: TrackQuery): Promise<{ points?: TrackPoint[] | null }>
}

const module = registerPlugin<TrackModule>('TrackModule')

/** iOS keeps tracking the worker until it is told to stop; elsewhere nothing runs. */
export const stopTracking = async () => {
  if (isNative && os === 'ios') await module.stopUpdatingLocation().catch(() => {})
}

/** Tells an iPhone whether its worker is on duty, and so to be followed. */
export async function followOnDuty(onDuty: boolean, terminal: string) {
  if (!isNative || os !== 'ios') return
  try {
    await module.startTrackService({ online: onDuty ? 1 : 0, TerminalID: terminal })
    if (onDuty) await module.startUpdatingLocation({ areWork: '' })
  } catch (error) {
    console.warn('tracking did not start', error)
  }
}

async function askModule(query: TrackQuery): Promise<unknown> {
  if (!isNative) {
    const { terminalID: terminal, startime: from, endtime: to } = query
    return getText(`${import.meta.env.VITE_TRACK_ADDRESS}?${new URLSearchParams({ terminal, from: String(from), to: String(to) })}`, 10_000)
  }
  return (os === 'ios' ? await module.onQueryTrackHistoryAndDistanceDone(query) : await module.queryHistoryTrack(query)).points
}

/** The way of a terminal within a time, oldest place first; empty when it left none. */
export async function trackOf(query: TrackQuery): Promise<TrackPoint[]> {
  const answer = await askModule(query)
  const points: unknown = typeof answer === 'string' && answer ? JSON.parse(answer) : answer
  if (!Array.isArray(points)) return []
  return points
    .map((point) => ({ ...point, longitude: Number(point.longitude), latitude: Number(point.latitude) }))
    .filter(({ longitude, latitude }) => longitude && latitude)
}
