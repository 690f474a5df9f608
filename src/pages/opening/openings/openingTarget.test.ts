/*
 * Runs openingTarget through its four named steps and, with `sf_contract`, through the default
 * branch.
 */
import { expect, test } from 'vitest'
import type { DocumentItem } from '@/domain/documents'
import { openingTarget } from './openingTarget'

const row = (processStepCode: string): DocumentItem =>
  ({ processNo: 'KT1', storeNo: 'HZ1', processStatus: '网点开通', secondStatus: '待提交', processTypeCode: 'Storefront', processStepCode })

// Process KT1 and site HZ1 differ, so a mix-up of the two shows: the contract row wants KT1 even
// under `storeNo`. The refused row wants 被驳回 although `secondStatus` says 待提交, since the step code
// decides.
test.each([
  ['sf_info', 'userBillListDetail', { contractNo: 'KT1', processStatus: '网点开通', secondStatus: '待提交', storeNo: 'HZ1' }],
  ['sf_info_open', 'outletsOpenedVerify', { isBack: '待提交', Dic: JSON.stringify(row('sf_info_open')) }],
  ['sf_info_open_refuse', 'outletsOpenedOne', { isBack: '被驳回', Dic: JSON.stringify(row('sf_info_open_refuse')) }],
  ['sf_info_open_approve', 'outletsDetail', { storeNo: 'HZ1', processNo: 'KT1' }],
  ['sf_contract', 'contractDetail', { storeNo: 'KT1', contractNo: 'KT1', processStatus: '网点开通', processTypeCode: 'Storefront' }],
])('an opening at %s leads to %s', (step, page, query) => {
  expect(openingTarget(row(step))).toEqual({ path: `/pages/operateCenter/${page}`, query })
})
