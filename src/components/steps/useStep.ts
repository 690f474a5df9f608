import { computed, ref, shallowRef } from 'vue'
import { agrees } from '@/components/agrees'
import { findArrived, type SentDocument } from '@/components/documents/findArrived'
import { leavingFrom } from './leavingFrom'
import { useFormChecks } from '@/components/form/useFormChecks'
import { storePictures } from '@/components/pictures/storePictures'
import { useDraftAt } from '@/components/useDraft'
import { useSureSending } from '@/components/useSureSending'
import { useTapGuard } from '@/components/useTapGuard'
import { onChange, tellChange } from '@/common/changes'
import { Refusal, type CallOptions } from '@/common/server/server'
import { askUser } from '@/platform/overlays/ask'
import { toast } from '@/platform/overlays/dialogs'
import { usePage } from '@/platform/pages/usePage'
import type { StepFlow } from './flow'

type Fields = Record<string, any>

/** The last step of each document that was shown since its first page opened: what is there from then on is no news. */
const shownSteps = new Map<string, number>()

function isFirstShown(name: string, number: number) {
  const first = number === 1 || number > (shownSteps.get(name) ?? 0)
  if (first) shownSteps.set(name, number)
  return first
}

/**
 * One step: what the server has, or nothing, and over it what was typed here before. `gathered` holds the fields
 * of the steps before; which document it is, and whether there is one, only `flow.returned` knows.
 */
export function useStep(flow: StepFlow, number: number, gathered: Fields) {
  const page = usePage()
  const guard = useTapGuard({ pause: 0 })
  const step = flow.steps[number - 1]
  const { returned, arrival } = flow

  const form = ref<Fields>()
  const stored = shallowRef<Fields>()
  const failed = ref(false)
  const draft = useDraftAt<Fields>(flow.draft.step(number, gathered.storeNo ?? ''), { whole: flow.draft.whole })
  const isNews = isFirstShown(flow.draft.name, number)
  /** `sent`: the server has the document; `taken`: it has ended, or is with somebody else; `left`: this page has done its work */
  const state = ref<'filling' | 'sent' | 'taken' | 'left'>('filling')

  /** What was sent for one site says nothing about another that is chosen in its place. */
  const storedHere = () => {
    const [sent, chosen] = [stored.value?.storeNo, gathered.storeNo]
    return number > 1 && sent && chosen && String(sent) !== String(chosen) ? undefined : stored.value
  }

  function lay(now: Fields, entered: Fields) {
    // Opened from a site, it begins with that one; what was entered for another in its place is over, unless it may be on its way.
    if (number === 1 && flow.site && entered.storeNo && entered.storeNo !== flow.site && !sending.open.value) return
    if (step.lay) return void step.lay(now, entered)
    for (const [key, value] of Object.entries(step.read(entered))) if (key in entered) now[key] = value
  }

  async function show() {
    const begun = step.read(storedHere())
    form.value = step.prepare ? await step.prepare(begun, gathered) : begun
    draft.follow(form.value!, lay)
    failed.value = false
    void sending.resume()
  }

  const readStored = async (options?: CallOptions) => void (stored.value = await returned?.read(options))

  async function load() {
    try {
      await readStored()
      await show()
    } catch (error) {
      failed.value = true
      throw error
    }
  }

  let wentOn = false
  /** The steps before have been looked at; what follows rests on what is given up here. */
  async function startAnew() {
    // By now the later steps may hold what was entered a moment ago.
    if (!wentOn || (await askUser({ type: 'info', text: '后面各步填写的内容会一并放弃，确定放弃吗？' }))) clear()
  }

  function clear() {
    draft.startAnew()
    forget()
    flow.draft.drop(number + 1)
  }

  function endDraft() {
    draft.accepted()
    flow.draft.drop()
  }

  const sending = useSureSending<SentDocument, { isBack?: boolean }>({
    name: flow.draft.name,
    once: !!returned,
    find: (document, options) =>
      findArrived(document, { sent: (how) => arrival.sent(document.whole, how, !!returned), read: arrival.read, returned: returned?.read }, options),
    done({ isBack }, { whole }, late) {
      if (isBack) {
        // It has been looked at meanwhile, and waits to be put right.
        endDraft()
        return load()
      }
      ending = flow.end(whole)
      state.value = 'sent'
      endDraft()
      tellChange('documents', { kind: flow.kind, storeNo: whole.storeNo ?? site() })
      const { follows, after = 0 } = ending
      // What stands in place of the step says so itself, and so may the page that follows.
      if (late) toast('上次提交的内容已提交成功', { ms: 3000 })
      else if (follows !== 'list') toast('提交成功', follows === 'leave' ? {} : { ms: after })
      if (follows !== 'list') page.after(after, goOn)
    },
  })

  const { errors, passes, forget } = useFormChecks(computed(() => form.value ?? {}), step.checks)
  const isLast = computed(() => number === flow.steps.length || !!step.ends?.(form.value ?? {}))
  const confirm = flow.confirm ?? (() => askUser({ type: 'info', title: '提交', text: '确定提交吗？', dismissible: false }))

  const next = guard(async () => {
    if (state.value !== 'filling' || !form.value || !(await sending.mayGoOn()) || !passes()) return
    const gather = () => ({ ...gathered, ...(step.write?.(form.value!) ?? form.value) })
    const sends = isLast.value
    if (sends && !(await confirm(gather()))) return
    await storePictures(form.value, { busy: '加载中' })
    draft.keep()
    if (!sends) {
      wentOn = true
      page.openPage(flow.pages[number], { ...flow.given, submitDic: JSON.stringify(gather()) })
    } else if (page.isTop()) await page.hold(send(gather()))
    else toast('申请尚未提交，填写内容已保留')
  })

  async function send(whole: Fields) {
    if (returned && !stored.value) await readStored()
    // Without it nothing could prove later that it has arrived.
    const before = await arrival.sent(whole, { busy: '加载中' }, !!returned)
    try {
      await sending.send({ whole, before, unchanged: agrees(whole, stored.value) }, async () => {
        await flow.send(whole, stored.value)
        return {}
      })
    } catch (error) {
      // Somebody else may have ended it meanwhile.
      if (returned && error instanceof Refusal && error.reply) void reload({ quiet: true })
      throw error
    }
  }

  /** A document that has ended takes its entries along. */
  async function reload(options?: CallOptions) {
    await readStored(options)
    if (!stored.value?.finish || state.value !== 'filling') return
    state.value = 'taken'
    endDraft()
    page.after(1000, goOn)
  }

  let ending: ReturnType<typeof flow.end> | undefined
  function leave() {
    state.value = 'left'
    page.goBack(leavingFrom(flow.pages[0]) + (flow.closesOpener ? 1 : 0))
  }
  function goOn() {
    if (!page.isTop() || !['sent', 'taken'].includes(state.value)) return
    if (state.value === 'taken' || ending!.follows !== 'successPage') return leave()
    state.value = 'left'
    page.openPage('/pages/operateCenter/outletsOpenedSuccess', { title: flow.title })
  }

  const site = () => form.value?.storeNo ?? gathered.storeNo ?? stored.value?.storeNo
  onChange('documents', ({ kind, storeNo }) => {
    if (state.value === 'filling' && kind === flow.kind && storeNo !== undefined && storeNo === site()) state.value = 'taken'
  })
  // Another page may have lain on top when its time came.
  page.onShow(goOn)
  page.onBeforeBack(() => {
    if (state.value !== 'sent') return true
    goOn()
    return false
  })

  return {
    form, stored, failed, errors, isLast, load, show, startAnew, next, leave,
    open: sending.open,
    lookAgain: sending.lookAgain,
    giveUp: () => sending.giveUp(clear),
    restored: computed(() => isNews && draft.restored.value),
    isFilling: computed(() => state.value === 'filling'),
    /** the good news stand in place of the step */
    showsEnd: computed(() => state.value === 'sent' && ending?.follows === 'list'),
    /** after its void was tried */
    reload: () => reload(),
    endDraft,
    fill: draft.fill,
    save: draft.save,
  }
}
