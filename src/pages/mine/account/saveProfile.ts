import { callServer } from '@/common/server/server'
import { account, type Account } from '@/common/server/session'

/**
 * The whole profile goes to the server: as it stands there by now (what that doesn't tell, as at the login), with
 * the changes in it; a field without a value as null, as it came.
 */
export async function saveProfile(changes: { realname?: string; headportraitid?: string; url?: string }, busy: string) {
  const known = account()
  const stored = await callServer<Partial<Account>>('getAccountInfo_Api', { accid: known.accId }, { busy, needsData: true })
  const { ainfoRealname = null, idCard = null, ainfoSex = null, ainfoNickname = null, ainfoHeadportraitid = null, fileUrl = null } = { ...known, ...stored }
  return callServer('modifyAccount_Api', {
    accid: known.accId, realname: ainfoRealname, cardid: idCard, sex: ainfoSex, nickname: ainfoNickname,
    headportraitid: ainfoHeadportraitid, url: fileUrl, ...changes,
  }, { busy })
}
