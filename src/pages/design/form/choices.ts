import { callServer, type CallOptions } from '@/common/server'
import { account } from '@/common/session'

export interface BusinessType {
  storeType: string | number
  storeTypeName: string
  /** 0: only the customer's own devices */
  enableRentDevice?: number
  /** "1": a design may begin with a virtual host */
  enableVirtualHost?: string
  leadingWords: string
}

interface Company {
  code: string | number
  name: string
}

export const readBusinessTypes = async () =>
  (await callServer<BusinessType[] | null>('uniformQuery', { code: 'storefront_type_config', pageNum: 1, enable: 1 })) ?? []

/** Those that may sign a contract. */
export const readCompanies = async (options?: CallOptions) =>
  (await callServer<Company[] | null>('queryWarehouseList_Api', { accId: account().accId }, options)) ?? []
