/*
 * Lists the home paths with their titles and screens, each imported on call; only the first is a
 * root and tab page with pull-down.
 */
import type { Route } from '@/platform/pages/route'

export default [
  { path: '/pages/index/index', title: '首页', root: true, tab: true, bar: 'custom', pullDown: true, subViews: ['operateForIndex'], screen: () => import('./HomeScreen.vue') },
  { path: '/pages/index/moduleConfig', title: '快捷功能', button: { text: '编辑' }, screen: () => import('./ModuleEditor.vue') },
  { path: '/pages/index/msgShow', title: '详情', screen: () => import('./MessagePage.vue') },
] satisfies Route[]
