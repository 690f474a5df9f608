import { stopAlarm } from '@/common/alarmSound'
import { readAccount } from '@/common/server/session'
import { keepMessage } from '@/domain/keepMessage'
import { pushLanding, type PushMessage } from '@/domain/noticeKinds'
import { os } from '@/platform/os'
import { openPage, redirectPage, topPage } from '@/platform/pages/pages'
import { onPush, takeLaunchMessage } from '@/platform/push/push'

/** Opens the message's screen over whatever page the user is on; a list that is open already comes up anew. */
function land(message: PushMessage) {
  stopAlarm()
  const landing = pushLanding(message)
  if (!landing) return
  const isOpen = !landing.query && topPage.value?.path === landing.path
  ;(isOpen ? redirectPage : openPage)(landing.path, landing.query)
}

/** Leads tapped notifications to their screens, also the one whose tap started the app. */
export function landTappedNotices() {
  onPush('tapped', (record) => {
    if (!readAccount()) return
    const message = record as unknown as PushMessage
    // Android has kept the message when it arrived.
    if (os === 'ios') keepMessage(message)
    land(message)
  })
  const first = takeLaunchMessage() as PushMessage | undefined
  if (!first || !readAccount()) return
  land(first)
  keepMessage(first)
}
