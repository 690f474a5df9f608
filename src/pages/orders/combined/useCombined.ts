import { computed, ref, shallowRef } from 'vue'
import type { Option } from '@/components/form/rows'
import { useFormChecks } from '@/components/form/useFormChecks'
import { uploadPictures } from '@/components/pictures/uploadPictures'
import { useDraft } from '@/components/useDraft'
import { useTapGuard } from '@/components/useTapGuard'
import { tellChange } from '@/common/changes'
import { isStoredPicture } from '@/common/server/environment'
import { callServer, Refusal, type CallOptions } from '@/common/server/server'
import { account } from '@/common/server/session'
import { showWaiting, toast } from '@/platform/overlays/dialogs'
import { usePage } from '@/platform/pages/usePage'
import type { OrderRecord, Photo } from '../orderDescription'
import { differs, layEntries, layOverOrder, takeEntries, unanswered } from '../orderDrafts'
import { shows, textOf, type Texts } from '../orderOutcome'
import { useOrderSending } from '../useOrderSending'
import { combinedMode } from './combinedMode'
import { executorIds, readCombined, type CombinedDescription, type CombinedForm } from './combinedDescription'

/** One order on the page that carries it through all its steps. */
export function useCombined(description: CombinedDescription, formId: string) {
  const { kind, steps, codes, saved } = description
  const page = usePage()
  const guard = useTapGuard()
  const me = account()
  const order = shallowRef<OrderRecord>()
  const form = ref<CombinedForm>()
  /** what the worker had entered when others took the order on */
  const unsent = shallowRef<CombinedForm>()
  const causes = shallowRef<Option[]>([])
  const failed = ref(false)
  const mode = computed(() => combinedMode(order.value ?? {}, kind, me.accId, steps.length))
  /** An order at an unknown step can't be filled in: its first step then tells what is missing. */
  const place = () => Math.max(mode.value.editable - 1, 0)

  // What was entered into one step says nothing about the next.
  const drafts = steps.map((_, index) => useDraft<CombinedForm>('orderDrafts', `combined/${kind.formtype}/${formId}/${index + 1}`, { take: takeEntries }))
  const draft = () => drafts[place()]
  const restored = computed(() => !!mode.value.editable && draft().restored.value)
  const waiting = computed(() => (mode.value.editable ? draft().waiting.value : undefined))

  const names = { formid: formId, formtype: kind.formtype, accid: me.accId }
  const readOrder = (options?: CallOptions) => callServer<OrderRecord>('getOneForm_Api', names, { busy: '加载中', needsData: true, ...options })

  function show(record: OrderRecord) {
    order.value = record
    form.value = readCombined(description, record, causes.value)
    unsent.value = undefined
    if (mode.value.editable) {
      draft().follow(form.value, (now, changes, before) => layOverOrder(now, changes, before, unanswered.get(`${kind.formtype}/${formId}`)))
    } else {
      const entered = readCombined(description, record, causes.value)
      drafts.at(-1)!.follow(entered, layEntries)
      if (differs(entered, form.value)) unsent.value = entered
    }
  }

  async function load() {
    failed.value = false
    try {
      if (description.loadCauses && !causes.value.length) causes.value = await description.loadCauses()
      show(await readOrder())
      void sending.resume()
    } catch (error) {
      failed.value = true
      throw error
    }
  }

  /** What a record of the order shows of a step's entries. */
  function textsOf(values: CombinedForm, step: number): Texts {
    const fields = steps[step - 1].fields(causes.value).filter(({ key, readonly }) => key !== 'executors' && !readonly)
    return Object.fromEntries(fields.map(({ key }) => [key, textOf(values[key])]))
  }

  const hasMovedOn = (now: OrderRecord) =>
    ['currentstep', 'currentrole', 'formStat'].some((stem) => now[kind.prefix + stem] !== order.value![kind.prefix + stem])

  const leave = () => page.after(1000, () => page.switchTab('/pages/index/index'))
  const tell = () => tellChange('orders', { formtype: kind.formtype, how: 'reload' })

  const sending = useOrderSending({
    kind, formId, name: `combined/${kind.formtype}/${formId}`,
    textsOf: (record, step) => textsOf(readCombined(description, record, causes.value), Number(step)),
    async done(ours, { step, to, texts }, late) {
      const place = Number(step)
      // Whoever went on writing meanwhile keeps that.
      const entered = unsent.value ?? (place === mode.value.editable ? form.value : undefined)
      const isSame = !entered || shows(textsOf(entered, place), texts)
      if (ours && isSame) drafts[place - 1].accepted()
      if (ours) toast(!isSame ? '工单已按上次提交的内容处理' : to === undefined ? '处理成功' : place === 1 ? '派单成功' : '提交成功', { ms: 1000, icon: 'success' })
      tell()
      if (late) show(await readOrder())
      else leave()
    },
  })

  /** The entries over the order as it is now, right before they are sent; false when they can't be. */
  function renew() {
    const [step, own] = [mode.value.editable, draft()]
    return own.renew(async () => {
      show(await readOrder())
      if (mode.value.editable !== step) toast('工单已有变化，请核对', { ms: 3000 })
      if (mode.value.editable !== step || (own.waiting.value && !page.isTop())) throw new Refusal()
    })
  }

  async function post(finishing: boolean, [subtype, operate, isover]: string[]) {
    if (!(await sending.prepared(renew()))) return
    // Photos that waited for the user's word have come into the form only now.
    await sending.prepared(storePhotos())
    if (finishing && !passes()) return
    const step = mode.value.editable
    const record = steps[step - 1].record({ formId, order: order.value!, form: form.value!, me, finishing, now: new Date() })
    // A sign-in, perhaps a colleague's, is no part of this page, and stays.
    for (const field of [`${kind.prefix}gpsx`, `${kind.prefix}gpsy`]) record[field] ||= order.value![field] ?? ''
    const params = { ...names, subtype, isover, operate, formjson: record }
    const texts = textsOf(form.value!, step)
    try {
      if (finishing || step < steps.length) {
        await sending.send('submitForm_Api', params, { texts, ...(!finishing && { to: executorIds(form.value!) }) }, order.value!, '加载中')
      } else {
        if (await sending.save(params, texts, order.value!, '加载中')) draft().accepted()
        else draft().acceptedInDoubt()
        toast(saved, { ms: 1000, icon: 'success' })
        tell()
        leave()
      }
    } catch (error) {
      // A colleague may have been faster. The reason stays in sight meanwhile.
      if (error instanceof Refusal && error.reply && !page.gone) {
        const now = await readOrder({ busy: undefined, quiet: true })
        if (hasMovedOn(now)) show(now)
      }
      throw error
    }
  }

  const checks = steps.map((step) => useFormChecks(() => form.value!, step.checks))
  const errors = computed(() => checks[place()].errors.value)
  const passes = () => checks[place()].passes()

  /** Dispatches the order, or forwards it. */
  const passOn = guard(async () => {
    if (passes() && (await sending.mayGoOn())) await post(false, ['0', '0', '0'])
  })

  /** One after the other, each in its place: those that have arrived stay when the next one doesn't. */
  async function storePhotos() {
    const { photos, zone } = form.value!
    const places: [Photo | undefined, string][] = [...photos.map((photo, place): [Photo, string] => [photo, `图片${place + 1}`]), [zone, '防区图']]
    const ready = showWaiting('加载中')
    try {
      for (const [photo, name] of places) {
        if (!photo?.path || isStoredPicture(photo.path)) continue
        const [stored] = await uploadPictures([photo.path], { paddedTime: true }).catch((error) => {
          if (error instanceof Refusal && account().accId === me.accId) toast(`${name}上传失败，请重新上传`, { ms: 1000 })
          throw error
        })
        Object.assign(photo, { path: stored!.url, time: stored!.creatTime ?? '' })
      }
    } finally {
      ready()
    }
  }

  const handle = (finishing: boolean) => guard(async () => {
    if (!(await sending.mayGoOn())) return
    await sending.prepared(storePhotos())
    // Whoever left meanwhile has sent it all the same, but not for another account.
    if (account().accId !== me.accId || (finishing && !passes())) return
    await post(finishing, finishing ? codes.finish : codes.save)
  })

  return { order, form, unsent, causes, failed, restored, waiting, sending, mode, errors, load, draft, passOn, save: handle(false), finish: handle(true) }
}
