import { orderKinds, type OrderKind } from '@/domain/orderKinds'

/** What one list of orders does differently from the next. */
export interface OrderListDescription {
  detail: string
  placeholder: string
  /** at a customer's alarm host: the orders lie in work areas, and the worker signs in there */
  onSite: boolean
  /** may be narrowed and sorted by the time at which the customer expects the worker */
  expectedVisits: boolean
}

const usual = { placeholder: '请输入搜索', onSite: true, expectedVisits: false }

const lists: Record<OrderKind['key'], Omit<OrderListDescription, 'detail'>> = {
  bus: { ...usual, placeholder: '请输入客户名称、业务单号、处理人进行搜索', onSite: false },
  deal: usual,
  epc: usual,
  repair: { ...usual, expectedVisits: true },
  xj: usual,
}

export const describeList = (kind: OrderKind['key']): OrderListDescription => ({ detail: orderKinds[kind].detail, ...lists[kind] })
