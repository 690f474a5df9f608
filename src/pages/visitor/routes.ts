/*
 * Maps the visitor's paths to their own screens, each loaded when its `screen` function is called.
 */
import type { Route } from '@/platform/pages/route'

/**
 * Every entry but the settings is both a `root` and a `tab` page; the settings page has neither
 * flag.
 */
export default [
  { path: '/pages/browseMode/applicationCenter/applicationCenter', title: '应用中心', root: true, tab: true, screen: () => import('./VisitorApplicationCentre.vue') },
  { path: '/pages/browseMode/index/index', title: '首页', root: true, tab: true, screen: () => import('./VisitorHome.vue') },
  { path: '/pages/browseMode/mine/mine', title: '我', root: true, tab: true, bar: 'custom', screen: () => import('./VisitorPersonalCentre.vue') },
  { path: '/pages/browseMode/mine/generalSettings', title: '通用设置', screen: () => import('./VisitorSettings.vue') },
  { path: '/pages/browseMode/operateCenter/operateCenter', title: '运营中心', root: true, tab: true, bar: 'custom', darkStatusText: true, screen: () => import('./VisitorOperations.vue') },
] satisfies Route[]
