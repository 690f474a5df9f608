import { callServer } from '@/common/server'
import { account } from '@/common/session'

/** The whole profile goes to the server, with what has changed in it. */
export function saveProfile(changes: { realname?: string; headportraitid?: string; url?: string }, busy: string) {
  const { accId, ainfoRealname, idCard, ainfoSex, ainfoNickname, ainfoHeadportraitid, fileUrl } = account()
  return callServer('modifyAccount_Api', {
    accid: accId, realname: ainfoRealname, cardid: idCard, sex: ainfoSex, nickname: ainfoNickname,
    headportraitid: ainfoHeadportraitid, url: fileUrl, ...changes,
  }, { busy })
}
