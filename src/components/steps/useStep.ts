import { computed, onScopeDispose, reactive, ref, shallowRef } from 'vue'
import { agrees } from '@/components/agrees'
import { findArrived, type SentDocument } from '@/components/documents/findArrived'
import { layOver, takeSite } from './layOver'
import { leavingFrom } from './leavingFrom'
import { failedChecks } from '@/components/form/fields'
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

/** Which page has shown a step last: an older one of the same document reads anew when the user comes back to it. */
const shownBy = new Map<string, symbol>()
/** How a step was left since the first one opened: whether it still held earlier entries, and none of this visit. */
const leftRestored = new Map<string, boolean>()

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
  const own = flow.draft.step<Fields>(number, gathered.storeNo ?? '')
  /** The stored document couldn't be read: nobody knows what the entries replace. */
  let isBlind = false
  const place: typeof own = {
    read: own.read,
    write: (draft) => own.write(draft && isBlind
      ? { ...draft, changes: Object.fromEntries(Object.entries(draft.changes).filter(([key]) => key in draft.before)), before: {} }
      : draft),
  }
  const draft = useDraftAt<Fields>(place, { whole: flow.draft.whole, take: (now, entries, before) => layOver(step, now, entries, before, true) })
  const nameOf = (at: number) => `${flow.draft.name}/${at}`
  const self = Symbol()
  if (number === 1) flow.steps.forEach((_, index) => leftRestored.delete(nameOf(index + 1)))
  const isNews = leftRestored.get(nameOf(number)) ?? true
  onScopeDispose(() => leftRestored.set(nameOf(number), isNews && draft.restored.value))
  /** `sent`: the server has the document; `taken`: it has ended, or is with somebody else; `left`: this page has done its work */
  const state = ref<'filling' | 'sent' | 'taken' | 'left'>('filling')

  /** Opened from a site, it begins with that one; what was entered for another in its place is over, unless it may be on its way. */
  const isOver = (at: number, { storeNo }: Fields) => at === 1 && flow.site && storeNo && String(storeNo) !== flow.site && !sending.open.value

  /**
   * A step as the server has it, what it tells of the site, and the way to lay earlier entries over both; `whole` is
   * what the steps before hold. When it `sends`, what can't be read now must not go out as it was.
   */
  async function readStep(at: number, whole: Fields, entered: Fields = {}, sends = false) {
    const { read, prepare, site: readSite } = flow.steps[at - 1]
    const sentFor = stored.value?.storeNo
    // What was sent for one site says nothing about another that is chosen in its place.
    const isOther = at > 1 && sentFor && whole.storeNo && String(sentFor) !== String(whole.storeNo)
    const begun = read(isOther ? undefined : stored.value)
    if (at === 1 && flow.site && begun.storeNo === '') begun.storeNo = flow.site
    const now: Fields = JSON.parse(JSON.stringify(prepare ? await prepare(begun, whole) : begun))

    const chosen = (!isOver(at, entered) && entered.storeNo) || now.storeNo || (sends && whole.storeNo)
    const site = !chosen || !readSite ? {} : await readSite(chosen).catch((error) => {
      if (sends || !(entered.storeName || now.storeName)) throw error
      return {}
    })
    // Another one that was chosen is an entry.
    if ((now.storeNo ?? chosen) === chosen) takeSite(now, site)
    const isUnread = !!returned && !stored.value
    function lay(form: Fields, entries: Fields, before?: Fields) {
      if (isOver(at, entries)) return []
      // What couldn't be read has been changed by nobody.
      const waits = layOver(flow.steps[at - 1], form, entries, before, isUnread)
      takeSite(form, site)
      return waits
    }
    return { now, site, lay, isUnread }
  }

  async function show(sends = false) {
    const { now, lay, isUnread } = await readStep(number, gathered, place.read()?.changes, sends)
    const shown = reactive(now)
    draft.follow(shown, lay)
    isBlind = isUnread
    form.value = shown
    failed.value = false
    shownBy.set(nameOf(number), self)
    void sending.resume()
  }

  /** What the earlier steps hold by now; nothing when the user has to see to one of them first. */
  async function gatherAnew() {
    let whole: Fields = { ...flow.begin }
    for (const [index, earlier] of flow.steps.slice(0, number - 1).entries()) {
      const at = index + 1
      const { changes, before } = flow.draft.step<Fields>(at, whole.storeNo ?? '').read() ?? {}
      const { now, site, lay } = await readStep(at, whole, changes, true)
      const fields: Fields = { ...whole, ...now }
      takeSite(fields, site)
      const waits = changes ? lay(fields, changes, before) : []
      const isOther = String(fields.storeNo) !== String(gathered.storeNo)
      if (isOther || waits.length || earlier.ends?.(fields) || failedChecks(earlier.checks, fields).length) {
        shownBy.delete(nameOf(at))
        toast(`“${earlier.name}”一步的内容已有变化，请返回核对`, { ms: 3000 })
        return undefined
      }
      whole = { ...whole, ...(earlier.write?.(fields) ?? fields) }
    }
    return whole
  }

  /** Right before it is sent: others, or another page, may have changed any part of it since this one was opened. */
  async function renew() {
    await readStored()
    const whole = await gatherAnew()
    if (!whole) return false
    gathered = whole
    const facts = () => JSON.stringify(step.facts?.(form.value!))
    const seen = facts()
    if (!(await draft.renew(() => show(true)))) return false
    if (facts() === seen) return page.isTop() && passes()
    toast('网点设备已有变化，请核对后再提交', { ms: 3000 })
    return false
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
    flow.draft.drop(number)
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
    // Whoever leaves a step where entries wait has to say which ones are meant.
    if ((isLast.value || draft.waiting.value) && !(await page.hold(renew()))) return
    const gather = () => ({ ...gathered, ...(step.write?.(form.value!) ?? form.value) })
    const sends = isLast.value
    if (sends && !(await confirm(gather()))) return
    await storePictures({ gathered, form: form.value }, { busy: '加载中' })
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
  page.onShow(() => {
    if (state.value === 'filling' && form.value && shownBy.get(nameOf(number)) !== self) {
      form.value = undefined
      return load()
    }
    // Another page may have lain on top when its time came.
    goOn()
  })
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
    waiting: draft.waiting,
    takeWaiting: draft.takeWaiting,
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
