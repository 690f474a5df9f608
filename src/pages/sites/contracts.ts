/*
 * Reads the contracts of one site by its store number and passes the answer through `listOf`.
 */
import { listOf } from '@/common/server/listOf'
import { callServer, type CallOptions } from '@/common/server/server'

/**
 * Only the number is certain; users of a row must handle the rest missing.
 */
export interface ContractRow {
  contractNo: string
  startTime?: string
  endTime?: string
  /** as the server words it */
  status?: string
  createTime?: string
  unServiceDays?: number | string
  unServiceAmount?: number | string
}

export const readContracts = async (storeNo: string, options?: CallOptions) =>
  listOf(await callServer<ContractRow[]>('storefrontInfoContractList_Api', { storeNo }, options))
