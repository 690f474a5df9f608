/*
 * Checks where resumptionTarget leads for each kind, with codes given as numbers and as text.
 */
import { expect, test } from 'vitest'
import { resumptionTarget } from './resumptionTarget'

// Kinds 3 and 2 go back into the steps once refused (2); kind 1 may not be corrected, so the last
// row stays with the record.
test.each([
  [3, 2, 'RepeatApplication/RepeatOne', { id: '7', title: '暂停重服' }],
  ['3', '0', 'RepeatApplication/pauseRepeatDetail', { id: '7', status: '0', title: undefined }],
  [2, 2, 'RepeatApplication/RepeatOne', { id: '7', title: '装修重服' }],
  [2, 1, 'outletsDetail', { id: '7', status: '1', title: '装修重服' }],
  [1, 2, 'outletsDetail', { id: '7', status: '2', title: '拆迁重服' }],
])('a resumption of kind %s in state %s leads to %s', (heavyServiceType, status, page, query) => {
  // toEqual passes over undefined members, so `title: undefined` would also match a query without
  // a title.
  expect(resumptionTarget({ id: '7', heavyServiceType, status })).toEqual({ path: `/pages/operateCenter/${page}`, query })
})

test('a resumption of an unknown kind leads nowhere', () => {
  expect(resumptionTarget({ id: '7', heavyServiceType: 9, status: 0 })).toBeUndefined()
})
