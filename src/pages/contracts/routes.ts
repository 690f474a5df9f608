/*
 * Ties each page path to its title and a screen that is imported only when its loader is called.
 * Some paths share a screen and differ just in their props, and `satisfies` checks the entries
 * against `Route` without widening their types.
 */
import type { Route } from '@/platform/pages/route'

/**
 * Serves both site steps, told apart by `step`. Their paths are also put together from 'One' and
 * 'Two' in siteInformation.ts, so a renamed path has to change there too.
 */
const site = () => import('./site/SiteInformationStep.vue')
/**
 * Serves detail and progress; only the progress path passes `progress: true`.
 */
const contract = () => import('./ContractPage.vue')

export default [
  { path: '/pages/operateCenter/contractOneStep', title: '网点信息', screen: site, props: { step: 1 } },
  { path: '/pages/operateCenter/contractTwoStep', title: '网点信息', screen: site, props: { step: 2 } },
  { path: '/pages/operateCenter/contractThreeStep', title: '合同提交', screen: () => import('./signing/ContractForm.vue') },
  { path: '/pages/operateCenter/accessoriesApply', title: '辅料申请', screen: () => import('./accessories/AccessoryForm.vue') },
  { path: '/pages/operateCenter/accessoriesApplyList', title: '辅料申请列表', button: { text: '新建' }, screen: () => import('./accessories/AccessoryList.vue') },
  { path: '/pages/operateCenter/accessoriesApplyDetail', title: '辅料申请', screen: () => import('./accessories/AccessoryDetail.vue') },
  { path: '/pages/operateCenter/contractDetail', title: '合同签订', button: 'menu', screen: contract },
  { path: '/pages/operateCenter/contractProgress', title: '合同流程', button: 'menu', screen: contract, props: { progress: true } },
  { path: '/pages/operateCenter/contractMakeupList', title: '合同补交列表', screen: () => import('./ContractMakeupList.vue') },
  { path: '/pages/operateCenter/contractMakeup', title: '合同补交', screen: () => import('@/components/BlankPage.vue') },
  { path: '/pages/operateCenter/contractSearchList', title: '合同信息查询', screen: () => import('./ContractSearch.vue') },
  { path: '/pages/operateCenter/contractSearchListDetail', title: '合同详情', screen: () => import('./ContractDocuments.vue') },
] satisfies Route[]
