import type { Route } from '@/platform/route'

export default [
  { path: '/pages/index/dev_List', title: '布撤防', screen: () => import('./DeviceList.vue') },
  { path: '/pages/index/defence', title: '回控应用', button: 'menu', screen: () => import('./ArmControl.vue') },
  { path: '/pages/index/setWiFi', title: '配置Wi-Fi' },
  { path: '/pages/index/setCode', title: '设置回控码' },
  { path: '/pages/index/backControlSetting', title: '回控设置', screen: () => import('./ArmSettings.vue') },
  { path: '/pages/index/multipleDefense', title: '回控应用', button: 'menu' },
] satisfies Route[]
