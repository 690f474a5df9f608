/*
 * Carries out what a worker does with a loaded order and tells the rest of the app about the
 * outcome. Saving and finishing share one path: store the photos, reload the order under the
 * entries, store what that brought in, store the acceptance if there is one, then send the record.
 * Form, draft and mode belong to the loaded order passed in, and one tap guard is shared by the
 * actions. A refusal with a reply makes the page leave or check the order again, and is then
 * thrown on.
 */
import { ref } from 'vue'
import { useFormChecks } from '@/components/form/useFormChecks'
import { useTapGuard } from '@/components/useTapGuard'
import { storePictures } from '@/components/pictures/storePictures'
import { uploadPictures } from '@/components/pictures/uploadPictures'
import { tellChange, type Changes } from '@/common/changes'
import { callServer, postServer, Refusal } from '@/common/server/server'
import { account } from '@/common/server/session'
import type { StaffRow } from '@/domain/records'
import { askUser } from '@/platform/overlays/ask'
import { openCard, toast } from '@/platform/overlays/dialogs'
import { usePage } from '@/platform/pages/usePage'
import { checkRecord } from './acceptanceCheck'
import { hostPlace, readForm, type HandlingForm, type OrderDescription } from '../orderDescription'
import { lookOn } from '../lookOn'
import { shows, textOf } from '../orderOutcome'
import { useOrderSending } from '../useOrderSending'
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
  const { order, mode, form, unsent, handler, opened, edited, draft, load, recheck, noteChange } = loaded
  const page = usePage()
  const guard = useTapGuard()
  const names = () => ({ accid: account().accId, formtype: kind.formtype, formid: formId })
  const tell = (how: Changes['orders']['how'], tab?: number) => tellChange('orders', { formtype: kind.formtype, how, tab })

  /** while only photos are under way the page may be left: the entries stay */
  const storing = ref(false)

  const leave = () => page.leaveAfter(1000)

  // Ends the life of the entries once the server has them. noteChange also marks this page as up
  // to date, so coming back to it doesn't reload for its own change.
  function settled(certain = true) {
    noteChange()
    if (certain) draft.accepted()
    else draft.acceptedInDoubt()
    unsent.value = undefined
    edited.value = false
  }

  const accept = guard(async () => {
    const { x, y, address } = opened.value
    // The place found at opening; until one is found it is 0, 0 with an empty address.
    const place = description.customer ? {} : { receiveGpsx: x, receiveGpsy: y, receiveGpsAddress: address }
    let answered = false
    try {
      const reply = await page.hold(postServer('recieveForm_Api', { ...names(), ...place }, { busy: '加载中' }))
      answered = true
      const done = Number(reply.code) === 200
      toast(done ? '接单成功' : reply.msg || '操作失败')
      if (done) loaded.showAccepted()
    } finally {
      // Without an answer the order itself tells whether it was accepted.
      guard.release()
      tell('reload')
      if (!answered) lookOn(kind, formId)
      void load().then(() => !answered && mode.value === 2 && toast('工单已接单'))
    }
  })

  /** Stores what is still on the phone; nothing is sent while a photo is missing. */
  async function storePhotos({ photos, groups }: HandlingForm, finishing: boolean) {
    const busy = '加载中'
    if (photos.length && !(finishing && groups.length)) {
      const stored = await uploadPictures(photos.map(({ path }) => path), { busy })
      // Results are matched by position and written into the form itself, so a second pass finds
      // stored paths. Without a creatTime the photo keeps the time it had.
      photos.forEach((photo, place) => Object.assign(photo, { path: stored[place].url, time: stored[place].creatTime ?? photo.time }))
    }
    await storePictures(groups, { busy })
  }

  /** What the order shows of the entries; photos of the acceptance are stored apart from it. */
  const told = [...(description.customer ? [] : ['turnUp', 'turnUpState']), ...description.fields({}).map(({ key }) => key)]
  // Texts are compared instead of forms, so the order read from the server and the entries on the
  // phone can be put side by side.
  const textsOf = (entered: HandlingForm) => Object.fromEntries([
    ...told.map((key) => [key, textOf(entered[key])]),
    ...(entered.groups.length ? [] : [['photos', textOf(entered.photos)]]),
  ])

  const ending = useOrderSending({
    kind, formId, name: `orders/${kind.formtype}/${formId}`, textsOf: (now) => textsOf(readForm(description, now)),
    // The draft is settled only when the entries still match what was sent. On a late answer the
    // page stays open and checks the order again; otherwise it leaves.
    done(ours, { texts }, late) {
      // Whoever went on writing meanwhile keeps that.
      const isSame = shows(textsOf(unsent.value ?? form.value!), texts)
      if (ours && isSame) settled()
      if (ours) toast(isSame ? '处理成功' : '工单已按上次提交的内容处理', { ms: 1000, icon: 'success' })
      tell('reload', ours ? 2 : undefined)
      if (!late) leave()
      else if (!page.gone) void recheck()
    },
  })

  const record = (entered: HandlingForm, finishing: boolean) => ({
    ...names(), subtype: finishing ? '0' : '2', operate: '1',
    formjson: description.record({
      formId, order: order.value!, form: entered, me: account(), handler: handler.value, finishing, opened: opened.value, now: new Date(),
    }),
    isover: '1',
  })

  async function submit(finishing: boolean) {
    if (!(await ending.mayGoOn())) return
    const { accId } = account()
    storing.value = true
    const isReady = await ending.prepared((async () => {
      await storePhotos(form.value!, finishing)
      // Whoever left meanwhile has sent it all the same, but not for another account.
      if (account().accId !== accId || !(await loaded.renew())) return false
      // Those that waited for the user's word have come into the form only now.
      await storePhotos(form.value!, finishing)
      return true
    })()).finally(() => (storing.value = false))
    // Checked once more, since renew may have changed the form after the check in finish.
    if (!isReady || (finishing && !passes())) return
    // Read only now: renew puts a new object into form.value, and one taken earlier would miss the
    // reloaded order.
    const entered = form.value!
    const busy = description.acceptance ? (finishing ? '验收中' : '暂存中') : '加载中'
    // Tells a refused acceptance from a refused record: only once this is true may a refusal leave
    // the page. With no acceptance to store it is true from the start.
    let checked = !description.acceptance
    try {
      // Skipped when nothing was entered and it is not known what the server has stored, so that
      // empty groups can't replace stored ones.
      if (description.acceptance && loaded.mayStoreCheck()) {
        const formCheck = checkRecord(order.value![`${kind.prefix}showid`], entered.groups, finishing)
        await page.hold(callServer('formCheckCreate', { formCheck }, { busy, toastMs: 1000 }))
        // Noted before the record is sent, so the groups count as stored even if that sending
        // fails.
        loaded.noteCheck()
      }
      checked = true
      // The await keeps a refusal inside this try. What follows a finish happens in done above, so
      // the toast and the leaving below are for a save.
      if (finishing) return await ending.send('submitForm_Api', record(entered, true), { texts: textsOf(entered) }, order.value!, busy)
      settled(await ending.save(record(entered, false), textsOf(entered), order.value!, busy))
    } catch (error) {
      if (error instanceof Refusal && error.reply) {
        tell(finishing ? 'reload' : 'refresh')
        if (checked && description.leavesAfterRefused[finishing ? 'finish' : 'save']) leave()
        else if (!page.gone) void recheck()
      }
      throw error
    }
    toast('暂存成功', { ms: 1000, icon: 'success' })
    tell('refresh', 1)
    leave()
  }

  const save = guard(() => submit(false))

  const { errors, passes } = useFormChecks(() => form.value!, description.checks)
  // Checked before anything is uploaded; save skips the checks, so a half-filled form can be kept.
  const finish = guard(() => passes() && submit(true))

  const transfer = guard(async () => {
    if (loaded.hasEntries() && !(await askUser(leavingQuestions.header))) return
    // The card's own button passes the same guard, so this tap must not wait for it.
    void openCard(TransferCard, { worker: kind.worker, right: kind.right, from: hostPlace(order.value!), send: handOn }, { place: 'bottom' })
  })

  // Does nothing until handOn puts in the card's own close, so done can run with no card open.
  let closeCard = () => {}
  const handing = useOrderSending({
    kind, formId,
    done(ours, _, late) {
      if (ours) {
        settled()
        toast('转单成功', { ms: 1000 })
      }
      tell(late || description.transferReloadsList ? 'reload' : 'refresh')
      closeCard()
      leave()
    },
  })

  const handOn = guard(async (chosen: StaffRow | undefined, close: () => void) => {
    if (!chosen) return toast(`请选择需要转单的${kind.worker}`, { ms: 1000 })
    if (!(await handing.mayGoOn())) return
    closeCard = close
    try {
      await handing.send('formTransfer_Api', { ...names(), executeid: chosen.accId }, { to: chosen.accId, texts: {} }, order.value!)
    } catch (error) {
      // After a refusal with a reply the card closes and the page leaves; other errors are only
      // thrown on, so the choice can be sent again.
      if (error instanceof Refusal && error.reply) {
        tell(description.transferReloadsList ? 'reload' : 'refresh')
        close()
        leave()
      }
      throw error
    }
  })

  return { accept, save, finish, transfer, storing, ending, handing, errors }
}
