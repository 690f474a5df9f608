/*
 * Ties the operate-centre paths to their titles, buttons and screens. Each screen is imported
 * inside a function, so its module loads when that function is called and not with this table.
 * Where paths share a screen, props tell the uses apart. Several of the paths are also built by
 * name in customerOrderTarget.ts, so renaming one means changing both places.
 */
import type { Route } from '@/platform/pages/route'

const newOrder = { text: '新建' }
/**
 * userBillList opens this screen plain, toBePaidDetail with `older: true`.
 */
const orders = () => import('./orders/CustomerOrders.vue')
/**
 * Serves userBillListDetail without props and xqPendingApproval with `renewal: true`.
 */
const detail = () => import('./orders/DesignDetail.vue')
/**
 * Serves three approvals: `by` names the director or the department, and `reduction` marks the one
 * for 减装.
 */
const change = () => import('./approvals/ChangeApproval.vue')

/**
 * `satisfies` checks the entries against Route without widening the exported type to it.
 */
export default [
  { path: '/pages/operateCenter/userBillList', title: '客户开单', button: newOrder, screen: orders },
  { path: '/pages/operateCenter/conceptualDesign', title: '方案设计', button: 'menu', screen: () => import('./form/NewDesign.vue') },
  { path: '/pages/operateCenter/userBillListDetail', title: '方案设计', button: 'menu', screen: detail },
  { path: '/pages/operateCenter/sechemeApproval', title: '方案审批', screen: () => import('./approvals/DesignApproval.vue') },
  { path: '/pages/operateCenter/approveList', title: '审批', screen: () => import('./approvals/ApprovalList.vue') },
  { path: '/pages/operateCenter/toBePaidDetail', title: '待缴费客户', button: newOrder, screen: orders, props: { older: true } },
  { path: '/pages/operateCenter/xqConceptual', title: '方案设计续签', screen: () => import('./form/Renewal.vue') },
  { path: '/pages/operateCenter/xqSucess', title: '续签', screen: () => import('./form/RenewalSent.vue') },
  { path: '/pages/operateCenter/xqPendingApproval', title: '续签', button: 'menu', screen: detail, props: { renewal: true } },
  { path: '/pages/operateCenter/addDecorateApproval', title: '加装主管审批', screen: change, props: { by: 'director' } },
  { path: '/pages/operateCenter/addDepartmentsApproval', title: '加装部门审批', screen: change, props: { by: 'department' } },
  { path: '/pages/operateCenter/reduceApproval', title: '减装审批', screen: change, props: { by: 'department', reduction: true } },
  { path: '/pages/operateCenter/equipmentList', title: '设备', button: { text: '保存' }, screen: () => import('./equipment/EquipmentList.vue') },
  { path: '/pages/operateCenter/equipmentListPreview', title: '设备', screen: () => import('./equipment/EquipmentPreview.vue') },
] satisfies Route[]
