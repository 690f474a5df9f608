/*
 * Describes the site step for an opening and for a resumed service. `useStep` hands a draft or the
 * stored application to `read`, which fills gaps with empty strings, and then runs `checks` on the
 * form before it lets the user go on.
 */
import type { StepFields } from './application'

/** The site comes with the opening; only the day is chosen. */
export const openedSite: StepFields = {
  name: '网点',
  read: (stored) => ({
    id: stored?.id ?? '',
    openTime: stored?.openTime ?? '',
    workspaceName: stored?.workspaceName ?? '',
    workspaceId: stored?.workspaceId ?? '',
  }),
  checks: [
    ['openTime', (form) => !!form.openTime, '请选择开通时间'],
    ['workspaceName', (form) => !!form.workspaceName, '请选择工作区'],
  ],
}

export const resumedSite: StepFields = {
  name: '网点',
  // The date input gets the day alone: '2025-01-01 08:00:00' becomes '2025-01-01', and a value
  // without a space stays whole.
  read: (stored) => ({
    heavyServiceNo: stored?.heavyServiceNo ?? '',
    id: stored?.id ?? '',
    openTime: stored?.openTime?.split(' ')[0] ?? '',
    storeNo: stored?.storeNo ?? '',
    storeName: stored?.storeName ?? '',
    storeAddress: stored?.storeAddress ?? '',
    workspaceName: stored?.workspaceName ?? '',
    workspaceId: stored?.workspaceId ?? '',
    storeGpsx: stored?.storeGpsx ?? '',
    storeGpsy: stored?.storeGpsy ?? '',
  }),
  checks: [
    ['openTime', (form) => !!form.openTime, '请选择重服时间'],
    ['storeNo', (form) => !!form.storeNo, '请输入网点编号'],
    ['storeName', (form) => !!form.storeName, '请输入网点名称'],
    ['workspaceName', (form) => !!form.workspaceName, '请选择工作区'],
  ],
}
