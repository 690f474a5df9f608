import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'

/** The whole profile goes to the server, with what has changed in it; a field without a value as null, as it came. */
export function saveProfile(changes: { realname?: string; headportraitid?: string; url?: string }, busy: string) {
  const { accId, ainfoRealname = null, idCard = null, ainfoSex = null, ainfoNickname = null, ainfoHeadportraitid = null, fileUrl = null } = account()
  return callServer('modifyAccount_Api', {
    accid: accId, realname: ainfoRealname, cardid: idCard, sex: ainfoSex, nickname: ainfoNickname,
    headportraitid: ainfoHeadportraitid, url: fileUrl, ...changes,
  }, { busy })
}
