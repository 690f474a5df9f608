/*
 * Ties the list, the form and the detail page of maintenance to their screens, imported on demand;
 * the spelling 'infoMaintenanceDetial' belongs to the path.
 */
import type { Route } from '@/platform/pages/route'

export default [
  { path: '/pages/operateCenter/infoMaintenance', title: '信息维护', button: { text: '新建' }, screen: () => import('./MaintenanceList.vue') },
  { path: '/pages/operateCenter/buildInfoMaintenance', title: '信息维护申请', screen: () => import('./MaintenanceForm.vue') },
  { path: '/pages/operateCenter/infoMaintenanceDetial', title: '信息维护申请', button: 'menu', screen: () => import('./MaintenanceDetail.vue') },
] satisfies Route[]
