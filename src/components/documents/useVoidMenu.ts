import { askReason, type ReasonQuestion } from '@/components/ask/askReason'
import { useSureSending } from '@/components/useSureSending'
import { tellChange } from '@/common/changes'
import { Refusal } from '@/common/server/server'
import { account } from '@/common/server/session'
import { askUser } from '@/platform/overlays/ask'
import { toast } from '@/platform/overlays/dialogs'
import { usePage } from '@/platform/pages/usePage'
import { useTitleMenu, type MenuLine } from './useTitleMenu'

interface Voiding {
  /** the account that alone may void the document, once it is known; without this rule anybody may */
  owner?: () => unknown
  /** asks to confirm, or for a reason */
  question: string | (() => string) | ReasonQuestion
  send: (reason: string) => Promise<unknown>
  done?: string
  /** of the menu's line */
  text?: string
  /** reads the document anew: a refusal may mean that it has ended already */
  reload?: () => unknown
  /** asks the server whether the document has ended by now: the answer to `send` may have got lost */
  isOver?: () => Promise<boolean>
}

/** The line "作废" of a title menu; the page closes once that is done. */
export function useVoidLine({ owner, question, send, done = '提交成功', text = '作废', reload, isOver }: Voiding): MenuLine {
  const page = usePage()
  const sending = useSureSending<object, string>({
    once: true,
    find: async () => ((await isOver?.()) ? '该单据已结束' : undefined),
    done(told) {
      toast(told, { icon: 'success', ms: 1000 })
      // Whoever left meanwhile looks at a list that was read too early.
      tellChange('documents', {})
      page.leaveAfter(1000)
    },
  })

  async function ask() {
    if (typeof question === 'object') return askReason(question)
    const asked = typeof question === 'string' ? question : question()
    return (await askUser({ type: 'info', text: asked })) ? '' : undefined
  }
  function refuse() {
    const refused = !!owner && String(owner() ?? '') !== account().accId
    if (refused) toast('暂无权限')
    return refused
  }

  return {
    text,
    danger: true,
    refuse,
    async run() {
      if (refuse() || !(await sending.mayGoOn())) return
      const reason = await ask()
      if (reason === undefined) return
      try {
        await sending.send({}, async () => {
          await send(reason)
          return done
        })
      } catch (error) {
        if (error instanceof Refusal && error.reply) {
          void reload?.()
          tellChange('documents', {})
        }
        throw error
      }
    },
  }
}

/** A title menu with that line alone; `over` once nothing is left to void. */
export function useVoidMenu({ over, ...voiding }: Voiding & { over?: () => boolean }) {
  const { reload } = voiding
  const isOver = reload && over && (async () => {
    await reload()
    return over()
  })
  const line = useVoidLine({ isOver, ...voiding })
  return useTitleMenu(() => [!over?.() && line])
}
