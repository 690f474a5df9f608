import { computed, ref, shallowRef } from 'vue'
import type { Option } from '@/components/form/rows'
import { useFormChecks } from '@/components/form/useFormChecks'
import { uploadPictures } from '@/components/pictures/uploadPictures'
import { useDraft } from '@/components/useDraft'
import { useTapGuard } from '@/components/useTapGuard'
import { tellChange } from '@/common/changes'
import { isStoredPicture } from '@/common/environment'
import { callServer, Refusal, type CallOptions } from '@/common/server'
import { account } from '@/common/session'
import { showWaiting, toast } from '@/platform/dialogs'
import { usePage } from '@/platform/usePage'
import type { OrderRecord, Photo } from '../orderDescription'
import { combinedMode } from './combinedMode'
import { readCombined, type CombinedDescription, type CombinedForm } from './combinedDescription'
import { useSubmission } from './useSubmission'

/** One order on the page that carries it through all its steps. */
export function useCombined(description: CombinedDescription, formId: string) {
  const { kind, steps, codes, saved } = description
  const page = usePage()
  const guard = useTapGuard()
  const me = account()
  const order = shallowRef<OrderRecord>()
  const form = ref<CombinedForm>()
  const causes = shallowRef<Option[]>([])
  const failed = ref(false)
  const mode = computed(() => combinedMode(order.value ?? {}, kind, me.accId, steps.length))
  /** An order at an unknown step can't be filled in: its first step then tells what is missing. */
  const place = () => Math.max(mode.value.editable - 1, 0)

  // What was entered into one step says nothing about the next.
  const drafts = steps.map((_, index) => useDraft<CombinedForm>('orderDrafts', `combined/${kind.formtype}/${formId}/${index + 1}`))
  const draft = () => drafts[place()]!
  const restored = computed(() => !!mode.value.editable && draft().restored.value)

  const names = { formid: formId, formtype: kind.formtype, accid: me.accId }
  const readOrder = (options?: CallOptions) => callServer<OrderRecord>('getOneForm_Api', names, { busy: '加载中', needsData: true, ...options })

  function show(record: OrderRecord) {
    order.value = record
    form.value = readCombined(description, record, causes.value)
    // What others have written since is newer than an entry of another time.
    const isUntouched = (now: CombinedForm, before: Partial<CombinedForm>) =>
      Object.entries(before).every(([key, value]) => JSON.stringify(value) === JSON.stringify(now[key]))
    if (mode.value.editable) draft().follow(form.value, (now, changes, before) => isUntouched(now, before) && Object.assign(now, changes))
  }

  async function load() {
    failed.value = false
    try {
      if (description.loadCauses && !causes.value.length) causes.value = await description.loadCauses()
      show(await readOrder())
    } catch (error) {
      failed.value = true
      throw error
    }
  }

  function startAnew() {
    draft().drop()
    show(order.value!)
  }

  const submission = useSubmission({
    read: readOrder,
    hasMovedOn: (now) => ['currentstep', 'currentrole', 'formStat'].some((stem) => now[kind.prefix + stem] !== order.value![kind.prefix + stem]),
    show,
    settled() {
      draft().accepted()
      tellChange('orders', { formtype: kind.formtype, how: 'reload' })
    },
  })

  async function post(finishing: boolean, [subtype, operate, isover]: string[], done: string) {
    const record = steps[mode.value.editable - 1]!.record({ formId, order: order.value!, form: form.value!, me, finishing, now: new Date() })
    await submission.send('submitForm_Api', { ...names, subtype, isover, operate, formjson: record }, done)
  }

  const checks = steps.map((step) => useFormChecks(() => form.value!, step.checks))
  const errors = computed(() => checks[place()]!.errors.value)
  const passes = () => checks[place()]!.passes()

  /** Dispatches the order, or forwards it. */
  const passOn = guard(async () => {
    if (passes() && !(await submission.wasHeard())) await post(false, ['0', '0', '0'], mode.value.editable === 1 ? '派单成功' : '提交成功')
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
          if (error instanceof Refusal) toast(`${name}上传失败，请重新上传`, { ms: 1000 })
          throw error
        })
        Object.assign(photo, { path: stored!.url, time: stored!.creatTime ?? '' })
      }
    } finally {
      ready()
    }
  }

  const handle = (finishing: boolean) => guard(async () => {
    if (await submission.wasHeard()) return
    await storePhotos()
    if (page.gone || (finishing && !passes())) return
    await (finishing ? post(true, codes.finish, '处理成功') : post(false, codes.save, saved))
  })

  return { order, form, causes, failed, restored, mode, errors, load, startAnew, passOn, save: handle(false), finish: handle(true) }
}
