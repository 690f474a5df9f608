import { copyText } from './calls'

/** Opens the phone's own way to send a link on; where there is none, the link is copied. */
export async function shareLink(link: { url: string; title: string; text: string }) {
  if (!navigator.share) return copyText(link.url, '链接已复制，可粘贴到微信发送')
  try {
    await navigator.share(link)
  } catch (error) {
    // Whoever closes the phone's sheet has changed their mind.
    if ((error as Error).name !== 'AbortError') await copyText(link.url, '链接已复制，可粘贴到微信发送')
  }
}
