/*
 * Lists the application centre's pages for the page system, with path, title and bar settings.
 * Each `screen` is a function around a dynamic import, so a component is loaded only once it is
 * called.
 */
import type { Route } from '@/platform/pages/route'

/**
 * Paths are addresses used elsewhere, odd spellings included. `tileTarget` builds
 * `/pages/applicationCenter/<id>/<id>` from a tile's id, so a tile with the id `repair` reaches
 * `repair/repair`; renaming a path here would break that link.
 */
export default [
  { path: '/pages/applicationCenter/applicationCenter', title: '应用中心', root: true, tab: true, button: 'menu', subViews: ['operateForAC'], screen: () => import('./ApplicationCentre.vue') },
  { path: '/pages/applicationCenter/editApp', title: '编辑应用', screen: () => import('./TileEditor.vue') },
  { path: '/pages/applicationCenter/devManagement/devManagement', title: '设备管理', screen: () => import('./DeviceManagement.vue') },
  { path: '/pages/applicationCenter/formapplication/equipment', title: '设备', screen: () => import('./HostDevices.vue') },
  { path: '/pages/applicationCenter/formapplication/addDevce', title: '扫一扫添加设备', bar: 'custom', screen: () => import('@/components/devices/AddDevice.vue') },
  { path: '/pages/applicationCenter/formapplication/manualExecutorAddDev', title: '手动录入', screen: () => import('@/components/devices/TypeDevice.vue') },
  { path: '/pages/applicationCenter/formhistory/formhistory', title: '派单历史', bar: 'custom', screen: () => import('./DispatchHistory.vue') },
  { path: '/pages/applicationCenter/repair/repair', title: '报修/报装', screen: () => import('./RepairRequest.vue') },
  { path: '/pages/applicationCenter/repair/selectDevice', title: '选择设备', screen: () => import('./DeviceKinds.vue') },
  { path: '/pages/applicationCenter/writeapp/writeapp', title: '资料上报', screen: () => import('@/components/BlankPage.vue') },
] satisfies Route[]
