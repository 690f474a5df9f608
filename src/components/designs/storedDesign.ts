import { callServer, type CallOptions } from '@/common/server/server'
import { account } from '@/common/server/session'
import type { StoredDevice } from '@/domain/equipment'
import type { FrameSize } from '@/domain/records'

/** Codes and sums come as numbers or texts. */
type Code = number | string

/** Whom the invoices of a contract go to. */
export interface StoredCustomer {
  customerNo?: string
  taxName?: string
  /** "0" a person, "1" a company */
  taxKind?: Code
  taxType?: Code
  taxIdNo?: string
  taxAddress?: string
  taxBankers?: string
  taxAccount?: string
  taxTel?: string
  operationNature?: string
  contacts?: string
  contactsTel?: string
}

/** A design as the server has it, with the site that it is for and the devices. What was never filled in is missing. */
export interface StoredDesign {
  design?: StoredCustomer & {
    contractNo?: string
    contractType?: string
    storeNo?: string
    storeName?: string
    storeAddress?: string
    workspaceName?: string
    isRent?: Code
    /** who signs; sites in service name the warehouse as well */
    companyCode?: Code
    companyName?: string
    warehouseCode?: Code
    warehouseName?: string
    /** of a chain, whose sites run as long as its frame contract */
    frameContractNo?: string
    frameContractName?: string
    frameContractSpec?: Partial<FrameSize>
    startTime?: string
    endTime?: string
    serviceMonth?: Code
    signTime?: string
    isOtherPlace?: Code
    /** the level of service */
    riskLevel?: string
    spareCard?: Code
    indemnityAmount?: Code
    deviceDeposit?: Code
    projectCost?: Code
    standardAmount?: Code
    historyAmount?: Code
    amount?: Code
    constructionRemark?: string
    remark?: string
  }
  info?: {
    storeNo?: string
    storeName?: string
    storeAddress?: string
    storeGpsx?: Code
    storeGpsy?: Code
    workspaceName?: string
    workspaceId?: string
    storeType?: string
    storeTypeName?: string
    isRent?: Code
    isOtherPlace?: Code
    serviceLevel?: string
    customerNo?: string
    constructionRemark?: string
    storePics?: string[]
  }
  device?: (StoredDevice & { id?: Code; isRent?: Code; userName?: string; userAddress?: string })[]
}

/** By its own number, or the latest of a site. */
export const readDesign = (of: { contractNo?: string; storeNo?: string }, options?: CallOptions) =>
  callServer<StoredDesign>('queryDesignInfo', { accId: account().accId, ...of }, { needsData: true, ...options })
