import { storage } from '@/platform/storage/storage'
import { formatDate } from '@/common/format/dates'

const names = { camera: '相机权限', storage: '存储权限', location: '位置信息权限', microphone: '麦克风权限' }

export type UseKind = keyof typeof names

interface UseRecord {
  count: number
  /** oldest first */
  record: { time: string; operate: string }[]
}
export type UseLog = { [Kind in UseKind as `${Kind}PrimissionRecord`]?: UseRecord }

export const readUseLog = () => storage.get<UseLog>('primissionRecord') || {}

/** Adds a use or a refusal to what the log holds at this moment; other components write to it too. */
export function logUse(kind: UseKind, allowed: boolean) {
  const log = readUseLog()
  const { count = 0, record = [] }: Partial<UseRecord> = log[`${kind}PrimissionRecord`] ?? {}
  const operate = allowed ? `允许使用${names[kind]}1次` : `拒绝使用${names[kind]}`
  log[`${kind}PrimissionRecord`] = { count: count + 1, record: [...record, { time: formatDate(new Date()), operate }] }
  storage.set('primissionRecord', log)
}

/** A stored 0 or false is an answer; the empty text, as a wipe leaves it, is none. */
export const wasAsked = (key: string) => storage.get(key) !== ''

/** Phones have answered with 1, "1" and true. */
export const isGranted = (key: string) => Number(storage.get(key)) === 1
