import { askHotline } from '@/components/hotline'
import { copyText } from '@/platform/calls'

/**
 * Nothing on the server takes such a text: it is copied, and the customer service can be called. The phone may end
 * the app during the call, so `copied` runs before it.
 */
export async function passOn(text: string, copied?: () => void) {
  await copyText(text, '')
  copied?.()
  await askHotline('内容已复制', '请致电客服，由客服为您登记处理。\n')
}
