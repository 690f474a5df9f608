/*
 * Lists the pages on which the hosts and devices of an opening are chosen or entered. Six of the
 * paths share two screens, and `kind` tells the screen what it works on. Its value is a key of the
 * tables in deviceKinds.ts: siren, lamp and keypad of `listedDevices`, recorder, camera and cloud
 * of `singleDevices`, so renaming a key there means renaming it here.
 */
import type { Route } from '@/platform/pages/route'

const at = '/pages/operateCenter'
const cards = () => import('./DeviceCards.vue')
const record = () => import('./DeviceRecord.vue')

export default [
  { path: `${at}/outletsOpenedChooseZJ`, title: '主机型号', button: { text: '确定' }, screen: () => import('./HostModels.vue') },
  { path: `${at}/outletsOpenedJH`, title: '警号', screen: cards, props: { kind: 'siren' } },
  { path: `${at}/outletsOpenedJD`, title: '警灯', screen: cards, props: { kind: 'lamp' } },
  { path: `${at}/outletsOpenedJP`, title: '键盘', screen: cards, props: { kind: 'keypad' } },
  { path: `${at}/outletsOpenedNVR`, title: 'NVR/DVR', screen: record, props: { kind: 'recorder' } },
  { path: `${at}/outletsOpenedIPC`, title: 'IPC', screen: record, props: { kind: 'camera' } },
  { path: `${at}/outletsOpenedYSDev`, title: '萤石设备', screen: record, props: { kind: 'cloud' } },
  {
    path: `${at}/goAddYSDev`, title: '扫一扫添加设备', bar: 'custom', screen: () => import('@/components/devices/AddDevice.vue'),
    props: { feature: 'scanSiteDevice', typing: 'sdAddYSdev', next: 'outletsOpenedYSDev' },
  },
  { path: `${at}/sdAddYSdev`, title: '手动录入', screen: () => import('@/components/devices/TypeDevice.vue') },
] satisfies Route[]
