import type { Route } from '@/platform/route'

export default [
  { path: '/pages/operateCenter/toBePaidList', title: '待缴费记录', bar: 'custom' },
  { path: '/pages/operateCenter/toBePaidListQVFK', title: '零星付款列表', bar: 'custom' },
  { path: '/pages/operateCenter/QVFKPayCreate', title: '零星收款' },
  { path: '/pages/operateCenter/pay/PayCostList', title: '待缴费列表' },
  { path: '/pages/operateCenter/pay/payCostDetail', title: '', pullDown: true },
  { path: '/pages/operateCenter/pay/gotoPayDetail', title: '开票付款详情' },
  { path: '/pages/operateCenter/pay/applyOnlineInvoicePaper', title: '开票付款详情' },
  { path: '/pages/operateCenter/pay/applyInvoiceSuccess', title: '开票付款详情' },
  { path: '/pages/operateCenter/pay/applyOnlineInvoicePaperDetail', title: '开票付款详情' },
  { path: '/pages/operateCenter/pay/applyOfflineInvoicePaper', title: '开票付款详情' },
  { path: '/pages/operateCenter/pay/offlineInvoiceDetail', title: '开票付款详情' },
  { path: '/pages/operateCenter/pay/afterPayApplyInvoice', title: '开票付款详情' },
  { path: '/pages/operateCenter/pay/payLoading', title: '开票付款详情' },
  { path: '/pages/operateCenter/pay/afterPayAplySuccess', title: '' },
  { path: '/pages/operateCenter/pay/newPayDetail', title: '订单详情', button: 'menu' },
] satisfies Route[]
