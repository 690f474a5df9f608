export interface Limits {
  min?: number
  max?: number
  /** "主机" pins the count to 1 */
  devtype?: string
  /** begins at 1, not 0 */
  stacked?: boolean
  /** may stay empty, which counts as 0 */
  blank?: boolean
}
type Count = number | string

/** What a count becomes after any change; an emptied box and a 0 become the least there may be, any other number below `min` stands. */
export function settle(value: Count, { min, max = 100, devtype, stacked, blank }: Limits = {}): Count {
  if (!Number(value)) return blank ? 0 : (min ?? (stacked ? 1 : 0))
  if (max === 0) return 0
  if (devtype === '主机') return 1
  return Number(value) >= max ? max : value
}

/** One tap on minus or plus; beyond the limits the count stays. Counted in whole numbers, since 0.1 + 0.2 is not 0.3. */
export function stepped(value: Count, step: number, { min = 0, max = 100 }: Limits = {}) {
  const scale = 10 ** (String(Math.abs(step)).split('.')[1]?.length ?? 0)
  const next = (Math.round(Number(value) * scale) + Math.round(step * scale)) / scale
  return next < min || next > max ? value : next
}
