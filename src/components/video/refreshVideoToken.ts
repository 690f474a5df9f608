import { postServer } from '@/common/server'
import { account } from '@/common/session'
import { toast } from '@/platform/dialogs'
import { setAccessToken } from '@/platform/video'

/** Every video screen fetches a pass for the video cloud when it opens; it is never stored. */
export async function refreshVideoToken() {
  const { code, msg, data } = await postServer<{ ys7token: string }>('getYS7Token_Api', { accid: account().accId }, { endpoint: 'open' })
  if (Number(code) === 200 && data) setAccessToken(data.ys7token)
  else toast(msg ?? '')
}
