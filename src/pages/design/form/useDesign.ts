import { computed, ref, watch } from 'vue'
import { askChecked } from '@/components/ask/askChecked'
import { isGiven } from '@/components/form/rows'
import { useFormChecks } from '@/components/form/useFormChecks'
import { customerOrders } from '@/components/designs/customerOrders'
import { readDesign } from '@/components/designs/storedDesign'
import { storePictures } from '@/components/pictures/storePictures'
import { useDraft } from '@/components/useDraft'
import { useLoaded } from '@/components/useLoaded'
import { useSureSending } from '@/components/useSureSending'
import { useTapGuard } from '@/components/useTapGuard'
import { tellChange } from '@/common/changes'
import { draftPlace } from '@/common/kept/drafts'
import { newestOnly } from '@/common/newestOnly'
import { callServer, Refusal } from '@/common/server/server'
import type { DocumentItem } from '@/domain/documents'
import { showWaiting, toast } from '@/platform/overlays/dialogs'
import { usePage } from '@/platform/pages/usePage'
import { contractMonths, costBasis, emptyDesign, layDesign, type Design } from './design'
import type { DesignKind } from './designKinds'
import { isStored, type DesignRecord } from './designRecord'
import { sumsOf, type Costs } from './price'
import PriceSums from './PriceSums.vue'

/** What is known of a design that has been sent. */
interface Sent extends DesignRecord {
  /** the account's orders of this name that were there before */
  before?: string[]
  /** one that had come back goes out just as it was */
  unchanged?: boolean
}
const hasComeBack = ({ processStepCode }: DocumentItem) => processStepCode.endsWith('_design_refuse')

/** Where the form's content comes from and what is sent of it. */
export interface DesignTask {
  kind: DesignKind
  /** tells its draft from others */
  draftName: string
  read(): Promise<Design>
  record(form: Design): DesignRecord
  /** what the two questions for the cost are asked with, if not the record */
  costRecord?(form: Design): { design: object; device: object[] }
  costFailure: string
}

export function useDesign({ kind, draftName, read, record, costRecord = record, costFailure }: DesignTask, sent: (order?: DocumentItem) => unknown) {
  const page = usePage()
  const guard = useTapGuard({ pause: 0 })
  const form = ref<Design>(emptyDesign(0))
  const name = `${kind.contractType}/${draftName}`
  const draft = useDraft<Design>('designDrafts', name)
  /** of devices that were put together and not taken over yet: they end with the design */
  const listDraft = `design/${name}`
  const dropList = () => void draftPlace('editorDrafts', listDraft).write()

  const { value: ready, failed, load } = useLoaded(async () => {
    form.value = await read()
    if (form.value.standardAmount !== '') form.value.reckonedFor = costBasis(form.value)
    draft.follow(form.value, layDesign)
    void sending.resume()
    return true
  })

  function startAnew() {
    draft.startAnew()
    dropList()
    cost.forget()
    whole.forget()
  }
  function dropDraft() {
    draft.drop()
    dropList()
  }

  /** The server has it: whoever comes back to the form can look at it, and go on. */
  const isSent = ref(false)
  const sending = useSureSending<Sent, DocumentItem | true>({
    name: `design/${name}`,
    async find({ before, unchanged, ...record }, options) {
      const { contractNo, storeName = '' } = record.design
      const shop = storeName.trim()
      const orders = (await customerOrders(contractNo || shop, options)).filter((order) => contractNo
        ? order.processNo === contractNo && !(unchanged && hasComeBack(order))
        : order.storeName?.trim() === shop && before && !before.includes(order.processNo))
      for (const order of orders) if (isStored(record, await readDesign({ contractNo: order.processNo }, options))) return order
      return undefined
    },
    done(order, { design }, late) {
      tellChange('documents', { kind: 'design' })
      const found = order === true ? undefined : order
      if (late && !sending.sentHere()) {
        // Whoever opens the form later wants to fill in another one, or to see why this one came back.
        if (found && hasComeBack(found)) {
          dropDraft()
          return load()
        }
        if (kind.contractType === 'create' && !design.contractNo) {
          startAnew()
          return toast(`“${design.storeName}”的方案此前已提交成功`, { ms: 3000 })
        }
      }
      isSent.value = true
      draft.accepted()
      dropList()
      return sent(found)
    },
  })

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
    const amount = await callServer<number | string>('getStandardAmount', costRecord(form.value), { busy, failText })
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

  /** Others may have stored this design, or changed its site, since it was opened; of a new one nobody else knows. */
  async function renew() {
    if (kind.contractType === 'create' && !record(form.value).design.contractNo) return true
    return draft.renew(() => load().finally(showWaiting('加载中')))
  }

  const send = guard(async () => {
    if (isSent.value) return sent()
    if (!(await sending.mayGoOn()) || !(await page.hold(renew()))) return
    if (!(await confirm())) return
    await page.hold(storePictures(form.value, { busy: '加载中' }))
    draft.keep()
    const what = record(form.value)
    const known = await page.hold(whatIsThere(what))
    await sending.send({ ...what, ...known }, async () => {
      await callServer('conceptualDesignCommit_Api', { ...what }, { busy: '提交中...' })
      return true
    })
  })

  /** Without it nothing could prove later that the design has arrived. */
  async function whatIsThere(what: DesignRecord): Promise<Pick<Sent, 'before' | 'unchanged'>> {
    const { contractNo, storeName = '' } = what.design
    const options = { busy: '加载中' }
    if (contractNo) return { unchanged: isStored(what, await readDesign({ contractNo }, options)) }
    return { before: (await customerOrders(storeName.trim(), options)).map(({ processNo }) => processNo) }
  }

  async function confirm() {
    cost.forget()
    if (!whole.passes()) return false
    await askCost('校验中...')
    const costs = await callServer<Costs>('getStandardAmount1', costRecord(form.value), { busy: '校验中...', failText: '获取公司成本失败', needsData: true })
    return page.isTop() && askChecked({
      title: '重要信息', content: PriceSums, given: { business: form.value.storeTypeName, sums: sumsOf(form.value, costs) },
      warning: '请认真核对以上价格信息。', seconds: 0, ok: '确认提交', cancel: '我再看看',
    })
  }

  return {
    form, ready, failed, load, restored: draft.restored, waiting: draft.waiting, takeWaiting: draft.takeWaiting, startAnew, dropDraft, listDraft, dropList,
    errors, reckon, reckoning, isOutdated, isSent, open: sending.open, lookAgain: sending.lookAgain, giveUp: () => sending.giveUp(startAnew), send,
  }
}
