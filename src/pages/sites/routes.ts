import type { Route } from '@/platform/route'

export default [
  { path: '/pages/applicationCenter/orderRecord', title: '' },
  { path: '/pages/applicationCenter/user/netMap', title: '定位' },
  { path: '/pages/applicationCenter/user/networkManagementDetail', title: '', bar: 'custom' },
  { path: '/pages/applicationCenter/user/networkList', title: '网点管理', bar: 'custom' },
] satisfies Route[]
