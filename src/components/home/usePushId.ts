import { callServer } from '@/common/server/server'
import { account, readAccount } from '@/common/server/session'
import { os } from '@/platform/os'
import { usePage } from '@/platform/pages/usePage'
import { registrationId } from '@/platform/push/push'
import { storage } from '@/platform/storage/storage'

/**
 * Sees to it that the server knows this phone's push id, without which no notice arrives. The service may
 * give it only after the sign-in, and a visitor's sign-in sends a placeholder.
 */
export function usePushId() {
  const page = usePage()

  async function send(pause: number): Promise<void> {
    const id = (await registrationId()) || storage.get<string>('PushID')
    if (id) storage.set('PushID', id)
    if (!readAccount() || (id && id === storage.get('sentPushId'))) return
    const params = { accid: account().accId, logintype: '2', pushid: id }
    const isKnown = id && (await callServer('pushId_Api', params, { endpoint: 'token', quiet: true }).then(() => true, () => false))
    if (isKnown) storage.set('sentPushId', id)
    else page.after(pause, () => send(Math.min(pause * 2, 60_000)))
  }
  if (os !== 'other') void send(3000)
}
