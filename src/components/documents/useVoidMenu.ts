import { askReason, type ReasonQuestion } from '@/components/askReason'
import { account } from '@/common/session'
import { askUser, chooseLine } from '@/platform/ask'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/usePage'

interface VoidMenu {
  /** the account that alone may void the document, once it is known; without this rule anybody may */
  owner?: () => unknown
  /** nothing is left to void: a new document, or one that has ended */
  over?: () => boolean
  /** asks to confirm, or for a reason */
  question: string | (() => string) | ReasonQuestion
  send: (reason: string) => Promise<unknown>
  done?: string
}

/** The menu in the title bar with its one line "作废"; the page closes once that is done. */
export function useVoidMenu({ owner, over, question, send, done = '提交成功' }: VoidMenu) {
  const page = usePage()

  async function ask() {
    if (typeof question === 'object') return askReason(question)
    const text = typeof question === 'string' ? question : question()
    return (await askUser({ type: 'info', text })) ? '' : undefined
  }

  let sending = false
  page.onTitleButton(async () => {
    if (sending || over?.()) return
    if (owner && String(owner() ?? '') !== account().accId) return toast('暂无权限')
    if ((await chooseLine(['作废'], undefined, true)) !== 0) return
    const reason = await ask()
    if (reason === undefined) return
    sending = true
    try {
      await send(reason)
      toast(done, { icon: 'success', ms: 1000 })
      page.leaveAfter(1000)
    } catch (error) {
      sending = false
      throw error
    }
  })
}
