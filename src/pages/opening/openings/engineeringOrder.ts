/*
 * Reads the engineering orders of a site and puts their codes into the words that the pages show.
 */
import { listOf } from '@/common/server/listOf'
import { callServer, type CallOptions } from '@/common/server/server'

/** An engineering order of a site, as its acceptance tells it. */
export interface EngineeringOrder {
  id: string
  formId: string
  formShowId: string
  businessType?: string
  createTime?: string
  fulfilledName?: string
  operatorName?: string
  epcFormStat?: string
  checkStatus?: string
}

const processes: Record<string, string> = { storefront: '开通流程', deviceChange: '加装流程' }
const acceptances: Record<string, string> = { Storage: '暂存', Accepted: '待验收', CentreAccepted: '中心验收', Returned: '已退回' }

/**
 * A missing type becomes '' and finds no entry, just like an unlisted one, so both read 独立派单.
 */
export const processOf = ({ businessType = '' }: EngineeringOrder) => processes[businessType] ?? '独立派单'
/**
 * Here an unlisted status gives an empty text instead of a default word.
 */
export const acceptanceOf = ({ checkStatus = '' }: EngineeringOrder) => acceptances[checkStatus] ?? ''
/**
 * Compared with the server's wording, so the text must match exactly.
 */
export const isFinished = ({ epcFormStat }: EngineeringOrder) => epcFormStat === '已完成'

export const readOrders = async (storeNo?: string, options?: CallOptions) =>
  listOf(await callServer<EngineeringOrder[] | undefined>('uniformQuery2', { store_no: storeNo, code: 'formInfo_List', pageNum: 1 }, options))
