import { computed, ref, watch } from 'vue'
import { askChecked } from '@/components/ask/askChecked'
import { isGiven } from '@/components/form/rows'
import { useFormChecks } from '@/components/form/useFormChecks'
import { customerOrders, orderPast } from '@/components/documents/customerOrders'
import { storePictures } from '@/components/pictures/storePictures'
import { useDraft } from '@/components/useDraft'
import { useLoaded } from '@/components/useLoaded'
import { useSureSending } from '@/components/oldSending'
import { useTapGuard } from '@/components/useTapGuard'
import { tellChange } from '@/common/changes'
import { newestOnly } from '@/common/newestOnly'
import { callServer, Refusal } from '@/common/server'
import type { DocumentItem } from '@/domain/documents'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/usePage'
import { contractMonths, costBasis, emptyDesign, type Design } from './design'
import type { DesignKind } from './designKinds'
import { sumsOf, type Costs } from './price'
import PriceSums from './PriceSums.vue'

/** Where the form's content comes from and what is sent of it. */
export interface DesignSource {
  kind: DesignKind
  /** tells its draft from others */
  draftName: string
  read(): Promise<Design>
  record(form: Design): { design: { contractNo: string }; device: object[] }
  /** what the two questions for the cost are asked with, if not the record */
  costRecord?(form: Design): { design: object; device: object[] }
  costFailure: string
}

export function useDesign({ kind, draftName, read, record, costRecord = record, costFailure }: DesignSource, sent: (order?: DocumentItem) => unknown) {
  const page = usePage()
  const guard = useTapGuard({ pause: 0 })
  const form = ref<Design>(emptyDesign(0))
  let before = ''
  const draft = useDraft<Design>('designDrafts', `${kind.contractType}/${draftName}`)

  const { value: ready, failed, load } = useLoaded(async () => {
    form.value = await read()
    if (form.value.standardAmount !== '') form.value.reckonedFor = costBasis(form.value)
    before = JSON.stringify(form.value)
    draft.follow(form.value)
    if (form.value.ordersBefore) await settle()
    return true
  })

  /** The order that has come of what was sent. */
  async function findOrder() {
    const { storeName, ordersBefore } = form.value
    const { contractNo } = record(form.value).design
    if (contractNo) return orderPast(contractNo, /_design_refuse$/)
    const name = storeName.trim()
    return (await customerOrders(name)).find((order) => order.storeName?.trim() === name && !ordersBefore?.includes(order.processNo))
  }
  const { doubtful, send: sendSurely } = useSureSending<DocumentItem | true>(findOrder)

  /** The form was left, or the app ended, before the server could tell what became of it. */
  async function settle() {
    doubtful.value = true
    const order = await findOrder().catch(() => null)
    if (order === null) return
    doubtful.value = false
    draft.fill({ ordersBefore: null })
    if (!order) return
    toast(`“${form.value.storeName}”的方案此前已提交成功`, { ms: 3000 })
    draft.accepted()
    startAnew()
  }

  function startAnew() {
    draft.drop()
    form.value = JSON.parse(before)
    draft.follow(form.value)
  }

  watch(() => [form.value.baseMonths, form.value.isGive, form.value.giftMonths], () => {
    if (form.value.userType === 1) return
    if (form.value.isGive === 1) form.value.giftMonths = ''
    form.value.months = contractMonths(form.value)
  })

  const cost = useFormChecks<Design>(form, kind.checks.cost)
  const whole = useFormChecks<Design>(form, kind.checks.whole)
  const errors = computed(() => ({ ...cost.errors.value, ...whole.errors.value }))

  const reckoning = ref(false)
  const begin = newestOnly()
  /** The cost on the screen belongs to what was entered before. */
  const isOutdated = computed(() => form.value.standardAmount !== '' && form.value.reckonedFor !== costBasis(form.value))

  async function askCost(busy?: string, failText = '获取公司成本失败') {
    const isNewest = begin()
    const basis = costBasis(form.value)
    const amount = await callServer<number | string | null>('getStandardAmount', costRecord(form.value), { busy, failText })
    // A cost of nothing is one; none at all is a refusal, except for a chain, whose price stands in its contract.
    if (!isGiven(amount) && form.value.userType !== 1) {
      toast(failText)
      throw new Refusal()
    }
    if (isNewest()) Object.assign(form.value, { standardAmount: amount ?? '', reckonedFor: basis })
  }

  async function reckon() {
    if (reckoning.value || !cost.passes()) return
    reckoning.value = true
    try {
      await askCost(undefined, costFailure)
    } finally {
      reckoning.value = false
    }
  }

  /** The server has it: whoever comes back to the form can look at it, and go on. */
  const isSent = ref(false)
  const send = guard(async () => {
    if (isSent.value) return sent()
    if (!doubtful.value && !(await confirm())) return
    const order = await sendSurely(async () => {
      await callServer('conceptualDesignCommit_Api', record(form.value), { busy: '提交中...' })
      return true
    }).finally(() => {
      if (!doubtful.value) form.value.ordersBefore = null
    })
    isSent.value = true
    draft.accepted()
    tellChange('documents', { kind: 'design' })
    sent(order === true ? undefined : order)
  })

  async function confirm() {
    cost.forget()
    if (!whole.passes()) return false
    await askCost('校验中...')
    const [costs, orders] = await Promise.all([
      callServer<Costs>('getStandardAmount1', costRecord(form.value), { busy: '校验中...', failText: '获取公司成本失败', needsData: true }),
      customerOrders(form.value.storeName.trim()),
    ])
    if (!page.isTop()) return false
    if (!(await askChecked({
      title: '重要信息', content: PriceSums, given: { business: form.value.storeTypeName, sums: sumsOf(form.value, costs) },
      warning: '请认真核对以上价格信息。', seconds: 0, ok: '确认提交', cancel: '我再看看',
    }))) return false
    await page.hold(storePictures(form.value, { busy: '加载中' }))
    form.value.ordersBefore = orders.map(({ processNo }) => processNo)
    draft.keep()
    return true
  }

  return { form, ready, failed, load, restored: draft.restored, startAnew, dropDraft: draft.drop, errors, reckon, reckoning, isOutdated, isSent, doubtful, send }
}
