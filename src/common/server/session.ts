import { storage } from '@/platform/storage/storage'
import { tellChange } from '@/common/changes'
import { withoutNulls } from './withoutNulls'

/** The account record of the login, kept whole under `userData`. */
export interface Account {
  accId: string
  accType: number
  accName: string
  userPlatid?: string
  accPhone: string
  accLogintype: number | string
  accLocusId: string
  accEmapLevel: string | number
  accOnjob: string | number
  servicespId: string
  servicespYS7AppKey2: string
  ainfoRealname: string
  ainfoNickname: string
  ainfoSex: string | number
  ainfoHeadportraitid: string
  idCard: string
  fileUrl: string
  right: string
  currMainDeviceid: string
}

/** The stored account, or nothing when nobody is logged in. */
export const readAccount = () => withoutNulls(storage.get<Account>('userData')) || undefined

/** The logged-in account; screens behind the login may rely on its being there. */
export const account = () => readAccount() ?? ({} as Account)

export function updateAccount(changes: Partial<Account>) {
  storage.set('userData', { ...account(), ...changes })
  tellChange('account')
}

/** Customers see their own hosts without being granted a right. */
export const isCustomer = () => [1, 4].includes(Number(account().accType))

/** Granted rights are codes in one text. */
export const hasRight = (code: string) => (account().right ?? '').includes(code)
