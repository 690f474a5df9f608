import { centrePage, type DocumentItem, type Target } from '@/domain/documents'

/** Waiting for me, then handled by me; the approval pages decide only about what was opened from the first. */
export const approvalTabs = [{ code: '1', desc: '待我处理' }, { code: '2', desc: '已处理', settled: true }]

function pageOf({ processTypeCode, processStepCode, secondType }: DocumentItem) {
  if (processTypeCode !== 'StorefrontDeviceChange') return 'sechemeApproval'
  if (processStepCode === 'device_change_unusual') return 'addDecorateApproval'
  if (processStepCode === 'device_change_check') return secondType === 'SubtractDevices' ? 'reduceApproval' : 'addDepartmentsApproval'
  return undefined
}

export function approvalTarget(row: DocumentItem, tab: string): Target | undefined {
  const page = pageOf(row)
  return page ? centrePage(page, { contractNo: row.processNo, sxIndex: tab === '1' ? '0' : '1' }) : undefined
}
