/** Records of the business as the server sends them; named fields are those that several screens read. */
export interface HostRow { userId: string; userPlatid: string; userName: string; userAddress: string; userGpsx: number; userGpsy: number; [field: string]: unknown }
/**
 * The coordinates may come as text here, unlike those of `HostRow`, so convert them before
 * calculating. Fields not named are `unknown` and must be narrowed before use.
 */
export interface StaffRow { accId: string; ainfoRealname: string; accOnjob: number; accPhone: string; ainfoGpsx: number | string; ainfoGpsy: number | string; [field: string]: unknown }
export interface HandlerRow { accId: string; showName: string; [field: string]: unknown }
export interface InvoiceCustomerRow { taxName: string; [field: string]: unknown }
export interface SiteRow { storeNo: string; storeName: string; [field: string]: unknown }
/**
 * `count` is declared as a number, but these types vanish at run time: nothing here converts or
 * checks what has arrived.
 */
export interface ProductRow { productName: string; productNo: string; productDescId: string; count: number; [field: string]: unknown }
export interface FrameSize { frameSpecName: string; [field: string]: unknown }
/**
 * One contract carries a list of sizes, each a `FrameSize` with its own name.
 */
export interface FrameContractRow { contractFrameName: string; customerName: string; frameContractNo: string; frameContractSpec: FrameSize[]; [field: string]: unknown }
export interface WorkAreaRow { workspaceId: string; workspaceName: string; [field: string]: unknown }
