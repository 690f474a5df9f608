import { daysAway, formatDate, isOverdue } from '@/common/format/dates'

/** What a customer owes for a period that ends at `chargeStartTime`. */
export interface Charge {
  orderNo: string
  customerNo?: string
  storeName?: string
  storeNo?: string
  orderAmount?: string | number
  chargeStartTime?: string
}

/** The day on which a period ends is neither late nor a day away. */
export function dueText({ chargeStartTime }: Charge) {
  const time = chargeStartTime ?? ''
  if (time.split(' ')[0] === formatDate(new Date(), 'yyyy-MM-dd')) return { late: false, text: '本次缴费周期今天结束' }
  const late = isOverdue(time)
  const days = time && Math.max(1, daysAway(time))
  return { late, text: late ? `已逾期${days}天` : `距本次缴费周期结束还有${days || 0}天` }
}

export interface OwingCustomer {
  customerNo?: string
  taxName?: string
  contacts?: string
  contactsTel?: string
}
