import type { FormCheck } from '@/components/form/fields'
import type { Installation } from './sectorInfo'

export interface Contact {
  name: string
  post: string
  contactInformation: string
  remark: string
}

interface Holder {
  /** whether the card stands open */
  isExpanded: boolean
  ContactsName: string
  passwordBZ: string
  ContactsTell: string
}

/** What the steps of an opening or a resumption gather on site, field by field as the server takes it. */
export interface SiteReport {
  openTime: string
  storeNo: string
  storeName: string
  storeAddress: string
  workspaceName: string
  workspaceId: string
  storeGpsx: string | number
  storeGpsy: string | number
  infoOpenPicUrl: string[]
  customerLeftHead: string
  customerRightHead: string
  userSectorInfo: Installation[]
  filedAuxPowerSupply: number | ''
  isKeepPeople: number | ''
  rearDetectionPath: string
  customerComments: string
  leadingCadreName: string
  leadingCadreInformation: string
  contactInformation: Contact[]
  passwordHolderInfo: Holder[]
}

/** As the server keeps it, with what names its document. */
export type StoredReport = Partial<SiteReport> & { id?: string; heavyServiceNo?: string; heavyServiceType?: string; creator?: string; finish?: boolean }

export const longText = 1000
/** address code of the first password holder */
export const firstHolder = { opening: 2, resumption: 1 }
export const emptyContact = (from?: Partial<Contact>): Contact =>
  ({ name: from?.name ?? '', post: from?.post ?? '', contactInformation: from?.contactInformation ?? '', remark: from?.remark ?? '' })
export const emptyHolder = (): Holder => ({ isExpanded: true, ContactsName: '', passwordBZ: '', ContactsTell: '' })
export const storedHolder = (from: Partial<Holder>): Holder =>
  ({ isExpanded: !!from.isExpanded, ContactsName: from.ContactsName ?? '', passwordBZ: from.passwordBZ ?? '', ContactsTell: from.ContactsTell ?? '' })

export const filled = (field: keyof SiteReport, text: string): FormCheck<any> => [field, (form) => !!form[field], text]
