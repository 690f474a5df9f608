import { askUser } from '@/platform/overlays/ask'
import { dial } from '@/platform/calls'

export const hotline = import.meta.env.VITE_HOTLINE

/** Offers a call to the customer service; the card stays, since a call may not get through. */
export const askHotline = (title = '联系客服', text = '') => askUser({
  type: 'info',
  title,
  text: `${text}客服电话：${hotline}`,
  ok: '呼叫',
  async onConfirm() {
    dial(hotline)
    return false
  },
})
