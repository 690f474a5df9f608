/*
 * Lists the host paths with their titles and screens, each screen imported when its function is
 * called. Two screens serve two paths each and are told apart by a prop: `directory` makes
 * usercopy differ from user, and `brief` makes hostInfo differ from userDetails.
 */
import type { Route } from '@/platform/pages/route'

export default [
  { path: '/pages/applicationCenter/user/user', title: '主机', bar: 'custom', screen: () => import('./HostList.vue') },
  { path: '/pages/applicationCenter/user/hostInfo', title: '主机信息', props: { brief: true }, screen: () => import('./HostDetail.vue') },
  { path: '/pages/applicationCenter/user/usercopy', title: '', props: { directory: true }, screen: () => import('./HostList.vue') },
  { path: '/pages/applicationCenter/user/userDetails', title: '', button: { text: '历史记录' }, screen: () => import('./HostDetail.vue') },
  { path: '/pages/applicationCenter/user/map', title: '定位', subViews: ['chooseMap2'], screen: () => import('./HostMap.vue') },
  { path: '/pages/applicationCenter/user/call', title: '电话联系', screen: () => import('./CallNumbers.vue') },
  { path: '/pages/applicationCenter/user/previewPic', title: '图片预览', screen: () => import('./HostPicture.vue') },
] satisfies Route[]
