import { postServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import { toast } from '@/platform/overlays/dialogs'
import { setAccessToken, videoModule } from '@/platform/media/video'

let underway: Promise<void> | undefined

/** Every video screen fetches a pass for the video cloud when it opens; it is never stored. */
export const refreshVideoToken = () => (underway = fetchToken())

async function fetchToken() {
  const { code, msg, data } = await postServer<{ ys7token: string }>('getYS7Token_Api', { accid: account().accId }, { endpoint: 'open' })
  if (Number(code) === 200 && data) setAccessToken(data.ys7token)
  else toast(msg ?? '')
}

/** What only shows with a pass waits for the one that the screen has asked for. */
export async function grantedVideo() {
  await (underway ?? refreshVideoToken()).catch(() => {})
  return videoModule()
}
