import type { OrderKind } from '@/domain/orderKinds'
import type { OrderRecord } from '../orderDescription'

interface CombinedMode {
  /** the step that the order has reached, from 1; 0 where nobody is to act on a step */
  current: number
  /** the step that can be filled in */
  editable: number
  state: 'open' | 'others' | 'over' | 'unknown'
}

/** Which step of an order waits for this account. Steps count only as numbers, and only a whole id is named. */
export function combinedMode(order: OrderRecord, { prefix }: Pick<OrderKind, 'prefix'>, accId: string, steps: number): CombinedMode {
  const step = order[`${prefix}currentstep`]
  const current = Number.isInteger(step) && step >= 1 && step <= steps ? step : 0
  // Finished, or voided.
  if ([2, 3].includes(order[`${prefix}formStat`])) return { current: 0, editable: 0, state: 'over' }
  if (!String(order[`${prefix}currentrole`] ?? '').split(',').includes(String(accId))) return { current, editable: 0, state: 'others' }
  return { current, editable: current, state: current ? 'open' : 'unknown' }
}
