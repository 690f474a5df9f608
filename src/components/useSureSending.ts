import { ref } from 'vue'
import { draftPlace } from '@/common/kept/drafts'
import { Refusal, type CallOptions } from '@/common/server/server'
import { askUser } from '@/platform/overlays/ask'
import { toast } from '@/platform/overlays/dialogs'
import { onReturn } from '@/platform/onReturn'
import { usePage } from '@/platform/pages/usePage'

interface Sending<Sent, Found> {
  /** Keeps the note of what was sent beyond the page and the app. Not needed where a record, read anew, tells how it stands. */
  name?: string
  /** Asks the server for what proves that this very sending has arrived: the like of it may be there from somebody else. */
  find(sent: Sent, options: CallOptions): Promise<Found | undefined>
  /** A record takes this but once, so nothing can be there twice: to tap again is word enough. */
  once?: boolean
  /** The server has it for certain; `late` when that was found out after the answer had got lost. */
  done(found: Found, sent: Sent, late: boolean): unknown
}

/** Whether both say the same of what the user has entered, whatever was known beside it. */
function isAlike(one: object, other: object) {
  const textOf = (sent: object) => JSON.stringify(sent, (key, value) => (key === 'before' || key === 'unchanged' ? undefined : value))
  return textOf(one) === textOf(other)
}

/** after a lost answer; a slow server may still be at work */
const looksAfter = [3000, 8000, 20_000, 45_000, 90_000]

/**
 * For what must not be done twice. Only a refusal proves that it has not arrived, and only `find` that it has;
 * until then it stays open, nothing is sent again without the user's word, and the entries stay as they were sent.
 */
export function useSureSending<Sent extends object = object, Found = unknown>({ name, find, once, done }: Sending<Sent, Found>) {
  const page = usePage()
  const place = name === undefined ? undefined : draftPlace<Sent>('openSendings', name)
  let sent = place?.read()?.changes as Sent | undefined
  /** nobody knows yet what became of the last sending */
  const open = ref(!!sent)
  /** One that the user no longer waits for, and sends again: it may arrive all the same, also once the app has ended. */
  const earlierPlace = name === undefined || once ? undefined : draftPlace<Sent>('openSendings', `${name}/earlier`)
  const earlier = () => earlierPlace?.read()?.changes as Sent | undefined
  let sentHere = false
  let looking: Promise<boolean> | undefined
  let stops: (() => void)[] = []
  /** `done` may need the form's entries, which come with `resume` */
  let formReady = !sent
  /** whether to send again, while that is asked */
  let question: AbortController | undefined

  function close() {
    sent = undefined
    open.value = false
    place?.write()
    question?.abort()
    stops.forEach((stop) => stop())
    stops = []
  }

  /** The server has the last one, or the user has given it up: nothing before it matters any more. */
  function end() {
    close()
    earlierPlace?.write()
  }

  /** Tells whether it has arrived, once `done` has seen to it. */
  function look(options: CallOptions) {
    looking ??= (async () => {
      const asked = sent
      const found = asked && (await find(asked, options))
      if (found === undefined || sent !== asked) return false
      end()
      await done(found, asked!, true)
      return true
    })().finally(() => (looking = undefined))
    return looking
  }
  const lookQuietly = () => (open.value && formReady && !page.gone ? look({ quiet: true }).catch(() => false) : Promise.resolve(false))
  page.onShow(() => {
    recall()
    return lookQuietly()
  })
  onReturn(lookQuietly)

  function lookOn() {
    stops.forEach((stop) => stop())
    stops = looksAfter.map((ms) => page.after(ms, lookQuietly))
  }

  /** Another page of the same document may have sent it meanwhile, or learnt what became of it. */
  function recall() {
    const now = place?.read()?.changes as Sent | undefined
    if (now && !sent) {
      sent = now
      open.value = true
      lookOn()
    } else if (!now && open.value && place) close()
  }

  /** `missing`: the server has been asked and knows nothing of it. */
  async function wantsAgain(missing: boolean) {
    question = new AbortController()
    return page.isTop() && askUser({
      title: '上次提交的结果尚未确认',
      text: `${missing ? '目前没有查到上次提交的内容，它可能仍在处理中。' : '暂时无法核对上次提交的内容。'}重新提交可能会重复。`,
      ok: '重新提交', cancel: '稍后再看', dismissible: false, until: question.signal,
    })
  }

  /** Whether the earlier one has turned up since, and the user leaves it at that. */
  async function hasEarlier(what: Sent) {
    const asked = earlier()
    if (!asked) return false
    let found: Found | undefined
    try {
      found = await find(asked, { busy: '核对中', silent: true })
    } catch (error) {
      // A network that brings no answer now would lose this one as well.
      if ((error instanceof Refusal && error.failure) || !(await wantsAgain(false))) throw error
    }
    if (found === undefined) return false
    earlierPlace?.write()
    if (!isAlike(what, asked) && (await askUser({
      title: '上次提交的内容已提交成功', text: '您后来修改了内容，是否将修改后的内容再提交一份？', ok: '再次提交', cancel: '不再提交', dismissible: false,
    }))) return false
    await done(found, asked, true)
    return true
  }

  async function send(what: Sent, action: () => Promise<Found>) {
    sentHere = true
    if (await hasEarlier(what)) return
    sent = what
    place?.write({ changes: what, before: {}, since: Date.now() })
    // What a phone without network sends has never left it.
    const wasOffline = !navigator.onLine
    let answer: Found
    try {
      answer = await action()
    } catch (error) {
      const { failure, reply } = error instanceof Refusal ? error : {}
      const isOpen = failure ? !(wasOffline && failure.kind === 'offline') : Number(reply?.code) === 200
      if (!isOpen) {
        close()
        const asked = earlier()
        const found = asked && (await find(asked, { quiet: true }).catch(() => undefined))
        if (found === undefined) throw error
        earlierPlace?.write()
        return void (await done(found, asked!, true))
      }
      open.value = true
      if (await look({ busy: '核对中' }).catch(() => false)) return
      lookOn()
      toast('没有收到答复，尚未确认是否提交成功', { ms: 3000 })
      throw error
    }
    end()
    await done(answer, what, false)
  }

  return {
    open,
    /** what was sent last, as long as nobody knows what became of it */
    sent: () => sent ?? earlier(),
    /** false for a page that was opened after the sending: its user may have come for a new one */
    sentHere: () => sentHere,
    /** For a form that is opened again, as soon as its entries are there: what was open when it was left is asked for. */
    async resume() {
      formReady = true
      if (!open.value) return false
      lookOn()
      return lookQuietly()
    },
    /** for a user who asks */
    async lookAgain() {
      if (!(await look({ busy: '核对中' }))) toast('暂未查到，可能仍在处理中')
    },
    /**
     * To be asked before anything is sent again: true when nothing is open, or when the user wants to send again
     * although it may then be there twice.
     */
    async mayGoOn() {
      if (!open.value) return true
      const arrived = await look({ busy: '核对中' }).catch(() => undefined)
      if (arrived) return false
      const again = once || (await wantsAgain(arrived === false))
      // What turns up meanwhile takes the question back.
      if (!again || !open.value) return false
      earlierPlace?.write({ changes: sent!, before: {}, since: Date.now() })
      close()
      return true
    },
    /** For a user who has something else to send: `startAnew` clears the form. */
    async giveUp(startAnew: () => unknown) {
      question = new AbortController()
      const gaveUp = await askUser({
        title: '放弃上次提交', text: '上次提交可能已经送达，放弃不会撤回它，只清除这里填写的内容。确定放弃吗？', ok: '放弃', dismissible: false, until: question.signal,
      })
      if (!gaveUp || !open.value) return
      end()
      await startAnew()
    },
    /** `what` is all that `find` needs to know it again. Ends after `done`, or throws. */
    send: (what: Sent, action: () => Promise<Found>) => page.hold(send(what, action)),
  }
}
