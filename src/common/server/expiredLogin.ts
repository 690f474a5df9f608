import { toast } from '@/platform/overlays/dialogs'
import { relaunch } from '@/platform/pages/pages'
import { storage } from '@/platform/storage/storage'
import { wipeStorage } from '@/common/kept/wipeStorage'

/** Whether a reply says that the server no longer knows the login. */
export const isExpired = (reply?: { code: number }) => [1002, 1003].includes(Number(reply?.code))

/**
 * The server no longer knows the login of this token. Runs once, however many replies say so, until
 * someone logs in again; a late reply to the old login doesn't end the new one.
 */
export function endLogin(token: string) {
  if (storage.get('gologin') === '1' || storage.get('accesstoken') !== token) return
  toast('认证失败，请重新登录！', { ms: 1000 })
  wipeStorage('expiredLogin')
  setTimeout(() => relaunch('/pages/login/login'), 1500)
}
