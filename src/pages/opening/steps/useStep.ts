import { computed, ref, shallowRef } from 'vue'
import { useAutosave } from '@/components/useAutosave'
import { useFormChecks } from '@/components/form/useFormChecks'
import { storePictures } from '@/components/pictures/storePictures'
import { useTapGuard } from '@/components/useTapGuard'
import { onChange, tellChange } from '@/common/changes'
import { callServer } from '@/common/server'
import { askUser } from '@/platform/ask'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/usePage'
import { installation, type Application, type StoredApplication } from './application'
import type { Given, StepFlow } from './flows'
import { installationOf, renewedInstallation, type ContractedDevice } from './sectorInfo'

type Fields = Partial<Application>

/**
 * One step of an application: what was typed here before, else what the server has, else nothing.
 * `record` holds what the earlier steps have gathered.
 */
export function useStep(flow: StepFlow, step: number, given: Given, record: Fields) {
  const page = usePage()
  const guard = useTapGuard({ pause: 0 })
  const steps = flow.steps(given)
  const fields = steps[step - 1]
  const isLast = step === steps.length

  const form = ref<Fields>()
  const stored = shallowRef<StoredApplication>()
  const failed = ref(false)
  /** what was typed at another time stands over what the server has */
  const restored = ref(false)
  const cameBack = flow.cameBack(given, record)
  let kept = ''
  let sent = false

  function write() {
    if (!form.value || sent) return
    kept = JSON.stringify(form.value)
    flow.writeDraft(step, given, record, form.value)
  }
  const keepNow = useAutosave(form, () => {
    if (JSON.stringify(form.value) !== kept) write()
  })

  /** Puts in what nobody has typed: it is no draft. */
  function lay(values: Fields) {
    keepNow()
    form.value = { ...form.value, ...values }
    kept = JSON.stringify(form.value)
  }

  async function load() {
    failed.value = false
    const draft = flow.readDraft(step, given, record)
    try {
      if (cameBack) stored.value = await readStored(!!draft)
      await show(draft)
      restored.value = cameBack && !!draft
    } catch (error) {
      failed.value = true
      throw error
    }
  }

  async function show(draft?: Fields) {
    const values = fields.read(draft ?? stored.value, flow.reading)
    if (fields === installation && !draft?.userSectorInfo?.length) values.userSectorInfo = [await readInstallation(values)]
    lay(values)
  }

  /** From what the server has; nothing of it when that can't be had. */
  async function startAnew() {
    if (restored.value) stored.value = await flow.stored(record)
    await show()
    if (restored.value) flow.writeDraft(step, given, record, undefined)
    restored.value = failed.value = false
  }

  /** With a draft there is no need of it, but for the first step of what can be voided there. */
  async function readStored(hasDraft: boolean) {
    if (hasDraft && !(flow.voidable && step === 1)) return
    try {
      return await flow.stored(record)
    } catch (error) {
      if (!hasDraft) throw error
    }
  }

  async function readInstallation({ userSectorInfo: [sentBack] = [] }: Fields) {
    const rows = await callServer<ContractedDevice[]>('queryDeviceListByStoreNo', { storeNo: record.storeNo }, { busy: '加载中' })
    return sentBack ? renewedInstallation(sentBack, rows ?? []) : installationOf(rows ?? [])
  }

  const { errors, passes } = useFormChecks(computed(() => form.value ?? {}), fields.checks)

  const next = guard(async () => {
    if (sent) return showSuccess()
    if (!form.value || !passes()) return
    if (isLast && !(await askUser({ type: 'info', title: '提交', text: '确定提交吗？', dismissible: false }))) return
    await storePictures(form.value, { busy: '加载中' })
    write()
    const whole = { ...record, ...(fields.write?.(form.value) ?? form.value) }
    if (!isLast) page.openPage(flow.pages[step], { ...given, submitDic: JSON.stringify(whole) })
    else if (page.isTop()) await send(whole)
    else toast('申请尚未提交，填写内容已保留')
  })

  /** Whoever left now and came back would find the entries and send them again. */
  let onItsWay = false
  page.onBeforeBack(() => !onItsWay)

  async function send(whole: Fields) {
    const { key, params } = flow.send(whole, given)
    onItsWay = true
    try {
      await callServer(key, params as Record<string, unknown>, { busy: '加载中' })
    } finally {
      onItsWay = false
    }
    sent = true
    tellChange('applications', { storeNo: whole.storeNo })
    flow.dropDrafts(given, whole)
    const pause = step === 2 ? 500 : 1000
    toast('提交成功', { ms: pause })
    page.after(pause, showSuccess)
  }
  let shown = false
  function showSuccess() {
    if (!page.isTop()) return
    shown = true
    page.openPage('/pages/operateCenter/outletsOpenedSuccess', { title: given.title })
  }
  // From an earlier step of what was sent, the way on leads to the same end.
  onChange('applications', ({ storeNo }) => {
    if (!sent && storeNo && storeNo === (form.value?.storeNo ?? record.storeNo)) sent = shown = true
  })
  // Another page may have lain on top when its time came.
  page.onShow(() => sent && !shown && showSuccess())

  function save() {
    write()
    toast('暂存成功')
  }

  return { form, stored, failed, restored, cameBack, errors, steps, isLast, load, startAnew, lay, next, save }
}
