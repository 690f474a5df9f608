import { told, type FieldRow, type FormCheck, type Values } from '@/components/form/fields'
import { isGiven, sameCode } from '@/components/form/rows'
import type { AlarmEvent } from '@/domain/alarmEvent'
import type { HostRow, StaffRow } from '@/domain/records'
import type { OrderLists } from '../orderDictionary'
import type { Point } from '@/common/distance'
import type { Account } from '@/common/server/session'
import type { OrderKind } from '@/domain/orderKinds'

/** What the dispatcher enters; the kind's own values stand beside these. */
export interface DispatchForm extends Values {
  host?: HostRow
  workers: StaffRow[]
  /** distances to the workers count from here: the host, or the customer's address */
  position: Point
  /** paths of the pictures that go with the order */
  imgArray: string[]
}

/** What a new order's record is made of. */
interface Dispatched {
  form: DispatchForm
  lists: OrderLists
  me: Account
  /** the reserved order number */
  showid: string
  /** stored addresses */
  pictures: string[]
}

export type Check = FormCheck<DispatchForm>

/** What the dispatch of one kind of order has of its own. */
export interface DispatchDescription {
  kind: OrderKind
  /** placeholder of the search for the alarm host; without it the customer is described in the fields */
  hostPlaceholder?: string
  worker: { several?: true; placeholder?: string }
  /** which entries of the option lists can be chosen; without it there are no lists */
  lists?(given: OrderLists): OrderLists
  /** values at the opening, perhaps of the alarm event that the order is for */
  start(now: string, event?: AlarmEvent): Values
  fields(lists: OrderLists): FieldRow<DispatchForm>[]
  checks: Check[]
  record(given: Dispatched): Record<string, unknown>
}

export const emptyForm = (): DispatchForm => ({ host: undefined, workers: [], position: { longitude: 0, latitude: 0 }, imgArray: [] })

export const positionOf = ({ userGpsx, userGpsy }: HostRow): Point => ({ longitude: Number(userGpsx) || 0, latitude: Number(userGpsy) || 0 })

/** A choice from an earlier day may be gone from its list: an empty row then asks for another. */
export function clearStale(fields: FieldRow<DispatchForm>[], form: DispatchForm) {
  for (const { key, control, options } of fields) {
    if (control === 'option' && !told(options, form)?.some(({ code }) => sameCode(code, form[key]))) form[key] = ''
  }
}

export const filled = (key: string, text: string): Check => [key, (form) => isGiven(form[key]), text]
export const hostChosen: Check = ['host', ({ host }) => !!host, '请选择主机']
export const workerChosen = (text: string): Check => ['workers', ({ workers }) => workers.length > 0, text]

export const workerIds = ({ workers }: DispatchForm) => workers.map(({ accId }) => accId).join()
