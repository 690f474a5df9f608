import { ref, shallowRef } from 'vue'
import { loadDictionary, type OrderLists } from '../orderDictionary'
import { onChange, tellChange } from '@/common/changes'
import { useDraft } from '@/components/useDraft'
import { callServer, postServer, Refusal } from '@/common/server/server'
import { account } from '@/common/server/session'
import { newestOnly } from '@/common/newestOnly'
import { showWaiting, toast } from '@/platform/overlays/dialogs'
import { os } from '@/platform/os'
import { addressText, currentPosition } from '@/platform/position'
import { storage } from '@/platform/storage/storage'
import { usePage } from '@/platform/pages/usePage'
import { enteredIn } from './acceptanceCheck'
import { loadAcceptance } from './loadAcceptance'
import { readForm, type HandlingForm, type OrderDescription, type OrderRecord, type Place } from '../orderDescription'
import { arrivalOf, differs, layEntries, layOverOrder, takeEntries, unanswered } from '../orderDrafts'
import { pageMode, type PageMode } from './pageMode'

/** How often this phone has changed each order: a tapped notice may open one that lies further down as well. */
const changes = new Map<string, number>()

/** One order with everything that its page shows, and what the worker has entered so far. */
export function useOrder(description: OrderDescription, formId: string) {
  const { kind } = description
  const name = `${kind.formtype}/${formId}`
  const page = usePage()
  const lists = shallowRef<OrderLists>({})
  const order = shallowRef<OrderRecord>()
  const mode = ref<PageMode>(1)
  const form = ref<HandlingForm>()
  /** what the worker had entered when others took the order on */
  const unsent = shallowRef<HandlingForm>()
  const handler = ref<string>()
  const opened = ref<Place>({ x: '0', y: '0', address: '' })
  const failed = ref(false)
  const edited = ref(false)
  const draft = useDraft<HandlingForm>('orderDrafts', name, { take: takeEntries })
  let loaded: HandlingForm | undefined
  /** what the server has stored of the acceptance is known, or there is nothing */
  let checkKnown = false
  let listsRead = false
  let seen = changes.get(name)

  const begin = newestOnly()
  /**
   * Only the newest question is answered, and then gives true. `once` leaves the entries alone unless the order has
   * moved on; `silent` tells of no refusal.
   */
  async function load({ once = false, silent = true } = {}) {
    const isNewest = begin()
    const before = mode.value
    failed.value = false
    try {
      const record = await readOrder(silent)
      if (!isNewest()) return
      order.value = record
      mode.value = pageMode(mode.value, record, kind, account().accId)
      tellChange('order', { formtype: kind.formtype, record })
      void lookUpHandler(record[kind.handlerField])
      if (once && form.value && mode.value === before) return
      const { groups, known } = description.acceptance ? await loadAcceptance(record.store_no, record[`${kind.prefix}showid`]) : { groups: [], known: true }
      if (!isNewest()) return
      checkKnown = known
      loaded = { ...readForm(description, record), groups }
      showForm()
      return true
    } catch (error) {
      if (isNewest()) failed.value = !form.value
      throw error
    }
  }

  /** After a refusal: a colleague, or a call of this phone whose answer was lost, may have moved the order on. */
  const recheck = () => load({ once: true })
  // Accepted after all, or gone to somebody else.
  onChange('order', ({ formtype, record }) => {
    const isThis = mode.value === 1 && formtype === kind.formtype && String(record[`${kind.prefix}id`]) === String(formId)
    if (isThis && pageMode(1, record, kind, account().accId) !== 1) return recheck()
  })

  async function readOrder(silent: boolean) {
    const ready = showWaiting('加载中')
    try {
      const params = { accid: account().accId, formtype: kind.formtype, formid: formId }
      const [record] = await Promise.all([callServer<OrderRecord>('getOneForm_Api', params, { silent, needsData: true }), listsRead || readLists()])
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
    unsent.value = undefined
    if (mode.value === 2) draft.follow(form.value!, (now, changes, before) => layOverOrder(now, changes, before, unanswered.get(name)))
    else if (mode.value > 2) {
      const entered = structuredClone(loaded)
      draft.follow(entered, layEntries)
      if (differs(entered, loaded)) unsent.value = entered
    }
  }

  /** The entries over the order as it is now, right before they are sent; false when they can't be. */
  async function renew() {
    const [wasEdited, { gpsx, gpsy }] = [edited.value, form.value!]
    const mayGo = await draft.renew(async () => {
      const ready = showWaiting('加载中')
      try {
        // Overtaken, it has shown nothing.
        while (!(await load({ silent: false })));
      } finally {
        ready()
        edited.value = wasEdited && mode.value === 2
      }
      if (mode.value !== 2) toast('工单已有变化，请核对', { ms: 3000 })
      if (mode.value !== 2 || (draft.waiting.value && !page.isTop())) throw new Refusal()
    })
    // Visitors sign in on the page itself, whatever the order says.
    if (!form.value!.gpsx) Object.assign(form.value!, { gpsx, gpsy })
    return mayGo
  }

  /** Several workers share an order as one text of ids, which stays as it is; so does one whose account can't be reached. */
  async function lookUpHandler(ids?: string) {
    if (ids && handler.value === ids) return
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

  /** The server has these already, whatever becomes of the other entries. */
  function noteStored(entries: Partial<HandlingForm>) {
    if (loaded) Object.assign(loaded, JSON.parse(JSON.stringify(entries)))
    draft.fill(entries)
  }
  const noteSignIn = () => noteStored(arrivalOf(form.value!))
  const noteCheck = () => noteStored({ groups: form.value!.groups })

  /** What would be lost with the form as it stands. */
  const hasEntries = () => !!draft.waiting.value || (!!loaded && differs(form.value!, loaded))

  /** Nothing that the server may have stored is emptied. */
  const mayStoreCheck = () => checkKnown || enteredIn(form.value!.groups).length > 0

  /** The server has taken over what was entered. */
  function noteChange() {
    seen = (changes.get(name) ?? 0) + 1
    changes.set(name, seen)
  }
  function followChange() {
    if (seen === changes.get(name)) return
    seen = changes.get(name)
    return load()
  }
  page.onShow(followChange)
  // The page that sent it may have been left while its photos were under way, and the order opened anew.
  onChange('orders', () => (draft.restored.value ? followChange() : undefined))

  return { lists, order, mode, form, unsent, handler, opened, failed, edited, draft, load, recheck, renew, locate, showAccepted, giveUpEntries, noteSignIn, noteCheck, hasEntries, noteChange, mayStoreCheck }
}

export type LoadedOrder = ReturnType<typeof useOrder>
