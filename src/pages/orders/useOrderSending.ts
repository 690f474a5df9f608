import { useSureSending } from '@/components/useSureSending'
import type { ServerKey } from '@/common/server/catalogue'
import { callServer, Refusal, type CallOptions } from '@/common/server/server'
import { account } from '@/common/server/session'
import type { OrderKind } from '@/domain/orderKinds'
import { toast } from '@/platform/overlays/dialogs'
import { usePage } from '@/platform/pages/usePage'
import { lookOn } from './lookOn'
import type { OrderRecord } from './orderDescription'
import { unanswered } from './orderDrafts'
import { outcomeOf, shows, type SentToOrder, type Texts } from './orderOutcome'

interface OrderSending {
  kind: OrderKind
  formId: string
  /** keeps an open sending beyond the app */
  name?: string
  /** what a record shows of the entries */
  textsOf?(order: OrderRecord, step: unknown): Texts
  /** `ours`: the order shows just what was sent; otherwise it has gone on without that */
  done(ours: boolean, sent: SentToOrder, late: boolean): unknown
}

/** Sends what takes an order on: its end, its next step, or another worker. */
export function useOrderSending({ kind, formId, name, textsOf = () => ({}), done }: OrderSending) {
  const page = usePage()
  const { accId } = account()
  const names = { accid: accId, formtype: kind.formtype, formid: formId }
  const read = (options: CallOptions) => callServer<OrderRecord>('getOneForm_Api', names, { ...options, silent: true, needsData: true })

  const sending = useSureSending<SentToOrder, { ours: boolean }>({
    name,
    once: true,
    async find(sent, options) {
      const order = await read(options)
      return outcomeOf(order, sent, { prefix: kind.prefix, accId, now: textsOf(order, sent.step) })
    },
    done({ ours }, sent, late) {
      if (!ours) toast('工单已有变化，请核对', { ms: 3000 })
      return done(ours, sent, late)
    },
  })

  const stepOf = (order: OrderRecord) => order[`${kind.prefix}currentstep`]

  return {
    ...sending,
    /** Waits for what has to come first: whoever left meanwhile is told that nothing has gone out. */
    async prepared<Result>(preparing: Promise<Result>) {
      try {
        return await preparing
      } catch (error) {
        if (!page.isTop() && account().accId === accId) toast('工单尚未提交，填写内容已保留', { ms: 3000 })
        throw error
      }
    },
    /** `order` as it was when the user decided */
    send: (key: ServerKey, params: object, sent: Omit<SentToOrder, 'step'>, order: OrderRecord, busy?: string) =>
      sending.send({ ...sent, step: stepOf(order) }, async () => {
        await callServer(key, { ...params }, { busy, toastMs: 1000 }).catch((error) => {
          // Whoever leaves now sees in the list what became of it.
          if (error instanceof Refusal && error.failure) lookOn(kind, formId)
          throw error
        })
        return { ours: true }
      }),

    /**
     * What may be saved again at any time: after a lost answer the order tells at once whether it has the entries.
     * False while an earlier save may still turn up and take their place: the draft then has to stay for a while.
     */
    async save(params: object, texts: Texts, order: OrderRecord, busy?: string) {
      try {
        await page.hold(callServer('submitForm_Api', { ...params }, { busy, toastMs: 1000 }))
      } catch (error) {
        if (!(error instanceof Refusal && error.failure)) throw error
        const now = await read({ quiet: true, busy: '核对中' }).catch(() => undefined)
        if (!now || !shows(textsOf(now, stepOf(order)), texts)) {
          unanswered.set(`${kind.formtype}/${formId}`, texts)
          throw error
        }
      }
      return !unanswered.has(`${kind.formtype}/${formId}`)
    },
  }
}
