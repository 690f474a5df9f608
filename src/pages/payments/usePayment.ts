import { useLoaded } from '@/components/useLoaded'
import { callServer, type CallOptions } from '@/common/server/server'
import type { PaymentRecord } from './paymentRecord'

export const readPayment = (paymentNo: string, options?: CallOptions) =>
  callServer<PaymentRecord>('queryPaymentInfo', { paymentNo }, { ...options, needsData: true })

/** A payment as the server tells it, read at once. */
export function usePayment(paymentNo: string) {
  const loaded = useLoaded(() => readPayment(paymentNo))
  void loaded.load()
  return loaded
}
