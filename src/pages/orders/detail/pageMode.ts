import type { OrderKind } from '@/domain/orderKinds'
import type { OrderRecord } from '../orderDescription'

/** 1 to accept, 2 to handle, 3 only to read, 4 finished. */
export type PageMode = 1 | 2 | 3 | 4

/** What the viewer may do with the order; an unknown state leaves the mode as it was. */
export function pageMode(before: PageMode, order: OrderRecord, { prefix }: Pick<OrderKind, 'prefix'>, accId: string): PageMode {
  const state = (stem: string) => String(order[prefix + stem] ?? '')
  if (state('formStat') === '2') return 4
  if (state('formStat') === '3') return 3
  if (!state('currentrole').split(',').includes(String(accId))) return 3
  return state('isusing') === '0' ? 1 : state('isusing') === '1' ? 2 : before
}
