/** A customer's alarm host as the server sends it; codes come as number or text. */
export interface HostRecord {
  userId: string
  userPlatid?: string
  userName?: string
  userAddress?: string
  userGpsx?: string | number
  userGpsy?: string | number
  userContactsname?: string
  userContactsphone?: string
  userContactsname2?: string
  userContactsphone2?: string
  workspaceName?: string
  groupId?: string
  storeNo?: string
  fileUrl?: string
  zonepic_url?: string
  userArm?: number | string
  openState?: number | string
  userOnline?: number | string
}

const openStates: Record<string, string> = { 0: '开通', 1: '未开通', 2: '暂停', 3: '停用', 4: '已离网' }

/** Whether the host is served at all. */
export const openStateText = (code: unknown) => (code === null || code === undefined ? '未知' : openStates[String(code)] ?? '')
