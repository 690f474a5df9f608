import { useLoaded } from '@/components/useLoaded'
import { callServer } from '@/common/server'
import type { PaymentRecord } from './paymentRecord'

export const readPayment = (paymentNo: string, busy?: string) => callServer<PaymentRecord>('queryPaymentInfo', { paymentNo }, { busy, needsData: true })

/** A payment as the server tells it, read at once. */
export function usePayment(paymentNo: string) {
  const loaded = useLoaded(() => readPayment(paymentNo))
  void loaded.load()
  return loaded
}

/** Whether an application has arrived after all, by what the payment says about it. */
export const hasApplied = async (paymentNo: string, what: 'taxApply' | 'payApply') =>
  Number((await readPayment(paymentNo, '查询中'))[what] ?? 0) !== 0 || undefined
