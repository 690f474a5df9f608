import { computed, ref, shallowRef } from 'vue'
import { leavingFrom } from '@/components/documents/leavingFrom'
import { useFormChecks } from '@/components/form/useFormChecks'
import { storePictures } from '@/components/pictures/storePictures'
import { useDraft } from '@/components/useDraft'
import { useTapGuard } from '@/components/useTapGuard'
import { onChange, tellChange } from '@/common/changes'
import { draftPlace } from '@/common/drafts'
import { askUser } from '@/platform/ask'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/usePage'
import type { StepFlow } from './flow'

/**
 * One step: what was typed here before, else what the server has, else nothing. `gathered` holds the fields
 * of the steps before; which document it is, and whether there is one, only `flow.returned` knows.
 */
export function useStep(flow: StepFlow, number: number, gathered: Record<string, any>) {
  const page = usePage()
  const guard = useTapGuard({ pause: 0 })
  const step = flow.steps[number - 1]!
  const { returned } = flow

  const form = ref<Record<string, any>>()
  const stored = shallowRef<Record<string, any>>()
  const failed = ref(false)
  const { group, name } = flow.draft(number, gathered.storeNo ?? '')
  const draft = useDraft<Record<string, any>>(group, name, { whole: true })

  /** What was sent for one site says nothing about another that is chosen in its place. */
  const storedHere = () => {
    const [sent, chosen] = [stored.value?.storeNo, gathered.storeNo]
    return number > 1 && sent && chosen && String(sent) !== String(chosen) ? undefined : stored.value
  }

  async function show({ anew = false } = {}) {
    const begins = anew || !!step.lay || !draft.waits()
    const begun = step.read(begins ? storedHere() : undefined)
    const values = begins && step.prepare ? await step.prepare(begun, gathered) : begun
    if (anew) draft.drop()
    form.value = values
    draft.follow(form.value!, step.lay ?? ((now, entered) => Object.assign(now, step.read(entered))))
    failed.value = false
  }

  async function load() {
    const waits = draft.waits()
    try {
      if (returned && (!waits || step.lay || number === 1)) {
        stored.value = await returned.read().catch((error) => {
          if (!waits) throw error
        })
      }
      await show()
    } catch (error) {
      failed.value = true
      throw error
    }
  }

  /** Gives up the entries of another time for what the server has. */
  async function startAnew() {
    if (returned) stored.value ??= await returned.read()
    await show({ anew: true })
  }

  const { errors, passes } = useFormChecks(computed(() => form.value ?? {}), step.checks)
  const isLast = computed(() => number === flow.steps.length || !!step.ends?.(form.value ?? {}))
  const confirm = flow.confirm ?? (() => askUser({ type: 'info', title: '提交', text: '确定提交吗？', dismissible: false }))

  const next = guard(async () => {
    if (over || !form.value || !passes()) return
    const gather = () => ({ ...gathered, ...(step.write?.(form.value!) ?? form.value) })
    const sends = isLast.value
    if (sends && !(await confirm(gather()))) return
    await storePictures(form.value, { busy: '加载中' })
    draft.keep()
    if (!sends) page.openPage(flow.pages[number]!, { ...flow.given, submitDic: JSON.stringify(gather()) })
    else if (page.isTop()) await page.hold(send(gather()))
    else toast('申请尚未提交，填写内容已保留')
  })

  async function send(whole: Record<string, any>) {
    if (returned) stored.value ??= await returned.read()
    await flow.send(whole, stored.value)
    sent = true
    // Steps that this document did without may have been filled in on another way through.
    for (let later = number + 1; later <= flow.steps.length; later++) {
      const { group, name } = flow.draft(later, site() ?? '')
      draftPlace(group, name).write()
    }
    tellChange('documents', { kind: flow.kind, storeNo: site() })
    const { after, how } = ending = flow.end(whole)
    if (typeof how === 'object') finished.value = how.list
    else {
      // The page that follows may say so itself.
      toast('提交成功', how ? {} : { ms: after })
      page.after(after, end)
    }
  }

  const site = () => form.value?.storeNo ?? gathered.storeNo ?? stored.value?.storeNo
  let sent = false
  /** the document is no longer with this user */
  let over = false
  let ended = false
  let ending: ReturnType<typeof flow.end> | undefined
  /** says what its button reads, once the step has given way to the good news */
  const finished = ref<string>()
  const leave = () => page.goBack(leavingFrom(flow.pages[0]!) + (flow.closesOpener ? 1 : 0))

  function end() {
    if (ended || !page.isTop()) return
    ended = true
    if (ending?.how) leave()
    else page.openPage('/pages/operateCenter/outletsOpenedSuccess', { title: flow.title })
  }

  onChange('documents', ({ kind, storeNo }) => {
    if (kind !== flow.kind || storeNo === undefined || storeNo !== site()) return
    over = true
    draft.accepted()
  })
  // Another page may have lain on top when its time came.
  page.onShow(() => {
    if (sent && !ended) end()
    else if (over) leave()
  })
  page.onBeforeBack(() => {
    if (sent) end()
    return !sent
  })

  return { finished, leave, form, stored, failed, restored: draft.restored, errors, isLast, load, show, startAnew, next, fill: draft.fill, save: draft.save }
}
