import type { Fact } from '@/components/facts'
import { isGiven } from '@/components/form/rows'
import type { FieldRow, FormCheck, Values } from '@/components/form/fields'
import type { OrderLists } from './orderDictionary'
import type { Account } from '@/common/server/session'
import type { OrderKind } from '@/domain/orderKinds'
import type { CheckGroup } from './detail/acceptanceCheck'

/** The server's flat record of one order, the kind's own fields under its prefix. */
export type OrderRecord = Record<string, any>

/** A photo keeps the time at which the server stored it, wherever it stands in the row. */
export interface Photo {
  path: string
  time: string
}

/** What the worker enters. The kind's own values stand under the names of their record fields. */
export interface HandlingForm extends Values {
  /** "1" arrived, "0" not, "2" unanswered */
  turnUp: string
  /** "0" signed in, "1" far from the host, "2" not signed in */
  turnUpState: string
  gpsx: string
  gpsy: string
  address: string
  photos: Photo[]
  /** acceptance of the site's devices; while there are any they take the place of the photos */
  groups: CheckGroup[]
}

export interface Place {
  x: string
  y: string
  address: string
}

/** What a handling record is made of. */
interface Handled {
  formId: string
  order: OrderRecord
  form: HandlingForm
  me: Account
  /** account of the assigned worker, where it is known */
  handler?: string
  finishing: boolean
  /** where the worker was when the page opened */
  opened: Place
  now: Date
}

export interface Ways {
  openPage(address: string, query?: Record<string, string>): unknown
}

/** What a finish asks for: the field at fault, the test that must hold, what is told, and for how long. */
export type Check = FormCheck<HandlingForm>

/** What one kind of order has of its own. */
export interface OrderDescription {
  kind: OrderKind
  facts(order: OrderRecord, lists: OrderLists, ways: Ways): Fact[]
  /** the dispatcher's remark */
  remark(order: OrderRecord): unknown
  /** stored addresses of the pictures that came with the order */
  pictures?(order: OrderRecord): string[]
  /** takes the place of the host */
  customer?(order: OrderRecord, lists: OrderLists, ways: Ways): Fact[]
  tag?(order: OrderRecord): string | undefined
  lists?(given: OrderLists): OrderLists
  read(order: OrderRecord): Values
  fields(lists: OrderLists): FieldRow<HandlingForm>[]
  /** what a finished order shows in place of the fields */
  outcome(form: HandlingForm, lists: OrderLists): Fact[]
  /** fields whose edits are asked about before the page is left */
  guarded: string[]
  checks: Check[]
  record(handled: Handled): Record<string, unknown>

  photosLast?: boolean
  /** photos carry no watermark */
  plainCamera?: boolean
  /** the sign-in doesn't ask for the consent to the location first */
  signInFreely?: boolean
  /** the site's devices are photographed for their acceptance, which is stored before the order */
  acceptance?: boolean
  finishText?: string
  /** the order can't be read without its option lists */
  needsDictionary?: boolean
  transferReloadsList?: boolean
  /** the page closes after the server has refused */
  leavesAfterRefused: { save: boolean; finish: boolean }
}

/** The stored code as a number, or `none`. */
export function codeOf(value: unknown, none = -1) {
  const code = isGiven(value) ? Number.parseInt(String(value), 10) : none
  return Number.isNaN(code) ? none : code
}

const slots = [1, 2, 3, 4] as const

/** Photos come in the first entry of a list, with gaps where a slot is empty. */
function readPhotos(order: OrderRecord, { photosField }: OrderKind): Photo[] {
  const stored = order[photosField]?.[0] ?? {}
  return slots.flatMap((slot) => (stored[`url${slot}`] ? { path: stored[`url${slot}`], time: stored[`picTime${slot}`] ?? '' } : []))
}

export function readForm({ kind, read }: OrderDescription, order: OrderRecord): HandlingForm {
  const text = (field: string, empty = '') => (isGiven(order[field]) ? String(order[field]) : empty)
  return {
    turnUp: text(kind.arrivalField, '2'),
    turnUpState: text('turn_up_state', '2'),
    gpsx: text(`${kind.prefix}gpsx`),
    gpsy: text(`${kind.prefix}gpsy`),
    address: text(`${kind.prefix}address`),
    photos: readPhotos(order, kind),
    groups: [],
    ...read(order),
  }
}

/** The photos as a record names them. Of the empty slots only the last is named, unless told otherwise. */
export function photoFields(photos: Photo[], { nameAll = false } = {}) {
  return {
    ...Object.fromEntries(slots.map((slot) => [`url${slot}`, photos[slot - 1]?.path ?? (nameAll || slot === 4 ? '' : undefined)])),
    ...Object.fromEntries(slots.map((slot) => [`picTime${slot}`, photos[slot - 1]?.time ?? ''])),
    picGps1: '', picGps2: '', picGps3: '', picGps4: '',
  }
}

/** Whether and where the worker has signed in. */
export const arrivalFields = ({ prefix }: OrderKind, { gpsx, gpsy, address, turnUp, turnUpState }: HandlingForm) =>
  ({ [`${prefix}gpsx`]: gpsx, [`${prefix}gpsy`]: gpsy, [`${prefix}address`]: address, turn_up: turnUp, turn_up_state: turnUpState })

export const endPosition = ({ finishing, opened }: Handled) =>
  finishing ? { endGpsx: opened.x, endGpsy: opened.y, endGpsAddress: opened.address } : {}

export const arrivalChecks = (ms: number): Check[] => [
  ['turnUp', ({ turnUp }) => turnUp !== '2', '请选择是否到场', ms],
  ['gpsx', ({ turnUp, gpsx }) => turnUp !== '1' || gpsx !== '', '请点击现场签到', 1000],
]

export const hasPhoto = (ms: number): Check => ['photos', ({ photos }) => photos.length > 0, '至少上传一张图片', ms]

/** A host without a position counts as far from everyone: a sign-in there is abnormal. */
export const hostPlace = ({ user_gpsx, user_gpsy }: OrderRecord) => ({
  longitude: Number.parseFloat(user_gpsx) || 0,
  latitude: Number.parseFloat(user_gpsy) || 0,
})

export const dispatchTag = ({ sendType }: OrderRecord) => (sendType === '单人单' ? '' : sendType)
