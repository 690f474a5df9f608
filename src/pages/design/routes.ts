import type { Route } from '@/platform/route'

export default [
  { path: '/pages/operateCenter/userBillList', title: '客户开单', bar: 'custom' },
  { path: '/pages/operateCenter/conceptualDesign', title: '方案设计', button: 'menu' },
  { path: '/pages/operateCenter/userBillListDetail', title: '方案设计', button: 'menu' },
  { path: '/pages/operateCenter/sechemeApproval', title: '方案审批', bar: 'custom' },
  { path: '/pages/operateCenter/approveList', title: '审批' },
  { path: '/pages/operateCenter/toBePaidDetail', title: '待缴费客户' },
  { path: '/pages/operateCenter/xqConceptual', title: '方案设计续签' },
  { path: '/pages/operateCenter/xqSucess', title: '续签' },
  { path: '/pages/operateCenter/xqPendingApproval', title: '续签', button: 'menu' },
  { path: '/pages/operateCenter/addDecorateApproval', title: '加装主管审批', bar: 'custom' },
  { path: '/pages/operateCenter/addDepartmentsApproval', title: '加装部门审批', bar: 'custom' },
  { path: '/pages/operateCenter/reduceApproval', title: '减装审批', bar: 'custom' },
  { path: '/pages/operateCenter/equipmentList', title: '设备', button: { text: '保存' }, screen: () => import('./EquipmentList.vue') },
  { path: '/pages/operateCenter/equipmentListPreview', title: '设备', screen: () => import('./EquipmentPreview.vue') },
] satisfies Route[]
