/*
 * Joins the routes of the steps and of the devices with the pages for openings, records and
 * resumptions into one list for the whole area. Each screen is named by a function that imports
 * it, so its code is loaded only when that function is called.
 */
import type { Route } from '@/platform/pages/route'
import devices from './devices/routes'
import steps from './steps/routes'

/**
 * Some of these paths are also put together elsewhere: openingTarget leads to outletsOpenedVerify
 * and outletsDetail, resumptionTarget to outletsDetail and pauseRepeatDetail. A path changed here
 * has to change there too. outletsDetail serves both, with `storeNo` and `processNo` for an
 * opening but `id`, `status` and `title` for a resumption.
 */
export default [
  ...steps,
  ...devices,
  { path: '/pages/operateCenter/outletsOpened', title: '待开通列表', screen: () => import('./openings/OpeningList.vue') },
  { path: '/pages/operateCenter/outletsOpenedVerify', title: '施工核实', screen: () => import('./openings/ConstructionCheck.vue') },
  { path: '/pages/operateCenter/orderBack', title: '退回工单', screen: () => import('./openings/OrderReturn.vue') },
  { path: '/pages/operateCenter/outletsOpenedSuccess', title: '网点开通', screen: () => import('./openings/SubmitSuccess.vue') },
  { path: '/pages/operateCenter/outletsDetail', title: '网点开通', button: 'menu', screen: () => import('./records/SiteRecord.vue') },
  { path: '/pages/operateCenter/fqDetail', title: '防区信息', screen: () => import('./records/ZoneRecord.vue') },
  { path: '/pages/operateCenter/TransferOrderList', title: '网点开通申请', screen: () => import('./openings/TransferOpening.vue') },
  { path: '/pages/operateCenter/myTest01', title: '', screen: () => import('@/components/BlankPage.vue') },
  { path: '/pages/operateCenter/RepeatApplication/RepeatList', title: '重服申请', button: { text: '提交记录' }, reachBottom: 1, screen: () => import('./resumptions/ResumptionEntry.vue') },
  { path: '/pages/operateCenter/RepeatApplication/submitRecord', title: '重服申请记录', bar: 'custom', screen: () => import('./resumptions/ResumptionList.vue') },
  { path: '/pages/operateCenter/RepeatApplication/pauseRepeatDetail', title: '暂停重服', button: 'menu', screen: () => import('./records/PauseResumption.vue') },
  { path: '/components/qvUploadImage/qvUploadOneImage', title: '', screen: () => import('./PicturePage.vue') },
  { path: '/components/uni-dropop/dropdown', title: '', screen: () => import('@/components/choosers/OptionMenu.vue'), props: { options: [] } },
] satisfies Route[]
