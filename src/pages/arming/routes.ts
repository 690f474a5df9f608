/*
 * Registers the pages on which hosts are armed as plain route records, each importing its screen
 * only when its function is called. Three of the screens are reached under two paths each, and the
 * settings screen gets the prop `twin` under its second path alone.
 */
import type { Route } from '@/platform/pages/route'

/**
 * `together.ts` spells out `/pages/index/multipleDefense` to open that page and to tell whether it
 * is on top, so a renamed path must change there too.
 */
export default [
  { path: '/pages/index/dev_List', title: '布撤防', screen: () => import('./DeviceList.vue') },
  { path: '/pages/index/defence', title: '回控应用', button: 'menu', screen: () => import('./ArmControl.vue') },
  { path: '/pages/index/setWiFi', title: '配置Wi-Fi', screen: () => import('@/components/BlankPage.vue') },
  { path: '/pages/index/setCode', title: '设置回控码', screen: () => import('./NewControlCode.vue') },
  { path: '/pages/index/backControlSetting', title: '回控设置', screen: () => import('./ArmSettings.vue') },
  { path: '/pages/index/multipleDefense', title: '回控应用', button: 'menu', screen: () => import('./SeveralHosts.vue') },
  // One screen each for two spellings of the same record.
  { path: '/pages/index/videoSettings', title: '设置', screen: () => import('./DeviceSettings.vue') },
  { path: '/pages/index/setName', title: '修改名称', screen: () => import('./DeviceName.vue') },
  { path: '/pages/index/query', title: '查询', screen: () => import('./ArmRecords.vue') },
  { path: '/pages/applicationCenter/videoSettingsCenter', title: '设置', screen: () => import('./DeviceSettings.vue'), props: { twin: 'Center' } },
  { path: '/pages/applicationCenter/setNameCenter', title: '修改名称', screen: () => import('./DeviceName.vue') },
  { path: '/pages/applicationCenter/queryCenter', title: '查询', screen: () => import('./ArmRecords.vue') },
] satisfies Route[]
