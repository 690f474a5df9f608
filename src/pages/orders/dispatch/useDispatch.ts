import { reactive, ref, shallowRef } from 'vue'
import { useFormChecks } from '@/components/form/useFormChecks'
import { uploadPictures } from '@/components/pictures/uploadPictures'
import { useDraft } from '@/components/useDraft'
import { useTapGuard } from '@/components/useTapGuard'
import type { AlarmEvent } from '@/domain/alarmEvent'
import type { HostRow } from '@/domain/records'
import { loadDictionary, type OrderLists } from '@/components/orders/orderDictionary'
import { formatDate } from '@/common/dates'
import { callServer, postServer, Refusal } from '@/common/server'
import { account } from '@/common/session'
import { askUser } from '@/platform/ask'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/usePage'
import { clearStale, emptyForm, positionOf, type DispatchDescription, type DispatchForm } from './dispatchDescription'

const entriesOf = (form: DispatchForm) => JSON.stringify({ ...form, sent: undefined })

/** A new order from the opening of its form until it is sent. */
export function useDispatch(description: DispatchDescription, event?: AlarmEvent) {
  const { kind } = description
  const page = usePage()
  const guard = useTapGuard()
  const me = account()

  const untouched = () => ({ ...emptyForm(), ...description.start(formatDate(new Date()), event) })
  const form = reactive<DispatchForm>(untouched())
  const draft = useDraft<DispatchForm>('dispatchDrafts', [kind.key, event?.userid, event?.evtdatetime].join('/'), { whole: true })
  const { restored } = draft
  draft.follow(form)
  const lists = shallowRef<OrderLists>()
  const listsFailed = ref(false)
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
      clearStale(description.fields(lists.value), form)
    } catch (error) {
      listsFailed.value = true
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
    const host = found?.list?.find(({ userId }) => String(userId) === String(userid))
    if (host && !form.host) chooseHost(host)
  }

  const findHost = () => (event?.userid && !form.host ? findEventHost(event.userid) : undefined)

  /** None waits for another. */
  const open = () => Promise.all([reserveNumber(), loadLists(), findHost()])

  const { errors, passes, forget } = useFormChecks(form, description.checks)

  async function newRecord() {
    // What a dead network kept from the form when it opened.
    if (!showid) await reserveNumber()
    if (!lists.value) await loadLists()
    const pictures = form.imgArray.length ? (await uploadPictures(form.imgArray, { busy: '加载中' })).map(({ url }) => url) : []
    return description.record({ form, lists: lists.value ?? {}, me, showid, pictures })
  }

  /** Without an answer it stays known what exactly went out, and its number is used up. */
  async function post(record: Record<string, unknown>) {
    const entries = entriesOf(form)
    const earlier = form.sent
    const answered = () => void (form.sent = earlier)
    form.sent = [...(earlier ?? []).filter((sent) => sent.entries !== entries), { entries, record }]
    showid = ''
    try {
      const reply = await page.hold(postServer('sendForm_Api', { formtype: kind.formtype, accid: me.accId, formjson: record, isover: '0' }, { busy: '加载中' }))
      answered()
      return reply
    } catch (error) {
      if (error instanceof Refusal && error.reply) answered()
      throw error
    }
  }

  /** Of the orders that are still open, then of those that have ended meanwhile. */
  async function hasArrived(number: string) {
    for (const formstate of ['0', '1']) {
      const found = await callServer<{ form?: Record<string, unknown>[] } | undefined>('FormListHistory_Api', {
        accid: me.accId, starttime: '', endtime: '', formtype: kind.formtype, formstate, keyword: number, start: '0', limit: '10',
      }, { busy: '加载中' })
      if (found?.form?.some((order) => order[`${kind.prefix}showid`] === number)) return true
    }
    return false
  }

  const sendAgain = () => askUser({ text: '上次派单没有收到答复，工单可能已派出。\n请先在派单历史中核对。', ok: '仍要派单', cancel: '暂不派单' })

  const send = guard(async () => {
    if (!passes()) return
    // Only the very same order can have arrived already; with other entries it is a new one.
    const again = form.sent?.find(({ entries }) => entries === entriesOf(form))?.record
    const number = again?.[`${kind.prefix}showid`]
    if (number && (await hasArrived(String(number)))) return leave('工单已派出，无需重复提交', true)
    if (again && !number && !(await sendAgain())) return
    const record = again ?? (await newRecord())
    if (page.gone) return toast('工单尚未派出，填写内容已保留')
    const reply = await post(record)
    const done = Number(reply.code) === 200
    leave(reply.msg || (done ? '派单成功' : '派单失败'), done)
  })

  function leave(text: string, done: boolean) {
    if (done) draft.accepted()
    toast(text, { ms: 1000 })
    page.leaveAfter(1000)
  }

  function startAnew() {
    draft.drop()
    draft.follow(Object.assign(form, untouched()))
    forget()
    return findHost()
  }

  return { form, lists, listsFailed, loadLists, restored, errors, open, chooseHost, send, startAnew }
}
