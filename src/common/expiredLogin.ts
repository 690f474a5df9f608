import { closeCards, toast } from '@/platform/dialogs'
import { relaunch } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { wipeStorage } from './wipeStorage'

/** The server no longer knows the login. Runs once, however many replies say so, until someone logs in again. */
export function endLogin() {
  if (storage.get('gologin') === '1') return
  toast('认证失败，请重新登录！', { ms: 1000 })
  wipeStorage('expiredLogin')
  setTimeout(() => {
    closeCards()
    relaunch('/pages/login/login')
  }, 1500)
}
