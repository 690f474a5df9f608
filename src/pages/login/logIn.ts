import { keys, loginSecret } from '@/common/server/environment'
import { sha256_digest } from '@/common/server/envelope'
import { postServer, Refusal } from '@/common/server/server'
import type { Account } from '@/common/server/session'
import { toast } from '@/platform/overlays/dialogs'
import { takeLaunchMessage } from '@/platform/push/push'
import { storage } from '@/platform/storage/storage'

/** Signs in and stores the login; the password leaves the screen only as its digest. False when the phone had no room for the login, which then ends with the app. */
export async function logIn(name: string, password: string, pushid: string) {
  const params = {
    accname: name,
    accpwd: sha256_digest(password),
    appkey: keys.appKey,
    appsecret: loginSecret,
    logintype: 1,
    mac: '00-00',
    pushid,
  }
  const reply = await postServer<Account>('login_Api', params, { endpoint: 'open', busy: '登录中' })
  if (Number(reply.code) !== 200 || !reply.data) {
    toast(reply.msg || '登录失败')
    throw new Refusal(reply)
  }
  // A notice tapped before was meant for another account.
  takeLaunchMessage()
  storage.remove('gologin')
  storage.set('accessName', name)
  const kept = [
    storage.set('accesstoken', reply.accesstoken ?? ''),
    storage.set('userData', reply.data),
    storage.set('qvacctype', reply.data.accType),
  ]
  storage.set('sentPushId', pushid)
  storage.set('messageTS', false)
  storage.set('messageGX', false)
  return kept.every(Boolean)
}
