import type { Route } from '@/platform/route'

export default [
  { path: '/pages/applicationCenter/user/user', title: '主机', bar: 'custom', pullDown: true },
  { path: '/pages/applicationCenter/user/hostInfo', title: '主机信息' },
  { path: '/pages/applicationCenter/user/usercopy', title: '' },
  { path: '/pages/applicationCenter/user/userDetails', title: '', button: { text: '历史记录' } },
  { path: '/pages/applicationCenter/user/historyInfo', title: '历史记录', pullDown: true },
  { path: '/pages/applicationCenter/user/map', title: '定位', subViews: ['chooseMap2'] },
  { path: '/pages/applicationCenter/user/call', title: '电话联系' },
  { path: '/pages/applicationCenter/user/previewPic', title: '图片预览' },
] satisfies Route[]
