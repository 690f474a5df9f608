/** One document of the operations centre, as its lists show it. All fields are texts; some lists leave some out. */
export interface DocumentItem {
  processNo: string
  storeNo: string
  storeName?: string
  storeAddress?: string
  processStatus?: string
  secondStatus?: string
  processStepCode: string
  processTypeCode?: string
  secondType?: string
  createTime?: string
  creatorName?: string
}

/** Where a row of a list leads. */
export interface Target {
  path: string
  query: Record<string, string | undefined>
}

export const centrePage = (page: string, query: Target['query'] = {}): Target => ({ path: `/pages/operateCenter/${page}`, query })
