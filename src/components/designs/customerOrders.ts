import type { CallOptions } from '@/common/server/server'
import type { DocumentItem } from '@/domain/documents'
import { firstRows } from '@/components/documents/documentPages'

/** The account's latest customer orders with this name or number. */
export const customerOrders = (keyword: string, options?: CallOptions) => firstRows<DocumentItem>('designProcessList', { keyword, filter: '0' }, options)

export const customerOrder = async (contractNo: string, options?: CallOptions) =>
  (await customerOrders(contractNo, options)).find(({ processNo }) => processNo === contractNo)

/** The order, if it has gone on from the steps that `waiting` matches: what was sent from there has arrived. */
export const orderPast = async (contractNo: string, waiting: RegExp, options?: CallOptions) => {
  const order = await customerOrder(contractNo, options)
  return order && !waiting.test(order.processStepCode) ? order : undefined
}
