import { orderKinds, type OrderKind } from '@/domain/orderKinds'
import type { Variant } from '../variant'

/** What one list of orders does differently from the next. */
export interface OrderListDescription {
  detail: string
  placeholder: string
  /** at a customer's alarm host: the orders lie in work areas, and the worker signs in there */
  onSite: boolean
  /** may be narrowed and sorted by the time at which the customer expects the worker */
  expectedVisits: boolean
  /** the sign-in button only asks for the login */
  signInNeedsLogin?: boolean
  /** reads its rows again when it is shown again, and shows the tab where a handled order has gone */
  followsOrder?: boolean
  /** chosen work areas count until another tab is shown */
  areasEndWithTab?: boolean
}

const usual = { placeholder: '请输入搜索', onSite: true, expectedVisits: false }

const lists: Record<OrderKind['key'], Omit<OrderListDescription, 'detail'>> = {
  bus: { ...usual, placeholder: '请输入客户名称、业务单号、处理人进行搜索', onSite: false },
  deal: usual,
  epc: usual,
  repair: { ...usual, expectedVisits: true },
  xj: usual,
}

const ofVisitors = { followsOrder: true, areasEndWithTab: true }
const visitorLists: Partial<Record<OrderKind['key'], Partial<OrderListDescription>>> = {
  epc: { ...ofVisitors, detail: '/pages/browseMode/order/epcform/epcDetails', signInNeedsLogin: true },
  repair: ofVisitors,
  xj: { ...ofVisitors, detail: '/pages/browseMode/order/xjform/xjDetails' },
}

export const describeList = (kind: OrderKind['key'], variant: Variant = 'staff'): OrderListDescription =>
  ({ detail: orderKinds[kind].detail, ...lists[kind], ...(variant === 'visitor' && visitorLists[kind]) })
