import { computed, ref } from 'vue'
import { isGiven } from '@/components/form/rows'
import { fullMoney } from '@/components/form/units'
import { useLoaded } from '@/components/useLoaded'
import { cents } from '@/common/format/money'
import { callServer } from '@/common/server/server'
import { showWaiting, toast } from '@/platform/overlays/dialogs'
import type { PaymentRecord } from '../paymentRecord'

interface Preview {
  offsetAmount: string
  payment: PaymentRecord
}

/** what was owed before the deduction that the sum knows */
const gross = ({ offsetAmount, payment }: Preview) => cents(payment.paymentAmount) + cents(offsetAmount)

/** What orders cost with exactly the deduction that was typed, as the server reckons it. */
export function useDeduction(orderNos: string[], customerNo: string) {
  const typed = ref('')
  /** the deduction that was looked at last */
  const checked = ref('')
  /** what may be deducted; nothing as long as the server hasn't told */
  const balance = ref<string | number>()

  const { value: preview, failed, load } = useLoaded(async (): Promise<Preview> => {
    const offsetAmount = typed.value
    return { offsetAmount, payment: await callServer<PaymentRecord>('queryPaymentInfo', { orderNos, offsetAmount }, { needsData: true }) }
  })
  let underWay: Promise<unknown> | undefined
  function reckon() {
    const run: Promise<unknown> = load().finally(() => underWay === run && (underWay = undefined))
    underWay = run
    return run
  }

  const isFor = (offset: string) => !!preview.value && cents(preview.value.offsetAmount) === cents(offset)
  const payment = computed(() => preview.value?.payment)
  /** none while the one for a new deduction is on its way */
  const sum = computed(() => (isFor(checked.value) ? payment.value?.paymentAmount : undefined))

  async function loadBalance() {
    const found = await callServer<string | number | undefined>('customerBalance', { customerNo })
    balance.value = Number(found) ? found! : 0
    if (!Number(found) && !typed.value) checked.value = typed.value = '0.00'
  }

  function refuse(text: string) {
    toast(text)
    typed.value = '0.00'
  }

  /** Looks at a deduction once it has been typed; an unchanged one was looked at before. */
  function check() {
    const wanted = (typed.value = fullMoney(typed.value) || '0.00')
    const isCovered = balance.value === undefined || cents(wanted) <= cents(balance.value)
    // The balance may have been used up since.
    if (isCovered && wanted === checked.value && (underWay || isFor(wanted))) return true
    if (!isCovered) refuse(`输入抵扣额不能大于${balance.value}`)
    else if (preview.value && cents(wanted) > gross(preview.value)) refuse('输入抵扣额不能大于支付金额')
    checked.value = typed.value
    void reckon()
    return typed.value === wanted
  }

  /** The sum that the user has agreed to by a tap; nothing while it is unknown, or other than the page let expect. */
  async function agreed() {
    const seen = preview.value
    const hadNoSum = !underWay && sum.value === undefined
    if ((typed.value || checked.value) && !check()) return undefined
    if (!isFor(typed.value)) {
      const stopWaiting = showWaiting('加载中')
      await (underWay ?? reckon()).finally(stopWaiting)
    }
    const now = preview.value
    if (!now || !isFor(typed.value)) return undefined
    if (hadNoSum || !isGiven(sum.value)) toast('请核对付款金额后再提交')
    else if (seen && gross(seen) !== gross(now)) toast('付款金额已变化，请核对后再提交', { ms: 3000 })
    else return { offsetAmount: typed.value, amount: now.payment.paymentAmount }
    return undefined
  }

  return {
    typed, balance, preview, payment, sum, failed, check, agreed,
    /** Reads both anew: a refused payment may mean that either has changed. */
    refresh: () => Promise.all([loadBalance(), reckon()]),
    /** Reads what is still missing. */
    retry: () => Promise.all([balance.value === undefined && loadBalance(), reckon()]),
  }
}
