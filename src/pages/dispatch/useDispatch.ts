import { computed, reactive, ref, shallowRef } from 'vue'
import { uploadPictures } from '@/components/pictures/uploadPictures'
import { useTapGuard } from '@/components/useTapGuard'
import type { HostRow } from '@/components/lists/searchKinds'
import { loadDictionary, type OrderLists } from '@/components/orders/orderDictionary'
import { formatDate } from '@/common/dates'
import { callServer, postServer } from '@/common/server'
import { account } from '@/common/session'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/usePage'
import { emptyForm, failedChecks, positionOf, type AlarmEvent, type DispatchDescription, type DispatchForm } from './dispatchDescription'
import { useDispatchDraft } from './dispatchDrafts'

/** A new order from the opening of its form until it is sent. */
export function useDispatch(description: DispatchDescription, event?: AlarmEvent) {
  const { kind } = description
  const page = usePage()
  const guard = useTapGuard()
  const me = account()

  const form = reactive<DispatchForm>({ ...emptyForm(), ...description.start(formatDate(new Date()), event) })
  const draft = useDispatchDraft([me.accId, kind.key, JSON.stringify(event)].join(), form)
  const restored = ref(draft.restored)
  const showid = ref('')
  const lists = shallowRef<OrderLists>({})
  const listsFailed = ref(false)

  async function reserveNumber() {
    const { showid: reserved } = await callServer('findFormShowId_Api', { accid: me.accId, formtype: kind.formtype }, { busy: '加载中', toastMs: 1000 })
    showid.value = reserved
  }

  async function loadLists() {
    if (!description.lists) return
    listsFailed.value = false
    try {
      lists.value = description.lists(await loadDictionary(kind))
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
    const { list } = await callServer<{ list?: HostRow[] }>('searchUserBysearchType_Api', {
      servicespid: me.servicespId, searchtype: '0', keyword: userid, armstatus: '', paymentstatus: '', openstatus: '', sort: '', start: 0, limit: 10,
    }, { toastMs: 1500 })
    if (list?.[0] && !form.host) chooseHost(list[0])
  }

  const findHost = () => (event?.userid && !form.host ? findEventHost(event.userid) : undefined)

  /** None waits for another. */
  const open = () => Promise.all([reserveNumber(), loadLists(), findHost()])

  const tried = ref(false)
  const errors = computed(() =>
    tried.value ? Object.fromEntries(failedChecks(description, form).reverse().map(([key, , text]) => [key, text])) : {})

  const send = guard(async () => {
    const [failed] = failedChecks(description, form)
    tried.value = !!failed
    if (failed) {
      const [, , text, ms = 1000] = failed
      return toast(text, { ms })
    }
    const pictures = form.imgArray.length ? (await uploadPictures(form.imgArray, { busy: '加载中' })).map(({ url }) => url) : []
    const formjson = description.record({ form, lists: lists.value, me, showid: showid.value, pictures })
    const reply = await postServer('sendForm_Api', { formtype: kind.formtype, accid: me.accId, formjson, isover: '0' }, { busy: '加载中' })
    const done = Number(reply.code) === 200
    if (done) draft.settle()
    toast(reply.msg || (done ? '派单成功' : '派单失败'), { ms: 1000 })
    page.after(1000, () => page.goBack())
  })

  function startAnew() {
    draft.giveUp()
    restored.value = false
    tried.value = false
    return findHost()
  }

  return { form, lists, listsFailed, loadLists, restored, errors, open, chooseHost, send, startAnew }
}
