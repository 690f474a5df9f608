/*
 * Checks, for both kinds of change, which page `changeTarget` picks at a step and what it passes
 * on. Rows with an empty query test the page alone, because `toMatchObject` accepts further
 * fields.
 */
import { expect, test } from 'vitest'
import { changeTarget } from './changeTarget'

test.each([
  ['SubtractDevices', 'refuse', 'reduceChangeOne', { changeNo: 'N1' }],
  ['SubtractDevices', 'check', 'reduceChangeDetail', { changeNo: 'N1', secondStatus: '待审批' }],
  ['SubtractDevices', 'finish', 'reduceChangeDetail', {}],
  ['', 'refuse', 'addChange', { changeNo: 'N1' }],
  ['', 'info', 'addChangeOne', { isBack: '1' }],
  ['', 'info_refuse', 'addChangeOne', { isBack: '2', modelData: expect.stringContaining('N1') }],
  ['', 'info_check', 'addChangeTwoDetail', { changeNo: 'N1' }],
  ['', 'finish', 'addChangeTwoDetail', {}],
  ['', 'unusual', 'addChangeDetail', { changeNo: 'N1' }],
])('%s at %s leads to %s', (secondType, step, page, query) => {
  // The prefix is added here because `changeTarget` strips it before it compares steps.
  const target = changeTarget({ processNo: 'N1', storeNo: 'HZ1', secondType, secondStatus: '待审批', processStepCode: `device_change_${step}` })
  expect(target.path).toBe(`/pages/operateCenter/devChange/${page}`)
  expect(target.query).toMatchObject(query)
})
