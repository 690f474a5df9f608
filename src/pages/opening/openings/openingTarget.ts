/*
 * Picks the page for a row of the opening list by its step code and packs into the query what that
 * page needs.
 */
import { centrePage, type DocumentItem, type Target } from '@/domain/documents'

export function openingTarget(row: DocumentItem): Target {
  const { processNo, storeNo, processStatus, secondStatus, processTypeCode, processStepCode } = row
  switch (processStepCode) {
    case 'sf_info': return centrePage('userBillListDetail', { contractNo: processNo, processStatus, secondStatus, storeNo })
    case 'sf_info_open': return centrePage('outletsOpenedVerify', { isBack: '待提交', Dic: JSON.stringify(row) })
    // `opening.cameBack` in flows.ts compares `isBack` with this very text, so the two must change
    // together.
    case 'sf_info_open_refuse': return centrePage('outletsOpenedOne', { isBack: '被驳回', Dic: JSON.stringify(row) })
    case 'sf_info_open_approve': return centrePage('outletsDetail', { storeNo, processNo })
    // A contract is asked for by its process, not by the site.
    default: return centrePage('contractDetail', { storeNo: processNo, contractNo: processNo, processStatus, processTypeCode })
  }
}
