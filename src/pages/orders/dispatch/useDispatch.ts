import { reactive, ref, shallowRef } from 'vue'
import { useFormChecks } from '@/components/form/useFormChecks'
import { uploadPictures } from '@/components/pictures/uploadPictures'
import { useDraft } from '@/components/useDraft'
import { useSureSending } from '@/components/useSureSending'
import { useTapGuard } from '@/components/useTapGuard'
import type { AlarmEvent } from '@/domain/alarmEvent'
import type { HostRow } from '@/domain/records'
import { loadDictionary, type OrderLists } from '../orderDictionary'
import { formatDate } from '@/common/format/dates'
import { callServer, postServer, Refusal, type CallOptions } from '@/common/server/server'
import { account } from '@/common/server/session'
import { toast } from '@/platform/overlays/dialogs'
import { usePage } from '@/platform/pages/usePage'
import { clearStale, emptyForm, positionOf, type DispatchDescription, type DispatchForm } from './dispatchDescription'

/** A new order from the opening of its form until it is sent. */
export function useDispatch(description: DispatchDescription, event?: AlarmEvent) {
  const { kind } = description
  const page = usePage()
  const guard = useTapGuard()
  const me = account()

  const untouched = () => ({ ...emptyForm(), ...description.start(formatDate(new Date()), event) })
  const form = reactive<DispatchForm>(untouched())
  const name = [kind.key, event?.userid, event?.evtdatetime].join('/')
  const draft = useDraft<DispatchForm>('dispatchDrafts', name, { whole: true })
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
  const open = () => Promise.all([showid ? undefined : reserveNumber(), loadLists(), findHost(), sending.resume()])

  const { errors, passes, forget } = useFormChecks(form, description.checks)

  async function newRecord() {
    // What a dead network kept from the form when it opened.
    if (!showid) await reserveNumber()
    if (!lists.value) await loadLists()
    const pictures = form.imgArray.length ? (await uploadPictures(form.imgArray, { busy: '加载中' })).map(({ url }) => url) : []
    return description.record({ form, lists: lists.value ?? {}, me, showid, pictures })
  }

  /** Of the orders that are still open, then of those that have ended meanwhile. */
  async function hasArrived(number: string, options: CallOptions) {
    for (const formstate of ['0', '1']) {
      const found = await callServer<{ form?: Record<string, unknown>[] } | undefined>('FormListHistory_Api', {
        accid: me.accId, starttime: '', endtime: '', formtype: kind.formtype, formstate, keyword: number, start: '0', limit: '10',
      }, options)
      if (found?.form?.some((order) => order[`${kind.prefix}showid`] === number)) return true
    }
    return false
  }

  const sending = useSureSending<{ number: string; entries: string }, string>({
    name: `dispatch/${name}`,
    /** Without a number of its own nothing tells it from the like of it. */
    find: async ({ number }, options) => (number && (await hasArrived(number, options)) ? '工单已派出' : undefined),
    done(told, { entries }, late) {
      // What was entered since is another order.
      if (late && JSON.stringify(form) !== entries) {
        showid = ''
        return toast('上次提交的工单已派出，现在填写的内容将作为新工单', { ms: 3000 })
      }
      toast(told, { ms: 1000 })
      draft.accepted()
      // The form has been opened for another order.
      if (late && !sending.sentHere() && !event) return startAnew()
      page.leaveAfter(1000)
    },
  })
  // What went out without an answer goes out again under the same number.
  showid = sending.sent()?.number ?? ''

  const send = guard(async () => {
    if (!passes()) return
    const earlier = sending.sent()
    if (!(await sending.mayGoOn())) return
    // The earlier one may still arrive, and would be refused under a number that is taken.
    if (earlier && earlier.entries !== JSON.stringify(form)) showid = ''
    const record = await newRecord()
    if (page.gone) return toast('工单尚未派出，填写内容已保留')
    const params = { formtype: kind.formtype, accid: me.accId, formjson: record, isover: '0' }
    try {
      await sending.send({ number: showid, entries: JSON.stringify(form) }, async () => {
        const reply = await postServer('sendForm_Api', params, { busy: '加载中' })
        if (Number(reply.code) === 200) return reply.msg || '派单成功'
        throw new Refusal(reply)
      })
    } catch (error) {
      if (!sending.open.value) showid = ''
      if (error instanceof Refusal && error.reply && !sending.open.value) {
        toast(error.reply.msg || '派单失败', { ms: 1000 })
        page.leaveAfter(1000)
      }
      throw error
    }
  })

  function startAnew() {
    draft.drop()
    draft.follow(Object.assign(form, untouched()))
    forget()
    showid = ''
    return findHost()
  }

  return { form, lists, listsFailed, loadLists, restored, sending, errors, open, chooseHost, send, startAnew }
}
