/*
 * Pins down which page and query an order row leads to, through the three target functions and the
 * test for a returned renewal. The cases build their rows from one shared base, so expected values
 * such as HT1 and HZ1 come from there. The first tables compare the whole target with its query,
 * the last one the path alone.
 */
import { expect, test } from 'vitest'
import type { DocumentItem } from '@/domain/documents'
import { customerOrderTarget, isReturnedRenewal, returnedRenewalTarget, siteOrderTarget } from './customerOrderTarget'

/**
 * `rest` is spread last, so the fields a case passes win over the base.
 */
const row = (rest: Partial<DocumentItem>): DocumentItem =>
  ({ processNo: 'HT1', storeNo: 'HZ1', processStatus: '合同信息', secondStatus: '未提交', processTypeCode: 'StorefrontContract', processStepCode: '', ...rest })
const page = (name: string) => `/pages/operateCenter/${name}`

// The last case falls to the default branch, where the expected processStatus is 未提交, the row's
// secondStatus.
test.each([
  ['sf_design_refuse', 'conceptualDesign', { contractNo: 'HT1', storeNo: 'HZ1' }],
  ['sr_design_quote', 'xqPendingApproval', { contractNo: 'HT1', processStatus: '合同信息', secondStatus: '未提交', processTypeCode: 'StorefrontContract' }],
  ['sc_cancel', 'contractProgress', { contractNo: 'HT1', state: '已废弃', processTypeCode: 'StorefrontContract', storeNo: 'HZ1' }],
  ['sf_contract', 'contractProgress', { processStatus: '未提交', processTypeCode: 'StorefrontContract', contractNo: 'HT1' }],
])('a customer order at %s leads to %s', (processStepCode, name, query) => {
  expect(customerOrderTarget(row({ processStepCode }))).toEqual({ path: page(name), query })
})

// userType turns on frameContractNo alone: KJ1 gives '1', none gives '0'. With no device stored,
// deviceArray is '[]'.
test.each([
  [{ contractType: 'change', frameContractNo: 'KJ1' }, { userType: '1', changge: '变更' }],
  [{ contractType: 'renew' }, { userType: '0', changge: '续签' }],
])('a returned %o goes back into its form', (design, query) => {
  const returned = row({ processStepCode: 'sr_design_refuse' })
  expect(isReturnedRenewal(returned)).toBe(true)
  expect(returnedRenewalTarget(returned, { design })).toEqual({
    path: page('xqConceptual'), query: { designModel: JSON.stringify(design), deviceArray: '[]', isback: '1', processTypeCode: 'StorefrontContract', ...query },
  })
})

test.each([undefined, {}, { design: { contractType: 'create' } }])('a returned renewal without a usable design, %o, leads nowhere', (stored) => {
  expect(returnedRenewalTarget(row({}), stored)).toBeUndefined()
})

// The empty second status matches no condition and ends at contractDetail.
test.each([
  ['方案审批', '待审批', 'userBillListDetail'],
  ['网点信息', '未提交', 'userBillListDetail'],
  ['方案设计', '被驳回', 'conceptualDesign'],
  ['网点信息', '被驳回', 'contractOneStep'],
  ['网点信息', '', 'contractDetail'],
])('in the older list %s / %s leads to %s', (processStatus, secondStatus, name) => {
  expect(siteOrderTarget(row({ processStatus, secondStatus })).path).toBe(page(name))
})
