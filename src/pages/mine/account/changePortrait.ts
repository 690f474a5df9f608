import { callServer } from '@/common/server'
import { account, updateAccount } from '@/common/session'
import { choosePictures } from '@/components/pictures/pickPictures'
import { uploadPictures } from '@/components/pictures/uploadPictures'
import { toast } from '@/platform/dialogs'

/** Takes or picks a head portrait, stores it and puts it into the profile. */
export async function changePortrait() {
  const [path] = await choosePictures('head', 1)
  if (!path) return
  const [{ url, id }] = await uploadPictures([path], { busy: '更新中' })
  const { accId, ainfoRealname, idCard, ainfoSex, ainfoNickname } = account()
  await callServer('modifyAccount_Api', {
    accid: accId, realname: ainfoRealname, cardid: idCard, sex: ainfoSex, nickname: ainfoNickname, headportraitid: id, url,
  }, { busy: '更新中' })
  updateAccount({ fileUrl: url })
  toast('上传成功')
}
