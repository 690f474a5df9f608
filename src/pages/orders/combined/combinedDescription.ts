import { searchFor } from '@/components/lists/searchFor'
import type { FieldRow, FormCheck, Values } from '@/components/form/fields'
import { isGiven, sameCode, type Option } from '@/components/form/rows'
import type { PictureSource } from '@/components/pictures/pickPictures'
import type { Account } from '@/common/server/session'
import type { OrderKind } from '@/domain/orderKinds'
import type { StaffRow } from '@/domain/records'
import type { OrderRecord, Photo } from '../orderDescription'

export type Person = Pick<StaffRow, 'accId' | 'ainfoRealname'>

/** What all steps of one order hold. The kind's own values stand under the names of their record fields. */
export interface CombinedForm extends Values {
  userId?: string
  userPlatid?: string
  userName?: string
  userAddress?: string
  /** distances to the staff count from here */
  position: { longitude: string | number; latitude: string | number }
  /** the one who answers for the order */
  worker?: Person
  /** three places for those who go on with it */
  executors: (Person | null)[]
  /** fixed places; a free one has no path */
  photos: Photo[]
}

interface Told {
  formId: string
  order: OrderRecord
  form: CombinedForm
  me: Account
  finishing: boolean
  now: Date
}

export interface CombinedStep {
  title: string
  fields(causes: Option[]): FieldRow<CombinedForm>[]
  checks: FormCheck<CombinedForm>[]
  record(told: Told): Record<string, unknown>
  /** who has done this step; `always`, or only once the step is closed */
  by?: { label: string; always?: true }
}

/** `subtype`, `operate` and `isover` of a call. */
type Codes = [subtype: string, operate: string, isover: string]

/** One kind of order from its dispatch to its end on one page. The last step handles it, those before pass it on. */
export interface CombinedDescription {
  kind: OrderKind
  steps: CombinedStep[]
  read(order: OrderRecord, causes: Option[]): Values
  /** causes of a fault, as the office has set them up */
  loadCauses?(): Promise<Option[]>
  codes: { save: Codes; finish: Codes }
  saved: string
  /** how many colleagues are recommended */
  recommended: number
  /** told at "设备" while no host is chosen */
  hostMissing?: string
  /** where photos may come from; without it the user chooses */
  photoSource?(form: CombinedForm): PictureSource
}

export const usual = {
  codes: { save: ['2', '1', '1'], finish: ['0', '1', '1'] },
  saved: '暂存成功',
  recommended: 100,
  hostMissing: '请先选择主机！',
} satisfies Partial<CombinedDescription>

/** The place in a fixed list is the code. */
export const choices = (...descs: string[]): Option[] => descs.map((desc, code) => ({ code, desc }))

export const codeRead = (value: unknown, none: string | number = 0) => (isGiven(value) ? (value as string | number) : none)
export const wholeRead = (value: unknown) => (isGiven(value) ? Number.parseInt(String(value), 10) : 0)
export const textsRead = (order: OrderRecord, ...fields: string[]) => Object.fromEntries(fields.map((field) => [field, order[field] ?? '']))

async function chooseHost(kind: 'hostByNumber' | 'hostByName', placeholder: string, form: Values) {
  const host = await searchFor(kind, { placeholder })
  if (!host) return
  const { userId, userPlatid, userName, userAddress, userGpsx, userGpsy } = host
  Object.assign(form, { userId, userPlatid, userName, userAddress, position: { longitude: userGpsx, latitude: userGpsy } })
}

export const hostRows: FieldRow<CombinedForm>[] = [
  { key: 'userPlatid', label: '主机编号', control: 'pick', placeholder: '请输入主机编号并搜索', required: true, open: (form) => chooseHost('hostByNumber', '请输入主机编号并搜索', form) },
  { key: 'userName', label: '主机名称', control: 'pick', placeholder: '请输入主机名称并搜索', open: (form) => chooseHost('hostByName', '请输入主机名称并搜索', form) },
  { key: 'userAddress', label: '主机地址', control: 'text', readonly: true, fallback: '自动带出无需填写' },
]

export const workerRow = (label: string): FieldRow<CombinedForm> => ({
  key: 'worker', label, control: 'pick', placeholder: `请输入${label}并搜索`, required: true,
  text: ({ worker }) => worker?.ainfoRealname,
  async open(form) {
    const from = { longitude: Number(form.position.longitude), latitude: Number(form.position.latitude) }
    const found = await searchFor('staff', { placeholder: `请输入${label}并搜索`, from })
    if (found) form.worker = { accId: found.accId, ainfoRealname: found.ainfoRealname }
  },
})

// The page draws these itself.
export const executorRow: FieldRow<CombinedForm> = { key: 'executors', label: '工单执行人', control: 'pick', required: true }
export const photoRow: FieldRow<CombinedForm> = { key: 'photos', label: '拍照', control: 'pick', required: true }
export const zoneRow: FieldRow<CombinedForm> = { key: 'zone', label: '防区图', control: 'pick' }

export const filled = (key: string, text: string): FormCheck<CombinedForm> => [key, (form) => isGiven(form[key]), text]
export const hostChosen: FormCheck<CombinedForm> = ['userPlatid', ({ userId }) => !!userId, '请选择主机']
export const workerChosen = (text: string): FormCheck<CombinedForm> => ['worker', ({ worker }) => !!worker, text]
export const executorChosen: FormCheck<CombinedForm> = ['executors', ({ executors }) => executors.some(Boolean), '请选择工单执行人']
export const hasPhoto = (text: string): FormCheck<CombinedForm> => ['photos', ({ photos }) => photos.some(({ path }) => path), text]

export const executorIds = ({ executors }: CombinedForm) => executors.flatMap((person) => person?.accId ?? []).join()

/** Of the order's own host; when another is chosen, the server knows its picture. */
export const zonePicture = (order: OrderRecord, { userId }: CombinedForm) => (sameCode(userId, order.user_id) ? order.zonepicurl : undefined)

export const photoFields = ({ photos }: CombinedForm) =>
  Object.fromEntries(photos.flatMap(({ path, time }, place) => [[`url${place + 1}`, path], [`picTime${place + 1}`, time]]))

/** The form of an order as the server has it. */
export function readCombined({ kind, read }: CombinedDescription, order: OrderRecord, causes: Option[]): CombinedForm {
  const stored = order[kind.photosField]?.[0] ?? {}
  const handler = order[kind.handlerField]
  return {
    userId: order.user_id,
    userPlatid: order.user_platid,
    userName: order.user_name,
    userAddress: order.user_address,
    position: { longitude: Number.parseFloat(order.user_gpsx), latitude: Number.parseFloat(order.user_gpsy) },
    worker: isGiven(handler) ? { accId: String(handler), ainfoRealname: order[kind.handlerNameField] ?? '' } : undefined,
    executors: [null, null, null],
    photos: [1, 2, 3, 4].map((slot) => ({ path: stored[`url${slot}`] ?? '', time: order[`picTime${slot}`] ?? stored[`picTime${slot}`] ?? '' })),
    ...read(order, causes),
  }
}
