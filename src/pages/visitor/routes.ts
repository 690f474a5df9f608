import type { Route } from '@/platform/route'

export default [
  { path: '/pages/browseMode/applicationCenter/applicationCenter', title: '应用中心', root: true, tab: true },
  { path: '/pages/browseMode/index/index', title: '首页', root: true, tab: true },
  { path: '/pages/browseMode/mine/mine', title: '我', root: true, tab: true, bar: 'custom' },
  { path: '/pages/browseMode/mine/generalSettings', title: '通用设置' },
  { path: '/pages/browseMode/operateCenter/operateCenter', title: '运营中心', root: true, tab: true, bar: 'custom', darkStatusText: true },
  { path: '/pages/browseMode/order/epcform/epcform', title: '工程工单' },
  { path: '/pages/browseMode/order/epcform/epcDetails', title: '', bar: 'custom' },
  { path: '/pages/browseMode/order/repairform/repairform', title: '维修工单' },
  { path: '/pages/browseMode/order/xjform/xjform', title: '巡检工单' },
  { path: '/pages/browseMode/order/xjform/xjDetails', title: '', bar: 'custom' },
] satisfies Route[]
