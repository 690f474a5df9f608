/*
 * Joins the route lists of the page areas into one array, with the entry page written out first.
 * The lists are spread in when this module loads, while the entry screen's component is imported
 * only when its `screen` function is called. A path may occur once across all lists, which the
 * test beside this module checks.
 */
import type { Route } from '@/platform/pages/route'
import applicationCentre from '@/pages/applicationCentre/routes'
import arming from '@/pages/arming/routes'
import changes from '@/pages/changes/routes'
import contracts from '@/pages/contracts/routes'
import design from '@/pages/design/routes'
import home from '@/pages/home/routes'
import hosts from '@/pages/hosts/routes'
import login from '@/pages/login/routes'
import maintenance from '@/pages/maintenance/routes'
import map from '@/pages/map/routes'
import mine from '@/pages/mine/routes'
import notices from '@/pages/notices/routes'
import opening from '@/pages/opening/routes'
import operations from '@/pages/operations/routes'
import orders from '@/pages/orders/routes'
import payments from '@/pages/payments/routes'
import sites from '@/pages/sites/routes'
import video from '@/pages/video/routes'
import visitor from '@/pages/visitor/routes'

/**
 * A new area needs both its import and its spread here; without the spread its paths are not in
 * the table.
 */
export const routes: Route[] = [
  { path: '/pages/index/init', title: '', root: true, bar: 'custom', screen: () => import('./EntryScreen.vue') },
  ...login,
  ...home,
  ...orders,
  ...applicationCentre,
  ...arming,
  ...video,
  ...notices,
  ...hosts,
  ...sites,
  ...map,
  ...opening,
  ...operations,
  ...maintenance,
  ...design,
  ...contracts,
  ...payments,
  ...changes,
  ...mine,
  ...visitor,
]
