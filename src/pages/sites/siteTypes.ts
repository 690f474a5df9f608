/*
 * Reads the enabled site types through a general query.
 */
import { listOf } from '@/common/server/listOf'
import { callServer, type CallOptions } from '@/common/server/server'

/**
 * The code may be text or a number, so convert before comparing.
 */
export interface SiteType {
  /** as stored in a site */
  storeType: string | number
  storeTypeName: string
}

export const readSiteTypes = async (options?: CallOptions) =>
  listOf(await callServer<SiteType[]>('uniformQuery', { code: 'storefront_type_config', pageNum: 1, enable: 1 }, options))
