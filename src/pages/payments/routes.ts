/*
 * Maps the payment paths to their screens, with the title and bar settings of each. A screen's
 * code loads only when its `screen` function is called. Some components serve two paths and are
 * told apart by `props`, so a change to such a component touches both pages.
 */
import type { Route } from '@/platform/pages/route'

/**
 * The last segments `applyOnlineInvoicePaper`, `applyOnlineInvoicePaperDetail`,
 * `applyOfflineInvoicePaper` and `afterPayApplyInvoice` are the names that `invoicePage` returns,
 * so a rename has to happen in both places. `satisfies` checks the entries against `Route` and
 * still keeps their own narrower types for importers.
 */
export default [
  { path: '/pages/operateCenter/toBePaidList', title: '待缴费记录', bar: 'custom', screen: () => import('./owed/ContractPayments.vue') },
  { path: '/pages/operateCenter/toBePaidListQVFK', title: '零星付款列表', bar: 'custom', screen: () => import('./scattered/ScatteredPayments.vue') },
  { path: '/pages/operateCenter/QVFKPayCreate', title: '零星收款', screen: () => import('./scattered/ScatteredForm.vue') },
  { path: '/pages/operateCenter/pay/PayCostList', title: '待缴费列表', screen: () => import('./owed/OwingCustomers.vue') },
  { path: '/pages/operateCenter/pay/payCostDetail', title: '', pullDown: true, screen: () => import('./owed/OrderChoice.vue') },
  { path: '/pages/operateCenter/pay/gotoPayDetail', title: '开票付款详情', screen: () => import('./owed/ConfirmPayment.vue') },
  { path: '/pages/operateCenter/pay/applyOnlineInvoicePaper', title: '开票付款详情', screen: () => import('./invoices/InvoiceApplication.vue') },
  { path: '/pages/operateCenter/pay/applyInvoiceSuccess', title: '开票付款详情', screen: () => import('./invoices/ApplicationSent.vue') },
  { path: '/pages/operateCenter/pay/applyOnlineInvoicePaperDetail', title: '开票付款详情', screen: () => import('./invoices/InvoiceProgress.vue') },
  { path: '/pages/operateCenter/pay/applyOfflineInvoicePaper', title: '开票付款详情', screen: () => import('./invoices/InvoiceApplication.vue'), props: { offline: true } },
  { path: '/pages/operateCenter/pay/offlineInvoiceDetail', title: '开票付款详情', screen: () => import('./invoices/InvoiceFirst.vue'), props: { older: true } },
  { path: '/pages/operateCenter/pay/afterPayApplyInvoice', title: '开票付款详情', screen: () => import('./invoices/InvoiceFirst.vue') },
  { path: '/pages/operateCenter/pay/payLoading', title: '开票付款详情', screen: () => import('./PaymentResult.vue') },
  { path: '/pages/operateCenter/pay/afterPayAplySuccess', title: '', screen: () => import('./invoices/ApplicationSent.vue'), props: { first: true } },
  { path: '/pages/operateCenter/pay/newPayDetail', title: '订单详情', button: 'menu', screen: () => import('./PaymentDetail.vue') },
] satisfies Route[]
