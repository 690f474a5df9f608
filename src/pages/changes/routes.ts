import type { Route } from '@/platform/route'

const submittedButton = { text: '提交记录' }
const selectAllButton = { text: '全选' }

export default [
  { path: '/pages/operateCenter/devChange', title: '加装变更' },
  { path: '/pages/operateCenter/devChange/addChange', title: '加装变更', button: 'menu' },
  { path: '/pages/operateCenter/devChange/addChangeList', title: '加装变更记录', bar: 'custom' },
  { path: '/pages/operateCenter/devChange/reduceChangeOne', title: '减装变更', button: 'menu' },
  { path: '/pages/operateCenter/devChange/reduceChangeTwo', title: '减装变更' },
  { path: '/pages/operateCenter/devChange/addChangeOne', title: '加装变更' },
  { path: '/pages/operateCenter/devChange/addChangeTwo', title: '加装变更' },
  { path: '/pages/operateCenter/devChange/reduceChangeDetail', title: '减装变更', button: 'menu' },
  { path: '/pages/operateCenter/devChange/addChangeDetail', title: '加装变更', button: 'menu' },
  { path: '/pages/operateCenter/devChange/addChangeTwoDetail', title: '加装变更' },
  { path: '/pages/operateCenter/devChange/reduceChangeTwoReturn', title: '减装变更' },
  { path: '/pages/operateCenter/pauseSevrice/pauseSevrice', title: '暂停服务', button: submittedButton },
  { path: '/pages/operateCenter/pauseSevrice/pauseSubmitList', title: '暂停服务提交记录', bar: 'custom' },
  { path: '/pages/operateCenter/pauseSevrice/pauseSubmitData', title: '', button: 'menu' },
  { path: '/pages/operateCenter/pauseSevrice/pauseDetail', title: '', button: 'menu' },
  { path: '/pages/operateCenter/pauseSevrice/pauseSubmitDataTwo', title: '拆除离网服务确认书', button: selectAllButton },
  { path: '/pages/operateCenter/pauseSevrice/pauseSubmitTwoReturn', title: '拆除离网服务确认书' },
] satisfies Route[]
