import type { Route } from '@/platform/route'

export default [
  { path: '/pages/operateCenter/contractOneStep', title: '网点信息' },
  { path: '/pages/operateCenter/contractTwoStep', title: '网点信息' },
  { path: '/pages/operateCenter/contractThreeStep', title: '合同提交' },
  { path: '/pages/operateCenter/accessoriesApply', title: '辅料申请' },
  { path: '/pages/operateCenter/accessoriesApplyList', title: '辅料申请列表', bar: 'custom' },
  { path: '/pages/operateCenter/accessoriesApplyDetail', title: '辅料申请' },
  { path: '/pages/operateCenter/contractDetail', title: '合同签订', button: 'menu' },
  { path: '/pages/operateCenter/contractProgress', title: '合同流程', bar: 'custom' },
  { path: '/pages/operateCenter/contractMakeupList', title: '合同补交列表' },
  { path: '/pages/operateCenter/contractMakeup', title: '合同补交' },
  { path: '/pages/operateCenter/contractSearchList', title: '合同信息查询' },
  { path: '/pages/operateCenter/contractSearchListDetail', title: '合同详情' },
] satisfies Route[]
