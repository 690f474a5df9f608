import { ref } from 'vue'
import { useFormChecks } from '@/components/form/useFormChecks'
import { useTapGuard } from '@/components/useTapGuard'
import { storePictures } from '@/components/pictures/storePictures'
import { uploadPictures } from '@/components/pictures/uploadPictures'
import { tellChange, type Changes } from '@/common/changes'
import { callServer, postServer } from '@/common/server'
import { account } from '@/common/session'
import type { StaffRow } from '@/domain/records'
import { askUser } from '@/platform/ask'
import { openCard, toast } from '@/platform/dialogs'
import { usePage } from '@/platform/usePage'
import { checkRecord } from './acceptanceCheck'
import { hostPlace, type HandlingForm, type OrderDescription } from '../orderDescription'
import TransferCard from './TransferCard.vue'
import type { LoadedOrder } from './useOrder'

/** Asked before entries are given up. */
export const leavingQuestions = {
  header: { text: '退出则不保留填写，若需暂存，\n请点击底部暂存按钮。', ok: '退出并清空' },
  system: { text: '退出则不保留内容更改，\n确认退出吗？', ok: '确认退出' },
}

/** What a worker does with an order: accept, save, finish, hand on. */
export function useOrderActions(description: OrderDescription, formId: string, loaded: LoadedOrder) {
  const { kind } = description
  const { order, form, handler, opened, edited, draft, load, recheck, noteChange } = loaded
  const page = usePage()
  const guard = useTapGuard()
  const names = () => ({ accid: account().accId, formtype: kind.formtype, formid: formId })
  const tell = (how: Changes['orders']['how'], tab?: number) => tellChange('orders', { formtype: kind.formtype, how, tab })

  /** while only photos are under way the page may be left: the entries stay */
  const storing = ref(false)

  const leave = () => page.leaveAfter(1000)

  function settled() {
    noteChange()
    draft.accepted()
    edited.value = false
  }

  const accept = guard(async () => {
    const { x, y, address } = opened.value
    const place = description.customer ? {} : { receiveGpsx: x, receiveGpsy: y, receiveGpsAddress: address }
    const reply = await page.hold(postServer('recieveForm_Api', { ...names(), ...place }, { busy: '加载中' }))
    const done = Number(reply.code) === 200
    toast(done ? '接单成功' : reply.msg || '操作失败')
    if (done) loaded.showAccepted()
    guard.release()
    tell('reload')
    void load()
  })

  /** Stores what is still on the phone; nothing is sent while a photo is missing. */
  async function storePhotos({ photos, groups }: HandlingForm, finishing: boolean) {
    const busy = '加载中'
    if (photos.length && !(finishing && groups.length)) {
      const stored = await uploadPictures(photos.map(({ path }) => path), { busy })
      photos.forEach((photo, place) => Object.assign(photo, { path: stored[place]!.url, time: stored[place]!.creatTime ?? photo.time }))
    }
    await storePictures(groups, { busy })
  }

  async function post(entered: HandlingForm, finishing: boolean) {
    const busy = description.acceptance ? (finishing ? '验收中' : '暂存中') : '加载中'
    if (description.acceptance) {
      const formCheck = checkRecord(order.value![`${kind.prefix}showid`], entered.groups, finishing)
      await callServer('formCheckCreate', { formCheck }, { busy, toastMs: 1000 }).catch((refusal) => {
        if (refusal.reply) void recheck()
        throw refusal
      })
    }
    const formjson = description.record({
      formId, order: order.value!, form: entered, me: account(), handler: handler.value, finishing, opened: opened.value, now: new Date(),
    })
    return postServer('submitForm_Api', { ...names(), subtype: finishing ? '0' : '2', operate: '1', formjson, isover: '1' }, { busy })
  }

  async function submit(finishing: boolean) {
    const entered = form.value!
    storing.value = true
    await storePhotos(entered, finishing).finally(() => (storing.value = false))
    if (page.gone) return
    const reply = await page.hold(post(entered, finishing))
    const done = Number(reply.code) === 200
    if (done) {
      settled()
      toast(finishing ? '处理成功' : '暂存成功', { ms: 1000, icon: 'success' })
    } else toast(reply.msg || '操作失败', { ms: 1000 })
    tell(finishing ? 'reload' : 'refresh', done ? (finishing ? 2 : 1) : undefined)
    if (done || description.leavesAfterRefused[finishing ? 'finish' : 'save']) leave()
    else void recheck()
  }

  const save = guard(() => submit(false))

  const { errors, passes } = useFormChecks(() => form.value!, description.checks)
  const finish = guard(() => passes() && submit(true))

  const transfer = guard(async () => {
    if (loaded.hasEntries() && !(await askUser(leavingQuestions.header))) return
    // The card's own button passes the same guard, so this tap must not wait for it.
    void openCard(TransferCard, { worker: kind.worker, right: kind.right, from: hostPlace(order.value!), send: handOn }, { place: 'bottom' })
  })

  const handOn = guard(async (chosen: StaffRow | undefined, close: () => void) => {
    if (!chosen) return toast(`请选择需要转单的${kind.worker}`, { ms: 1000 })
    const reply = await page.hold(postServer('formTransfer_Api', { ...names(), executeid: chosen.accId }))
    const done = Number(reply.code) === 200
    if (done) settled()
    tell(description.transferReloadsList ? 'reload' : 'refresh')
    toast(done ? '转单成功' : reply.msg || '操作失败', { ms: 1000 })
    close()
    leave()
  })

  return { accept, save, finish, transfer, storing, errors }
}
