import { callServer, type CallOptions } from '@/common/server/server'

export interface BusinessType {
  storeType: string | number
  storeTypeName: string
  /** 0: only the customer's own devices */
  enableRentDevice?: number
  /** "1": a design may begin with a virtual host */
  enableVirtualHost?: string
  leadingWords: string
}

export const readBusinessTypes = async (options?: CallOptions) =>
  (await callServer<BusinessType[]>('uniformQuery', { code: 'storefront_type_config', pageNum: 1, enable: 1 }, options)) ?? []
