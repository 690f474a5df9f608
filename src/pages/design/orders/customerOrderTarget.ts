/*
 * Maps an order row to the page that opens for it and the query this page receives.
 * customerOrderTarget goes by the step code, siteOrderTarget by the two status texts, and
 * returnedRenewalTarget by the stored design. The step codes that isReturnedRenewal accepts have
 * no case in customerOrderTarget and would fall to its default, so that test has to come first
 * where the renewal form is wanted.
 */
import type { StoredDesign } from '@/components/designs/storedDesign'
import { centrePage, type DocumentItem, type Target } from '@/domain/documents'

/** A renewal or change that came back; its form begins with the stored design. */
export const isReturnedRenewal = ({ processStepCode }: DocumentItem) => /^s[rc]_design_refuse$/.test(processStepCode)

export function customerOrderTarget({ processNo, storeNo, processStatus, secondStatus, processTypeCode, processStepCode }: DocumentItem): Target {
  switch (processStepCode) {
    case 'sf_design_refuse':
      return centrePage('conceptualDesign', { contractNo: processNo, storeNo })
    case 'sr_design_quote':
    case 'sc_design_quote':
      return centrePage('xqPendingApproval', { contractNo: processNo, processStatus, secondStatus, processTypeCode })
    case 'sf_cancel':
    case 'sr_cancel':
    case 'sc_cancel':
      return centrePage('contractProgress', { contractNo: processNo, state: '已废弃', processTypeCode, storeNo })
    default:
      // Here the page gets the row's secondStatus under the name processStatus; the quote page
      // above gets both under their own names.
      return centrePage('contractProgress', { processStatus: secondStatus, processTypeCode, contractNo: processNo })
  }
}

export function returnedRenewalTarget({ processTypeCode }: DocumentItem, { design, device }: StoredDesign = {}): Target | undefined {
  // A missing design looks up '' and finds no label, so past the next line `design!` is sure to
  // exist.
  const changge = ({ change: '变更', renew: '续签' } as Record<string, string>)[design?.contractType ?? '']
  if (!changge) return undefined
  return centrePage('xqConceptual', {
    userType: design!.frameContractNo ? '1' : '0', designModel: JSON.stringify(design), deviceArray: JSON.stringify(device ?? []), changge, isback: '1', processTypeCode,
  })
}

/** The older list knows the texts of a row alone. */
export function siteOrderTarget({ processNo, storeNo, processStatus, secondStatus }: DocumentItem): Target {
  const contractNo = processNo
  // 方案审批 leads here with any second status, 网点信息 with 未提交 alone.
  if (processStatus === '方案审批' || (processStatus === '网点信息' && secondStatus === '未提交')) return centrePage('userBillListDetail', { contractNo, processStatus, secondStatus })
  if (processStatus === '方案设计' && secondStatus === '被驳回') return centrePage('conceptualDesign', { contractNo })
  if (processStatus === '网点信息' && secondStatus === '被驳回') return centrePage('contractOneStep', { contractNo, storeNo })
  return centrePage('contractDetail', { contractNo })
}
