import { updateAccount } from '@/common/server/session'
import { choosePictures } from '@/components/pictures/pickPictures'
import { uploadPictures } from '@/components/pictures/uploadPictures'
import { toast } from '@/platform/overlays/dialogs'
import { saveProfile } from './saveProfile'

/** Takes or picks a head portrait, stores it and puts it into the profile. */
export async function changePortrait() {
  const [path] = await choosePictures('head', 1)
  if (!path) return
  const [{ url, id }] = await uploadPictures([path], { busy: '更新中' })
  await saveProfile({ headportraitid: id, url }, '更新中')
  updateAccount({ fileUrl: url, ...(id && { ainfoHeadportraitid: id }) })
  toast('上传成功')
}
