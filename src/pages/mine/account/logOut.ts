import { callServer, type CallOptions } from '@/common/server/server'
import { account } from '@/common/server/session'
import { wipeStorage } from '@/common/kept/wipeStorage'
import { forgetUnfinished, unfinishedWarning } from '@/components/arming/unfinished'
import { askUser } from '@/platform/overlays/ask'
import { toast } from '@/platform/overlays/dialogs'
import { relaunch } from '@/platform/pages/pages'
import { stopTracking } from '@/platform/track'

/** Only as long as the phone knows the account. */
export function endLoginOnServer(options: CallOptions) {
  const { accId, accLogintype } = account()
  return callServer('logout_Api', { accid: accId, logintype: String(accLogintype ?? '') }, { ...options, endpoint: 'token' })
}

/** Asks, ends the login on the server and then on the phone; a refusal leaves the question open. */
export function askLogout() {
  return askUser({
    type: 'info',
    title: '退出登录',
    text: `${unfinishedWarning() ?? ''}确定退出本次登录吗？`,
    async onConfirm() {
      await endLoginOnServer({ busy: '正在退出' })
      toast('退出登录成功')
      void stopTracking()
      // Whoever logs out in mid-run has just been told of it.
      forgetUnfinished()
      wipeStorage('logout')
      relaunch('/pages/login/login')
    },
  })
}
