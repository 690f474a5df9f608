import type { Route } from '@/platform/route'

export default [
  { path: '/pages/index/Video_List', title: '', bar: 'custom', screen: () => import('./ChannelList.vue') },
  { path: '/pages/index/videoSettings', title: '设置' },
  { path: '/pages/index/setName', title: '修改名称' },
  { path: '/pages/index/query', title: '查询', pullDown: true },
  { path: '/pages/applicationCenter/videoDetailList', title: '视频应用', pullDown: true, screen: () => import('./CameraList.vue') },
  { path: '/pages/applicationCenter/videoSettingsCenter', title: '设置' },
  { path: '/pages/applicationCenter/queryCenter', title: '查询', pullDown: true },
  { path: '/pages/applicationCenter/setNameCenter', title: '修改名称' },
] satisfies Route[]
