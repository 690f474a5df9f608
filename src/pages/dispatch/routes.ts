/*
 * Lists the application centre's paths with their titles, buttons and screens, each screen
 * imported when its function is called. The five dispatch paths open one and the same form and
 * differ in title, button and the `kind` prop. The two pages for adding a device and the page for
 * 资料上报 take their screens from the shared components instead of this folder.
 */
import type { Route } from '@/platform/route'

/**
 * `kind` is the one prop that tells the form's uses apart, from 'bus' for 业务派单 to 'deal' for 处警派单,
 * so a further kind needs an entry with its own value.
 */
const dispatch = () => import('./DispatchForm.vue')
/**
 * Shared by the project, check, fix and dealwarnning entries; the order entry has no button.
 */
const deviceButton = { text: '设备' }

/**
 * Spellings such as `addDevce` and `dealwarnning` are part of the paths, so whatever opens these
 * pages must use them unchanged.
 */
export default [
  { path: '/pages/applicationCenter/applicationCenter', title: '应用中心', root: true, tab: true, button: 'menu', subViews: ['operateForAC'], screen: () => import('./ApplicationCentre.vue') },
  { path: '/pages/applicationCenter/editApp', title: '编辑应用', screen: () => import('./TileEditor.vue') },
  { path: '/pages/applicationCenter/devManagement/devManagement', title: '设备管理', screen: () => import('./DeviceManagement.vue') },
  { path: '/pages/applicationCenter/formapplication/formapplication', title: '', bar: 'custom', screen: () => import('./DispatchChooser.vue') },
  { path: '/pages/applicationCenter/formapplication/order', title: '业务派单', screen: dispatch, props: { kind: 'bus' } },
  { path: '/pages/applicationCenter/formapplication/project', title: '工程派单', button: deviceButton, screen: dispatch, props: { kind: 'epc' } },
  { path: '/pages/applicationCenter/formapplication/check', title: '巡检派单', button: deviceButton, screen: dispatch, props: { kind: 'xj' } },
  { path: '/pages/applicationCenter/formapplication/fix', title: '维修派单', button: deviceButton, screen: dispatch, props: { kind: 'repair' } },
  { path: '/pages/applicationCenter/formapplication/dealwarnning', title: '处警派单', button: deviceButton, screen: dispatch, props: { kind: 'deal' } },
  { path: '/pages/applicationCenter/formapplication/equipment', title: '设备', screen: () => import('./HostDevices.vue') },
  { path: '/pages/applicationCenter/formapplication/addDevce', title: '扫一扫添加设备', bar: 'custom', screen: () => import('@/components/devices/AddDevice.vue') },
  { path: '/pages/applicationCenter/formapplication/manualExecutorAddDev', title: '手动录入', screen: () => import('@/components/devices/TypeDevice.vue') },
  { path: '/pages/applicationCenter/formhistory/formhistory', title: '派单历史', bar: 'custom', screen: () => import('./DispatchHistory.vue') },
  { path: '/pages/applicationCenter/repair/repair', title: '报修/报装', screen: () => import('./RepairRequest.vue') },
  { path: '/pages/applicationCenter/repair/selectDevice', title: '选择设备', screen: () => import('./DeviceKinds.vue') },
  { path: '/pages/applicationCenter/writeapp/writeapp', title: '资料上报', screen: () => import('@/components/BlankPage.vue') },
] satisfies Route[]
