/*
 * Checks where a tap on a document or a resumption leads, as page path and query. Openings are
 * chosen by their step code, resumptions by kind and state together.
 */
import { expect, test } from 'vitest'
import { resumptionTarget, targetOf, type DocumentItem } from './processKinds'

/**
 * Only the step differs between rows, so a different target can come from nothing else.
 */
const row = (processStepCode: string): DocumentItem =>
  ({ processNo: 'KT1', storeNo: 'HZ1', processStatus: '网点开通', secondStatus: '待提交', processTypeCode: 'Storefront', processStepCode })

// `toString` exists on every plain object by inheritance; the row proves that only a list's own
// steps are looked up and the rest fall to `other`.
test.each([
  ['sf_info', 'userBillListDetail', { contractNo: 'KT1', processStatus: '网点开通', secondStatus: '待提交', storeNo: 'HZ1' }],
  ['sf_info_open', 'outletsOpenedVerify', { isBack: '待提交', Dic: JSON.stringify(row('sf_info_open')) }],
  ['sf_info_open_refuse', 'outletsOpenedOne', { isBack: '被驳回', Dic: JSON.stringify(row('sf_info_open_refuse')) }],
  ['sf_info_open_approve', 'outletsDetail', { storeNo: 'HZ1', processNo: 'KT1' }],
  ['sf_contract', 'contractDetail', { storeNo: 'KT1', contractNo: 'KT1', processStatus: '网点开通', processTypeCode: 'Storefront' }],
  ['toString', 'contractDetail', { storeNo: 'KT1' }],
])('an opening at %s leads to %s', (step, page, query) => {
  // `toMatchObject` compares only the fields a row names, which is why the last row can do with
  // `storeNo`.
  expect(targetOf('openings', row(step))).toMatchObject({ path: `/pages/operateCenter/${page}`, query })
})

// Kind and state come as numbers or as texts. State 2 reopens the steps for kinds 2 and 3, while
// kind 1 still leads to its record.
test.each([
  [3, 2, 'RepeatApplication/RepeatOne', { id: '7', title: '暂停重服' }],
  ['3', '0', 'RepeatApplication/pauseRepeatDetail', { id: '7', status: '0', title: undefined }],
  [2, 2, 'RepeatApplication/RepeatOne', { id: '7', title: '装修重服' }],
  [2, 1, 'outletsDetail', { id: '7', status: '1', title: '装修重服' }],
  [1, 2, 'outletsDetail', { id: '7', status: '2', title: '拆迁重服' }],
])('a resumption of kind %s in state %s leads to %s', (heavyServiceType, status, page, query) => {
  expect(resumptionTarget({ id: '7', heavyServiceType, status })).toEqual({ path: `/pages/operateCenter/${page}`, query })
})

test('a resumption of an unknown kind leads nowhere', () => {
  expect(resumptionTarget({ id: '7', heavyServiceType: 9, status: 0 })).toBeUndefined()
})
