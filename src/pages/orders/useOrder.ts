/*
 * Loads one order and holds the state that its page works on. `start` fetches the option lists and
 * then the order; `load` fetches the order alone. Each reading keeps an untouched copy in
 * `loaded`, from which `showForm` makes the form that the worker edits, with the draft laid over
 * it where the mode allows.
 */
import { ref, shallowRef } from 'vue'
import { loadDictionary, type OrderLists } from '@/components/orders/orderDictionary'
import { callServer, Refusal } from '@/common/server'
import { account } from '@/common/session'
import { os } from '@/platform/os'
import { addressText, currentPosition } from '@/platform/position'
import { storage } from '@/platform/storage'
import { loadAcceptance } from './loadAcceptance'
import { readForm, type HandlingForm, type OrderDescription, type OrderRecord, type Place } from './orderDescription'
import { useOrderDraft } from './orderDrafts'
import { pageMode, type PageMode } from './pageMode'

/** One order with everything that its page shows, and what the worker has entered so far. */
export function useOrder(description: OrderDescription, formId: string) {
  const { kind } = description
  const lists = shallowRef<OrderLists>({})
  const order = shallowRef<OrderRecord>()
  const mode = ref<PageMode>(1)
  const form = ref<HandlingForm>()
  const handler = ref<string>()
  const opened = ref<Place>({ x: '0', y: '0', address: '' })
  const failed = ref(false)
  const restored = ref(false)
  const edited = ref(false)
  let loaded: HandlingForm | undefined
  // The account is part of the key, so two accounts on one device do not share a draft of the same
  // order.
  const draft = useOrderDraft(`${account().accId}/${kind.formtype}/${formId}`)

  async function start() {
    await orFailed(async () => {
      // A refused dictionary leaves the lists empty unless the description needs them; any other
      // error ends `start` before the order is read.
      const given = await loadDictionary(kind).catch((error) => {
        if (description.needsDictionary || !(error instanceof Refusal)) throw error
        return {}
      })
      lists.value = description.lists?.(given) ?? given
    })
    await load()
  }

  async function orFailed(action: () => Promise<void>) {
    failed.value = false
    await action().catch((error) => {
      // A reload that fails while a form is still shown does not count as failed, but the caller
      // gets the error either way.
      failed.value = !form.value
      throw error
    })
  }

  const load = () => orFailed(readOrder)

  async function readOrder() {
    const params = { accid: account().accId, formtype: kind.formtype, formid: formId }
    const record = await callServer<OrderRecord>('getOneForm_Api', params, { busy: '加载中', silent: true })
    // Cleared only once the record has arrived, so a refused request leaves the old form standing.
    // If the acceptance then fails to load, there is no form and `failed` is set.
    form.value = undefined
    order.value = record
    mode.value = pageMode(mode.value, record, kind, account().accId)
    void lookUpHandler(record[kind.handlerField])
    const groups = description.acceptance ? await loadAcceptance(record.store_no, record[`${kind.prefix}showid`]) : []
    loaded = { ...readForm(description, record), groups }
    showForm()
  }

  function showForm() {
    if (!loaded) return
    // The clone keeps edits out of `loaded`, which `giveUpEntries` needs to get back to the
    // server's state.
    form.value = structuredClone(loaded)
    edited.value = false
    restored.value = mode.value === 2 && draft.follow(form.value!)
    if (mode.value === 4) draft.drop()
  }

  /** Several workers share an order as one text of ids, which stays as it is. */
  async function lookUpHandler(ids?: string) {
    if (!ids) return
    if (String(ids).includes(',')) handler.value = ids
    else handler.value = (await callServer<{ accId?: string } | undefined>('getAccountInfo_Api', { accid: ids }, { silent: true }))?.accId
  }

  async function locate() {
    // Outside iOS the position is asked for only if the stored permission is 1. Without a position
    // `opened` keeps its zeros.
    if (description.customer || (os !== 'ios' && String(storage.get('locationPermission')) !== '1')) return
    const here = await currentPosition().catch(() => undefined)
    if (here) opened.value = { x: String(here.longitude), y: String(here.latitude), address: addressText(here.address) }
  }

  /** Back to the order as the server has it. */
  function giveUpEntries() {
    // The draft has to go first, since `showForm` follows it again in mode 2.
    draft.drop()
    showForm()
  }

  return { lists, order, mode, form, handler, opened, failed, restored, edited, draft, start, load, showForm, locate, giveUpEntries }
}

export type LoadedOrder = ReturnType<typeof useOrder>
