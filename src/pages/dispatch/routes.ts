import type { Route } from '@/platform/route'

const deviceButton = { text: '设备', size: 32, width: 130 }

export default [
  { path: '/pages/applicationCenter/applicationCenter', title: '应用中心', root: true, tab: true, button: 'menu', subViews: ['operateForAC'] },
  { path: '/pages/applicationCenter/editApp', title: '编辑应用' },
  { path: '/pages/applicationCenter/devManagement/devManagement', title: '设备管理' },
  { path: '/pages/applicationCenter/formapplication/formapplication', title: '', bar: 'custom' },
  { path: '/pages/applicationCenter/formapplication/order', title: '业务派单' },
  { path: '/pages/applicationCenter/formapplication/project', title: '工程派单', button: deviceButton },
  { path: '/pages/applicationCenter/formapplication/check', title: '巡检派单', button: deviceButton },
  { path: '/pages/applicationCenter/formapplication/fix', title: '维修派单', button: deviceButton },
  { path: '/pages/applicationCenter/formapplication/dealwarnning', title: '处警派单', button: deviceButton },
  { path: '/pages/applicationCenter/formapplication/equipment', title: '设备' },
  { path: '/pages/applicationCenter/formapplication/addDevce', title: '扫一扫添加设备', bar: 'custom' },
  { path: '/pages/applicationCenter/formapplication/manualExecutorAddDev', title: '手动录入' },
  { path: '/pages/applicationCenter/formhistory/formhistory', title: '派单历史', bar: 'custom' },
  { path: '/pages/applicationCenter/repair/repair', title: '报修/报装' },
  { path: '/pages/applicationCenter/repair/selectDevice', title: '选择设备' },
  { path: '/pages/applicationCenter/writeapp/writeapp', title: '资料上报' },
] satisfies Route[]
