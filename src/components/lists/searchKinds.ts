/*
 * Turns each kind of search into one server call and one way of showing its rows. An entry of the
 * table names the endpoint, builds the parameters from the keyword and what the opener gave, and
 * holds small functions that read the texts off a row. `findRows` takes such an entry, makes the
 * call and hands back a plain array. The account is read inside the `params` functions, so each
 * search uses the session of that moment and the table itself can be built before a sign-in.
 */
import { callServer, type CallOptions } from '@/common/server/server'
import type { ServerKey } from '@/common/server/catalogue'
import { distanceText, pointOf, type Point } from '@/common/distance'
import { account } from '@/common/server/session'
import type {
  HostRow,
  StaffRow,
  HandlerRow,
  InvoiceCustomerRow,
  SiteRow,
  ProductRow,
  FrameContractRow,
  WorkAreaRow,
} from '@/domain/records'

/** The rows that each search finds. */
export interface SearchRows {
  host: HostRow
  hostByNumber: HostRow
  hostByName: HostRow
  staff: StaffRow
  executor: StaffRow
  severalStaff: StaffRow
  recommendedStaff: StaffRow
  handler: HandlerRow
  invoiceCustomer: InvoiceCustomerRow
  siteForChange: SiteRow
  siteForResumption: SiteRow
  siteForPayment: SiteRow
  siteNumber: SiteRow
  product: ProductRow
  frameContract: FrameContractRow
  workArea: WorkAreaRow
}
/**
 * A new search starts as a line in `SearchRows`: this union grows with it, and `searchKinds` no
 * longer compiles until it has an entry of that name.
 */
export type SearchName = keyof SearchRows

/** What the opener knows and the search needs. */
export interface SearchParams {
  placeholder?: string
  /** only staff who hold this right, as in `OrderKind.right` */
  right?: string
  /** where distances are measured from */
  from?: Point
  /** process node of the sites wanted: "601" in service, "602" paused */
  type?: string
  categoryId?: number | string
  /** 0 new, 1 old */
  isNew?: number | string
  /** staff chosen before */
  selected?: StaffRow[]
  /** most rows */
  limit?: number
  /** why a row can't be taken: told, and the list stays */
  refuse?: (row: any) => string | undefined
}

export interface SearchKind<Row> {
  key: ServerKey
  params(keyword: string, given: SearchParams): Record<string, unknown>
  /** the reply's `data` is the list itself, or holds it as `list` */
  bare?: boolean
  lead?(row: Row): string
  title(row: Row): string
  note?(row: Row): string
  /**
   * Gets `given` as well, because a distance depends on where the opener measures from.
   */
  right?(row: Row, given: SearchParams): string
  /** duty in colour, the own account marked */
  staff?: boolean
  several?: boolean
  /** rows that the server chose: there is nothing to search for, and this is the list's title */
  heading?: string
  notice?: string
  /** text when nothing is found */
  empty?: string
  fail?: CallOptions
}

const nothing = '暂无内容'
const briefly = { toastMs: 1000 }

/**
 * A missing status becomes -1, which is no index of the list, and so ends as 未知 like an unknown
 * code; 1 gives 在岗. Without the -1, null would turn into 0 and read as 离岗.
 */
const duty = ({ accOnjob }: StaffRow) => ['离岗', '在岗'][Number(accOnjob ?? -1)] ?? '未知'

/**
 * Without a starting point everyone is at 0km; a person whose own place is missing or has a zero
 * in it gets no text at all.
 */
function staffDistance({ ainfoGpsx, ainfoGpsy }: Pick<StaffRow, 'ainfoGpsx' | 'ainfoGpsy'>, from?: Point) {
  if (!Number(from?.longitude) && !Number(from?.latitude)) return '0km'
  if (!Number(ainfoGpsx) || !Number(ainfoGpsy)) return ''
  // `from` is surely there by now: without it both numbers in the first check are NaN and the
  // function has returned. x is the longitude, y the latitude.
  return distanceText(from!, { longitude: Number(ainfoGpsx), latitude: Number(ainfoGpsy) })
}

/**
 * What the three host searches share. `title` is left out of the type, so each entry has to bring
 * its own.
 */
const hosts = (searchtype: number | string): Omit<SearchKind<HostRow>, 'title'> => ({
  key: 'searchUserBysearchType_Api',
  params: (keyword) => ({
    accid: account().accId, armstatus: '', keyword, limit: 100, openstatus: '', paymentstatus: '', searchtype, servicespid: account().servicespId, start: 0, sort: 1,
  }),
  fail: briefly,
})

const staff: SearchKind<StaffRow> = {
  key: 'searchAccountByName_Api',
  // The argument's name is also the name of the field that is sent, so correcting its spelling
  // here would change the request.
  params: (serachinput, { right = '' }) => ({
    accid: account().accId, limit: 100, onjobstatus: '', rightvalue: right, roleid: '', serachinput, servicespid: account().servicespId, start: 0,
  }),
  title: (row) => row.ainfoRealname,
  note: duty,
  right: (row, { from }) => staffDistance(row, from),
  empty: nothing,
  fail: briefly,
}

const sites = (key: ServerKey): SearchKind<SiteRow> => ({
  key,
  // `queryStoreList` gets no `type`. The other lists need one from the opener: "601" goes out as
  // the number 601, a missing one as NaN.
  params: (keyWord, { type }) => ({
    page: 0, pageSize: 1000, servicespId: account().servicespId, keyWord, ...(key === 'queryStoreList' ? {} : { type: Number(type) }),
  }),
  bare: true,
  title: (row) => row.storeNo,
  note: (row) => row.storeName,
})

/**
 * Where an entry spreads a shared kind, what stands after the spread replaces the shared value;
 * the order matters.
 */
export const searchKinds: { [Name in SearchName]: SearchKind<SearchRows[Name]> } = {
  host: { ...hosts('2'), title: (row) => row.userPlatid, note: (row) => row.userName, empty: nothing },
  hostByNumber: { ...hosts(0), title: (row) => row.userPlatid, note: (row) => row.userAddress, right: (row) => row.userName },
  hostByName: { ...hosts(1), title: (row) => row.userName, note: (row) => row.userAddress, right: (row) => row.userPlatid },
  staff: { ...staff, staff: true },
  executor: staff,
  severalStaff: { ...staff, staff: true, several: true },
  recommendedStaff: {
    ...staff,
    key: 'getAccountbyUserplatid_Api',
    // Neither the keyword nor `right` is passed on here; of what the opener gave, only `limit`
    // counts, 100 when absent.
    params: (_, { limit = 100 }) => ({ accid: account().accId, limit, servicespid: account().servicespId, start: 0, type: 0, userplatid: '' }),
    right: (row, { from }) => (pointOf(from?.longitude, from?.latitude) ? staffDistance(row, from) : '0km'),
    staff: true,
    heading: '系统推荐',
  },
  handler: {
    key: 'queryAccountByRight',
    // The right is fixed for this search; one in `given` has no effect.
    params: (keyword) => ({ accId: account().accId, right: '25012', keyword, flag: 'true' }),
    bare: true,
    title: (row) => row.showName,
  },
  invoiceCustomer: {
    key: 'customerList',
    params: (keyword) => ({ keyword, page: 1, pageSize: 1000 }),
    title: (row) => row.taxName,
  },
  siteForChange: { ...sites('queryStoreChangeList'), notice: '中心验收后的网点不可加装/减装设备' },
  siteForResumption: sites('queryStoreHeavyServiceList'),
  siteForPayment: sites('queryStoreList'),
  siteNumber: {
    key: 'uniformQuery',
    params: (keyword) => ({ pageNum: 1, pageSize: 50, keyword, code: 'storefront_info_list_workspace' }),
    title: (row) => row.storeNo,
    note: (row) => row.storeName,
    empty: nothing,
  },
  product: {
    key: 'deviceProductList',
    // The server's flag is the reverse of the caller's.
    params: (keyword, { isNew, categoryId }) => ({ accId: account().accId, warehouseId: '', isNew: Number(isNew) === 0 ? 1 : 0, keyword, categoryId }),
    bare: true,
    title: (row) => row.productName,
    note: (row) => row.productNo,
    fail: briefly,
  },
  frameContract: {
    key: 'queryFrameContractList_Api',
    params: (keyword) => ({ page: 1, pageSize: 100, accId: account().accId, keyword }),
    // A contract without a name gets an empty text, so that the label doesn't stand there alone.
    lead: (row) => (row.contractFrameName ? `合同名称：${row.contractFrameName}` : ''),
    title: (row) => `签约客户名称：${row.customerName}`,
    note: (row) => `编号：${row.frameContractNo}`,
    fail: { silent: true },
  },
  workArea: {
    key: 'selectWorkNameByServicespId',
    params: (spaceName) => ({ servicespid: account().servicespId, spaceName }),
    title: (row) => row.workspaceName,
    empty: nothing,
    fail: { failText: '查询失败' },
  },
}

/**
 * Nothing is caught here: if the call rejects, the caller gets the error. A reply without a list,
 * such as null or an object where the list itself was due, counts as nothing found, so the result
 * can be looped over unchecked.
 */
export async function findRows<Row>({ key, params, bare, fail }: SearchKind<Row>, keyword: string, given: SearchParams): Promise<Row[]> {
  const data = await callServer<Row[] & { list?: Row[] }>(key, params(keyword, given), fail)
  const rows = bare ? data : data?.list
  return Array.isArray(rows) ? rows : []
}
