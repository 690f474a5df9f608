/*
 * Lists the operations screens by path; a screen's component is imported only when its `screen`
 * function is called.
 */
import type { Route } from '@/platform/pages/route'

export default [
  { path: '/pages/operateCenter/operateCenter', title: '运营中心', root: true, tab: true, bar: 'custom', darkStatusText: true, screen: () => import('./OperationsCentre.vue') },
  { path: '/pages/defenseCircle/operateTopView', title: '', screen: () => import('./QuickMenu.vue') },
] satisfies Route[]
