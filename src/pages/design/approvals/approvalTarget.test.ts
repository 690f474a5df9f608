/*
 * Pins down which approval page a document opens, by process type, step and, for a checked device
 * change, whether devices are taken away.
 */
import { expect, test } from 'vitest'
import type { DocumentItem } from '@/domain/documents'
import { approvalTarget } from './approvalTarget'

const change = 'StorefrontDeviceChange'
/**
 * The process number 'BG1' turns up again as `contractNo` in the target.
 */
const row = (processTypeCode: string, processStepCode: string, secondType?: string): DocumentItem => ({ processNo: 'BG1', storeNo: 'HZ1', processTypeCode, processStepCode, secondType })

test.each([
  [row('StorefrontContract', 'sf_design_quote'), 'sechemeApproval'],
  [row(change, 'device_change_unusual'), 'addDecorateApproval'],
  [row(change, 'device_change_check'), 'addDepartmentsApproval'],
  [row(change, 'device_change_check', 'SubtractDevices'), 'reduceApproval'],
])('%o is decided on %s', (item, page) => {
  // Tab '1' becomes index '0' and tab '2' index '1', both as strings.
  expect(approvalTarget(item, '1')).toEqual({ path: `/pages/operateCenter/${page}`, query: { contractNo: 'BG1', sxIndex: '0' } })
  expect(approvalTarget(item, '2')?.query.sxIndex).toBe('1')
})

test('a device change that nobody has to approve now leads nowhere', () => {
  expect(approvalTarget(row(change, 'device_change_finish'), '2')).toBeUndefined()
})
