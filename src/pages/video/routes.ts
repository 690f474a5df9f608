/*
 * Maps the two video paths to their screens, whose code loads when `screen` is called.
 */
import type { Route } from '@/platform/pages/route'

export default [
  { path: '/pages/index/Video_List', title: '', bar: 'custom', screen: () => import('./ChannelList.vue') },
  { path: '/pages/applicationCenter/videoDetailList', title: '视频应用', pullDown: true, screen: () => import('./CameraList.vue') },
] satisfies Route[]
