/*
 * Maps the site paths to their screens, whose code loads when `screen` is called.
 */
import type { Route } from '@/platform/pages/route'

/**
 * `satisfies` rejects an entry that doesn't fit `Route`, without widening the exported type.
 */
export default [
  { path: '/pages/applicationCenter/orderRecord', title: '合同记录', screen: () => import('./SiteContracts.vue') },
  { path: '/pages/applicationCenter/user/netMap', title: '定位', screen: () => import('./SiteMap.vue') },
  { path: '/pages/applicationCenter/user/networkManagementDetail', title: '', bar: 'custom', screen: () => import('./SiteDetail.vue') },
  { path: '/pages/applicationCenter/user/networkList', title: '网点管理', bar: 'custom', screen: () => import('./SiteList.vue') },
] satisfies Route[]
