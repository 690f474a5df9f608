/*
 * Lists the pages for device changes and for services that stop, with title, bar or button, and
 * the screen that shows them. Several addresses share one screen and differ by `props`, such as
 * the step or the kind of record. The screens are imported by functions, so their code loads when
 * one is called.
 */
import type { Route } from '@/platform/pages/route'

/**
 * `changeTarget` and the `pages` of the flows name the same addresses, so a path changed here must
 * be changed there too.
 */
const changes = '/pages/operateCenter/devChange'
/**
 * The spelling is part of the address and is repeated in `stop` and `stopTarget`.
 */
const stops = '/pages/operateCenter/pauseSevrice'
/**
 * `addition` names `reduceChangeTwo` as its second page, so that route serves both kinds of
 * change.
 */
const changeStep = () => import('./devices/ChangeStep.vue')
const changeRecord = () => import('./devices/ChangeRecord.vue')
/**
 * A pause and a dismantling share the first form and the record page. Their titles are empty
 * below, and `stopTarget` passes the right one in the query.
 */
const stopStep = () => import('./stops/StopStep.vue')
const review = () => import('./devices/DeviceReview.vue')

export default [
  { path: changes, title: '加装变更', screen: () => import('@/components/BlankPage.vue') },
  { path: `${changes}/addChange`, title: '加装变更', button: 'menu', screen: changeStep, props: { step: 1, adds: true } },
  { path: `${changes}/addChangeList`, title: '加装变更记录', bar: 'custom', screen: () => import('./devices/ChangeList.vue') },
  { path: `${changes}/reduceChangeOne`, title: '减装变更', button: 'menu', screen: changeStep, props: { step: 1 } },
  { path: `${changes}/reduceChangeTwo`, title: '减装变更', screen: changeStep, props: { step: 2 } },
  { path: `${changes}/addChangeOne`, title: '加装变更', screen: () => import('./devices/PhotoStep.vue') },
  { path: `${changes}/addChangeTwo`, title: '加装变更', screen: () => import('./devices/PlacedDevices.vue') },
  { path: `${changes}/reduceChangeDetail`, title: '减装变更', button: 'menu', screen: changeRecord, props: { kind: 'reduction' } },
  { path: `${changes}/addChangeDetail`, title: '加装变更', button: 'menu', screen: changeRecord, props: { kind: 'addition' } },
  { path: `${changes}/addChangeTwoDetail`, title: '加装变更', screen: changeRecord, props: { kind: 'filed' } },
  { path: `${changes}/reduceChangeTwoReturn`, title: '减装变更', screen: review, props: { of: 'change' } },
  { path: `${stops}/pauseSevrice`, title: '暂停服务', button: { text: '提交记录' }, screen: () => import('./stops/StopEntry.vue') },
  { path: `${stops}/pauseSubmitList`, title: '暂停服务提交记录', bar: 'custom', screen: () => import('./stops/StopList.vue') },
  { path: `${stops}/pauseSubmitData`, title: '', button: 'menu', screen: stopStep, props: { step: 1 } },
  { path: `${stops}/pauseDetail`, title: '', button: 'menu', screen: () => import('./stops/StopRecord.vue') },
  { path: `${stops}/pauseSubmitDataTwo`, title: '拆除离网服务确认书', button: { text: '全选' }, screen: stopStep, props: { step: 2 } },
  { path: `${stops}/pauseSubmitTwoReturn`, title: '拆除离网服务确认书', screen: review, props: { of: 'stop' } },
] satisfies Route[]
