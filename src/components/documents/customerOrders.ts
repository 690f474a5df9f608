import { listOf } from '@/common/listOf'
import { callServer } from '@/common/server'
import type { DocumentItem } from '@/domain/documents'

/** The account's latest customer orders with this name or number. */
export const customerOrders = async (keyword: string) =>
  listOf<DocumentItem>((await callServer<{ list?: DocumentItem[] | null } | undefined>('designProcessList', { page: 1, pageSize: 50, keyword, filter: '0' }))?.list)

/** The order, if it has gone on from the steps that `waiting` matches: what was sent from there has arrived. */
export const orderPast = async (contractNo: string, waiting: RegExp) =>
  (await customerOrders(contractNo)).find(({ processNo, processStepCode }) => processNo === contractNo && !waiting.test(processStepCode))
