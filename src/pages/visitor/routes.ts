import type { Route } from '@/platform/route'

export default [
  { path: '/pages/browseMode/applicationCenter/applicationCenter', title: '应用中心', root: true, tab: true },
  { path: '/pages/browseMode/index/index', title: '首页', root: true, tab: true },
  { path: '/pages/browseMode/mine/mine', title: '我', root: true, tab: true, bar: 'custom' },
  { path: '/pages/browseMode/mine/generalSettings', title: '通用设置' },
  { path: '/pages/browseMode/operateCenter/operateCenter', title: '运营中心', root: true, tab: true, bar: 'custom', darkStatusText: true },
] satisfies Route[]
