/*
 * Types the rows for owed orders and owing customers, and words how far an order's due time lies
 * ahead or behind.
 */
import { daysAway, isOverdue } from '@/common/dates'

/** What a customer owes for a period that ends at `chargeStartTime`. */
export interface OwedOrder {
  orderNo: string
  customerNo?: string
  storeName?: string | null
  storeNo?: string | null
  orderAmount?: string | number | null
  chargeStartTime?: string | null
}

export function dueText({ chargeStartTime }: OwedOrder) {
  // A missing or null time becomes an empty string, so both date helpers get a string.
  const time = chargeStartTime ?? ''
  return isOverdue(time) ? `已逾期${daysAway(time)}天` : `距本次缴费周期结束还有${daysAway(time)}天`
}

export interface OwingCustomer {
  customerNo?: string
  taxName?: string | null
  contacts?: string | null
  contactsTel?: string | null
}
