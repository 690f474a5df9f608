/*
 * Maps the paths of the order pages to their screens. A few screens serve all five kinds of order,
 * and the `kind` in the props tells a screen which one it shows. The paths under browseMode reuse
 * the list and detail screens with the variant `visitor`, and have no routes for handling or
 * dispatching.
 */
import type { Route } from '@/platform/pages/route'

/**
 * The import runs only when the function is called, so listing a route here does not load its
 * screen. Routes that share a function also share the one loaded module.
 */
const list = () => import('./list/OrderList.vue')
/**
 * Every route to this screen sets `bar: 'custom'`; some of them leave the title empty, which no
 * route without that bar does.
 */
const detail = () => import('./detail/OrderDetail.vue')
const combined = () => import('./combined/CombinedOrder.vue')
const dispatch = () => import('./dispatch/DispatchForm.vue')
/**
 * One object shared by the handling and dispatch routes of every kind but `bus`, so a change to it
 * shows on all of them.
 */
const deviceButton = { text: '设备' }

/**
 * The kind cannot be derived from the path: under formapplication, `project` opens `epc`, `check`
 * opens `xj` and `fix` opens `repair`. A new route therefore has to name its kind itself. The
 * transfer route passes no props at all. `satisfies` checks each entry against `Route` while
 * keeping the narrower types of the literals.
 */
export default [
  { path: '/pages/applicationCenter/busform/busform', title: '业务工单', screen: list, props: { kind: 'bus' } },
  { path: '/pages/applicationCenter/busform/busDetails', title: '', bar: 'custom', screen: detail, props: { kind: 'bus' } },
  { path: '/pages/applicationCenter/busform/busFormHandle', title: '业务', screen: combined, props: { kind: 'bus' } },
  { path: '/pages/applicationCenter/busform/transferForm', title: '转单', screen: () => import('./combined/OrderTransfer.vue') },
  { path: '/pages/applicationCenter/dealform/dealform', title: '处警工单', screen: list, props: { kind: 'deal' } },
  { path: '/pages/applicationCenter/dealform/dealDetails', title: '详情', bar: 'custom', screen: detail, props: { kind: 'deal' } },
  { path: '/pages/applicationCenter/dealform/dealformHandle', title: '处警', button: deviceButton, screen: combined, props: { kind: 'deal' } },
  { path: '/pages/applicationCenter/epcform/epcform', title: '工程工单', screen: list, props: { kind: 'epc' } },
  { path: '/pages/applicationCenter/epcform/epcDetails', title: '', bar: 'custom', screen: detail, props: { kind: 'epc' } },
  { path: '/pages/applicationCenter/epcform/epcFormHandle', title: '工程', button: deviceButton, screen: combined, props: { kind: 'epc' } },
  { path: '/pages/applicationCenter/repairform/repairform', title: '维修工单', screen: list, props: { kind: 'repair' } },
  { path: '/pages/applicationCenter/repairform/repairDetails', title: '详情', bar: 'custom', screen: detail, props: { kind: 'repair' } },
  { path: '/pages/applicationCenter/repairform/repairFormHandle', title: '维修', button: deviceButton, screen: combined, props: { kind: 'repair' } },
  { path: '/pages/applicationCenter/xjform/xjform', title: '巡检工单', screen: list, props: { kind: 'xj' } },
  { path: '/pages/applicationCenter/xjform/xjDetails', title: '', bar: 'custom', screen: detail, props: { kind: 'xj' } },
  { path: '/pages/applicationCenter/xjform/xjFormHandle', title: '巡检', button: deviceButton, screen: combined, props: { kind: 'xj' } },
  { path: '/pages/applicationCenter/formapplication/formapplication', title: '', bar: 'custom', screen: () => import('./dispatch/DispatchChooser.vue') },
  { path: '/pages/applicationCenter/formapplication/order', title: '业务派单', screen: dispatch, props: { kind: 'bus' } },
  { path: '/pages/applicationCenter/formapplication/project', title: '工程派单', button: deviceButton, screen: dispatch, props: { kind: 'epc' } },
  { path: '/pages/applicationCenter/formapplication/check', title: '巡检派单', button: deviceButton, screen: dispatch, props: { kind: 'xj' } },
  { path: '/pages/applicationCenter/formapplication/fix', title: '维修派单', button: deviceButton, screen: dispatch, props: { kind: 'repair' } },
  { path: '/pages/applicationCenter/formapplication/dealwarnning', title: '处警派单', button: deviceButton, screen: dispatch, props: { kind: 'deal' } },
  { path: '/pages/browseMode/order/epcform/epcform', title: '工程工单', screen: list, props: { kind: 'epc', variant: 'visitor' } },
  { path: '/pages/browseMode/order/epcform/epcDetails', title: '', bar: 'custom', screen: detail, props: { kind: 'epc', variant: 'visitor' } },
  { path: '/pages/browseMode/order/repairform/repairform', title: '维修工单', screen: list, props: { kind: 'repair', variant: 'visitor' } },
  { path: '/pages/browseMode/order/xjform/xjform', title: '巡检工单', screen: list, props: { kind: 'xj', variant: 'visitor' } },
  { path: '/pages/browseMode/order/xjform/xjDetails', title: '', bar: 'custom', screen: detail, props: { kind: 'xj', variant: 'visitor' } },
] satisfies Route[]
