/*
 * Carries one dispatch order from its start values and restored draft through number, lists, host,
 * checks and pictures to the final post. `open` fetches what the form needs, and `send` fetches
 * the number and the lists again if they are still missing. The steps share `form`, `showid` and
 * `draft`. `form.sentAs` holds the number under which the order was last posted, so that `open`
 * and the next `send` can ask whether it arrived before it goes out twice.
 */
import { reactive, ref, shallowRef } from 'vue'
import { useFormChecks } from '@/components/form/useFormChecks'
import { uploadPictures } from '@/components/pictures/uploadPictures'
import { useDraft } from '@/components/useDraft'
import { useTapGuard } from '@/components/useTapGuard'
import type { AlarmEvent } from '@/domain/alarmEvent'
import type { HostRow } from '@/domain/records'
import { loadDictionary, type OrderLists } from '@/components/orders/orderDictionary'
import { formatDate } from '@/common/dates'
import { NODE_ENV } from '@/common/environment'
import { callServer, postServer } from '@/common/server'
import { account } from '@/common/session'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/usePage'
import { clearStale, emptyForm, positionOf, type DispatchDescription, type DispatchForm } from './dispatchDescription'

/** A new order from the opening of its form until it is sent. */
export function useDispatch(description: DispatchDescription, event?: AlarmEvent) {
  const { kind } = description
  const page = usePage()
  const guard = useTapGuard()
  const me = account()

  // A function, so that each fresh start gets new values and the current date; what the
  // description sets wins over the empty form.
  const untouched = () => ({ ...emptyForm(), ...description.start(formatDate(new Date()), event) })
  const form = reactive<DispatchForm>(untouched())
  // The key keeps drafts apart by environment, account, kind and alarm. Without an event the last
  // two parts join as empty text, so plain orders of one kind share a draft.
  const draft = useDraft<DispatchForm>('dispatchDrafts', [NODE_ENV, me.accId, kind.key, event?.userid, event?.evtdatetime].join('/'))
  const restored = ref(draft.follow(form))
  const lists = shallowRef<OrderLists>()
  const listsFailed = ref(false)
  // Empty as long as no number is reserved.
  let showid = ''

  /** A refusal is told, and the order then goes out without a number of its own. */
  async function reserveNumber() {
    const { code, msg, data } = await postServer<{ showid?: string }>('findFormShowId_Api', { accid: me.accId, formtype: kind.formtype }, { busy: '加载中' })
    if (Number(code) === 200) showid = data?.showid ?? ''
    else toast(msg || '操作失败', { ms: 1000 })
  }

  async function loadLists() {
    if (!description.lists) return
    listsFailed.value = false
    try {
      lists.value = description.lists(await loadDictionary(kind))
      // Comes after the lists are set, because the fields are built from them.
      clearStale(description.fields(lists.value), form)
    } catch (error) {
      listsFailed.value = true
      // Thrown on so that `send` stops here and does not post an order without its lists.
      throw error
    }
  }

  function chooseHost(host: HostRow) {
    form.host = host
    form.position = positionOf(host)
  }

  async function findEventHost(userid: string) {
    const found = await callServer<{ list?: HostRow[] } | undefined>('searchUserBysearchType_Api', {
      servicespid: me.servicespId, searchtype: '0', keyword: userid, armstatus: '', paymentstatus: '', openstatus: '', sort: '', start: 0, limit: 10,
    }, { toastMs: 1500 })
    // The host is tested again after the wait, so one chosen by hand meanwhile is not overwritten.
    if (found?.list?.[0] && !form.host) chooseHost(found.list[0])
  }

  const findHost = () => (event?.userid && !form.host ? findEventHost(event.userid) : undefined)

  /** A lost answer, or a refusal of what the phone sent twice by itself: the order may have arrived all the same. */
  async function hasArrived() {
    if (!form.sentAs) return false
    const { data } = await postServer<{ form?: Record<string, unknown>[] }>('FormListHistory_Api', {
      accid: me.accId, starttime: '', endtime: '', formtype: kind.formtype, formstate: '0', keyword: form.sentAs, start: '0', limit: '10',
    }, { busy: '加载中' })
    // The keyword search may return other orders too, so the number itself is compared, in a field
    // whose name starts with the kind's prefix.
    return !!data?.form?.some((order) => order[`${kind.prefix}showid`] === form.sentAs)
  }

  async function dropArrived() {
    if (!(await hasArrived())) return
    toast('上次填写的工单已派出')
    await startAnew()
  }

  /** None waits for another. */
  const open = () => Promise.all([reserveNumber(), loadLists(), findHost(), dropArrived()])

  const { errors, passes, forget } = useFormChecks(form, description.checks)

  /** Whoever left now and came back would find the entries and send them again. */
  let onItsWay = false
  page.onBeforeBack(() => !onItsWay)

  async function post(formjson: Record<string, unknown>) {
    onItsWay = true
    // Noted before the request goes out, so that a lost answer still leaves a number to ask for.
    form.sentAs = showid
    try {
      return await postServer('sendForm_Api', { formtype: kind.formtype, accid: me.accId, formjson, isover: '0' }, { busy: '加载中' })
    } finally {
      onItsWay = false
    }
  }

  const send = guard(async () => {
    if (!passes()) return
    if (await hasArrived()) return leave('工单已派出，无需重复提交', true)
    // A retry keeps the number it was first posted under: with sentAs 'A1' and a newly reserved
    // 'B2' it goes out as 'A1', and hasArrived goes on looking for the same order.
    showid = form.sentAs || showid
    // What a dead network kept from the form when it opened.
    if (!showid) await reserveNumber()
    // A description without lists returns from this at once, and the record then gets `{}`.
    if (!lists.value) await loadLists()
    const pictures = form.imgArray.length ? (await uploadPictures(form.imgArray, { busy: '加载中' })).map(({ url }) => url) : []
    // The page may have been left during the upload. Stopping before the post keeps the draft, as
    // only `leave` after a success or a fresh start drops it.
    if (page.gone) return toast('工单尚未派出，填写内容已保留')
    const reply = await post(description.record({ form, lists: lists.value ?? {}, me, showid, pictures }))
    const done = Number(reply.code) === 200
    leave(reply.msg || (done ? '派单成功' : '派单失败'), done)
  })

  function leave(text: string, done: boolean) {
    // A refusal leaves the page as well, but its entries stay in the draft.
    if (done) draft.drop()
    toast(text, { ms: 1000 })
    page.leaveAfter(1000)
  }

  function startAnew() {
    // A number that was already posted must not go onto a new order, so it is cleared and `send`
    // reserves another; one not yet used is kept. This has to be compared before the form is
    // reset.
    if (form.sentAs === showid) showid = ''
    draft.drop()
    // The values go into the same reactive object, since the screen and the checks hold on to it.
    draft.follow(Object.assign(form, untouched()))
    restored.value = false
    forget()
    return findHost()
  }

  return { form, lists, listsFailed, loadLists, restored, errors, open, chooseHost, send, startAnew }
}
