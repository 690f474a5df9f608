import { ref, shallowRef } from 'vue'
import { loadDictionary, type OrderLists } from '../orderDictionary'
import { changesOf } from '@/common/changesOf'
import { useDraft } from '@/components/useDraft'
import { callServer, postServer, Refusal } from '@/common/server/server'
import { account } from '@/common/server/session'
import { newestOnly } from '@/common/newestOnly'
import { showWaiting } from '@/platform/overlays/dialogs'
import { os } from '@/platform/os'
import { addressText, currentPosition } from '@/platform/position'
import { storage } from '@/platform/storage/storage'
import { usePage } from '@/platform/pages/usePage'
import { enteredIn } from './acceptanceCheck'
import { loadAcceptance } from './loadAcceptance'
import { readForm, type HandlingForm, type OrderDescription, type OrderRecord, type Place } from '../orderDescription'
import { arrivalOf, layEntries, layOverOrder } from '../orderDrafts'
import { pageMode, type PageMode } from './pageMode'

/** How often this phone has changed each order: a tapped notice may open one that lies further down as well. */
const changes = new Map<string, number>()

/** One order with everything that its page shows, and what the worker has entered so far. */
export function useOrder(description: OrderDescription, formId: string) {
  const { kind } = description
  const name = `${kind.formtype}/${formId}`
  const lists = shallowRef<OrderLists>({})
  const order = shallowRef<OrderRecord>()
  const mode = ref<PageMode>(1)
  const form = ref<HandlingForm>()
  const handler = ref<string>()
  const opened = ref<Place>({ x: '0', y: '0', address: '' })
  const failed = ref(false)
  const edited = ref(false)
  const draft = useDraft<HandlingForm>('orderDrafts', name, { take: layEntries })
  let loaded: HandlingForm | undefined
  /** what the server has stored of the acceptance is known, or there is nothing */
  let checkKnown = false
  let listsRead = false
  let seen = changes.get(name)

  const begin = newestOnly()
  /** Only the newest question is answered. `once` leaves the entries alone unless the order has moved on. */
  async function load({ once = false } = {}) {
    const isNewest = begin()
    const before = mode.value
    failed.value = false
    try {
      const record = await readOrder()
      if (!isNewest()) return
      order.value = record
      mode.value = pageMode(mode.value, record, kind, account().accId)
      void lookUpHandler(record[kind.handlerField])
      if (once && form.value && mode.value === before) return
      const { groups, known } = description.acceptance ? await loadAcceptance(record.store_no, record[`${kind.prefix}showid`]) : { groups: [], known: true }
      if (!isNewest()) return
      checkKnown = known
      loaded = { ...readForm(description, record), groups }
      showForm()
    } catch (error) {
      if (isNewest()) failed.value = !form.value
      throw error
    }
  }

  /** After a refusal: a colleague, or a call of this phone whose answer was lost, may have moved the order on. */
  const recheck = () => load({ once: true })

  async function readOrder() {
    const ready = showWaiting('加载中')
    try {
      const params = { accid: account().accId, formtype: kind.formtype, formid: formId }
      const [record] = await Promise.all([callServer<OrderRecord>('getOneForm_Api', params, { silent: true, needsData: true }), listsRead || readLists()])
      return record
    } finally {
      ready()
    }
  }

  async function readLists() {
    try {
      const given = await loadDictionary(kind)
      lists.value = description.lists?.(given) ?? given
      listsRead = true
    } catch (error) {
      if (description.needsDictionary || !(error instanceof Refusal)) throw error
    }
  }

  function showForm() {
    if (!loaded) return
    form.value = structuredClone(loaded)
    edited.value = false
    if (mode.value === 2) draft.follow(form.value!, layOverOrder)
  }

  /** Several workers share an order as one text of ids, which stays as it is; so does one whose account can't be reached. */
  async function lookUpHandler(ids?: string) {
    handler.value = ids || undefined
    if (!ids || String(ids).includes(',')) return
    const { data } = await postServer<{ accId?: string }>('getAccountInfo_Api', { accid: ids })
    if (handler.value === ids) handler.value = data?.accId
  }

  async function locate() {
    if (description.customer || (os !== 'ios' && String(storage.get('locationPermission')) !== '1')) return
    const here = await currentPosition().catch(() => undefined)
    if (here) opened.value = { x: String(here.longitude), y: String(here.latitude), address: addressText(here.address) }
  }

  function showAccepted() {
    noteChange()
    if (order.value) order.value = { ...order.value, [`${kind.prefix}isusing`]: 1 }
    mode.value = 2
    showForm()
  }

  /** Back to the order as the server has it. */
  function giveUpEntries() {
    draft.drop()
    showForm()
  }

  /** The server knows of a sign-in already, whatever becomes of the other entries. */
  function noteSignIn() {
    if (loaded) Object.assign(loaded, arrivalOf(form.value!))
  }

  /** What would be lost with the form as it stands. */
  const hasEntries = () => !!draft.waiting.value || (!!loaded && !!changesOf({ ...form.value!, ...arrivalOf(loaded) }, loaded))

  /** Nothing that the server may have stored is emptied. */
  const mayStoreCheck = () => checkKnown || enteredIn(form.value!.groups).length > 0

  /** The server has taken over what was entered. */
  function noteChange() {
    seen = (changes.get(name) ?? 0) + 1
    changes.set(name, seen)
  }
  usePage().onShow(() => {
    if (seen === changes.get(name)) return
    seen = changes.get(name)
    return load()
  })

  return { lists, order, mode, form, handler, opened, failed, edited, draft, load, recheck, locate, showAccepted, giveUpEntries, noteSignIn, hasEntries, noteChange, mayStoreCheck }
}

export type LoadedOrder = ReturnType<typeof useOrder>
