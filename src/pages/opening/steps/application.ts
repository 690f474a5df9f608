/*
 * Defines the record that the steps gather and five of the steps themselves, each as a
 * `StepFields`. A flow lists its steps and hands its `Reading` to their `read`, which turns a
 * draft or the server's record into complete fields, with empty values for what is missing.
 * `checks` then judge those fields, and `write`, where a step has one, alters them before they go
 * into the record. A new step has to give every field a value in `read`, since the checks rely on
 * it.
 */
import type { FieldRow, FormCheck } from '@/components/form/fields'
import { sameCode } from '@/components/form/rows'
import { isDeviceBound, isHostReady, type Installation } from './sectorInfo'

export interface Contact {
  name: string
  post: string
  contactInformation: string
  remark: string
}

interface Holder {
  /** whether the card stands open */
  isExpanded: boolean
  /**
   * These names go to the server and come back as they stand; records/siteRecord.ts reads the same
   * ones.
   */
  ContactsName: string
  passwordBZ: string
  ContactsTell: string
}

/** What the steps gather, field by field as the server takes it. */
export interface Application {
  id: string
  heavyServiceNo: string
  openTime: string
  storeNo: string
  storeName: string
  storeAddress: string
  workspaceName: string
  workspaceId: string
  storeGpsx: string | number
  storeGpsy: string | number
  heavyServiceType: string
  infoOpenPicUrl: string[]
  customerLeftHead: string
  customerRightHead: string
  /**
   * A list, though the checks of the device step look at its first entry alone.
   */
  userSectorInfo: Installation[]
  /**
   * '' means not answered yet and is kept apart from 0, which is a chosen no.
   */
  filedAuxPowerSupply: number | ''
  isKeepPeople: number | ''
  rearDetectionPath: string
  customerComments: string
  leadingCadreName: string
  leadingCadreInformation: string
  contactInformation: Contact[]
  passwordHolderInfo: Holder[]
}

/** As the server keeps it. */
export type StoredApplication = Partial<Application> & { creator?: string; finish?: boolean }

/** Where the flows read the same record differently. */
export interface Reading {
  /**
   * Gets all stored contacts, perhaps none, and may return undefined, which is then shown as an
   * empty contact.
   */
  secondContact(contacts: Contact[]): Contact | undefined
  /** a stored record without holders gets an empty one all the same */
  alwaysHolder: boolean
}

export interface StepFields {
  /** under the mark of the step */
  name: string
  /** what the step shows of a draft or of the server's record, or untouched */
  read(stored: Partial<Application> | undefined, reading: Reading): Partial<Application>
  /**
   * Each check is a field key, a test that holds when the field is in order, and the text to show
   * when it is not.
   */
  checks: FormCheck<any>[]
  /** a step of input rows alone */
  rows?: { title: string; fields: FieldRow[]; note?: string }
  /** what goes into the record, if not the fields as they stand */
  write?(fields: Partial<Application>): Partial<Application>
}

/**
 * Keeps '' as unanswered and brings the rest to the numbers that the options use: '1' becomes 1,
 * null becomes 0.
 */
const yes = (value: unknown) => (value === '' ? '' : sameCode(value, 1) ? 1 : 0)
const options = (one: string, nought: string) => [{ code: 1, desc: one }, { code: 0, desc: nought }]
export const longText = 1000
/**
 * Builds a new object with all four texts, so that the inputs have a value to start from and
 * nothing beyond these fields is taken over.
 */
const contact = (from?: Partial<Contact>): Contact =>
  ({ name: from?.name ?? '', post: from?.post ?? '', contactInformation: from?.contactInformation ?? '', remark: from?.remark ?? '' })
/**
 * A function and not a constant, so that holders added one after another do not share one object.
 */
export const emptyHolder = (): Holder => ({ isExpanded: true, ContactsName: '', passwordBZ: '', ContactsTell: '' })

export const pictures: StepFields = {
  name: '图片',
  read: (stored) => ({ infoOpenPicUrl: stored?.infoOpenPicUrl ?? [] }),
  checks: [['infoOpenPicUrl', ({ infoOpenPicUrl }) => infoOpenPicUrl.length > 0, '请先上传图片']],
  rows: {
    title: '上传图片',
    fields: [{ key: 'infoOpenPicUrl', label: '上传图片', control: 'pictures', required: true }],
    note: '请上传安全防范系统开通验收单和图纸，最多上传9张。',
  },
}

export const doorHeads: StepFields = {
  name: '门头',
  read: (stored) => ({ customerLeftHead: stored?.customerLeftHead ?? '', customerRightHead: stored?.customerRightHead ?? '' }),
  checks: [
    ['customerLeftHead', (form) => !!form.customerLeftHead, '请输入面对客户处左边门头名称'],
    ['customerRightHead', (form) => !!form.customerRightHead, '请输入面对客户处右边门头名称'],
  ],
  rows: {
    title: '报警系统基本资料',
    fields: [
      { key: 'customerLeftHead', label: '面对客户处左边门头', control: 'text', required: true },
      { key: 'customerRightHead', label: '面对客户处右边门头', control: 'text', required: true },
    ],
  },
}

/**
 * The checks take the first entry of `userSectorInfo` apart, while `read` gives an empty list when
 * nothing is stored. An entry must therefore be laid in before they run. `every` holds for an
 * empty list, so a site with no hosts or no devices passes.
 */
export const installation: StepFields = {
  name: '设备',
  read: (stored) => ({ userSectorInfo: stored?.userSectorInfo ?? [] }),
  checks: [
    ['host', ({ userSectorInfo: [{ host }] }: Application) => host.every(isHostReady), '请完善主机信息'],
    ['device', ({ userSectorInfo: [{ device }] }: Application) => device.every(isDeviceBound), '请完善设备信息'],
  ],
}

export const siteFacts: StepFields = {
  name: '现场',
  // Without a record both choices stay open as ''. With one they go through `yes`, so a null from
  // the server shows as a chosen 0.
  read: (stored) => ({
    filedAuxPowerSupply: stored ? yes(stored.filedAuxPowerSupply) : '',
    isKeepPeople: stored ? yes(stored.isKeepPeople) : '',
    rearDetectionPath: stored?.rearDetectionPath ?? '',
    customerComments: stored?.customerComments ?? '',
  }),
  checks: [['filedAuxPowerSupply', (form) => form.filedAuxPowerSupply !== '', '请选择现场辅助电源辅助情况']],
  rows: {
    title: '现场信息',
    fields: [
      { key: 'filedAuxPowerSupply', label: '现场辅助电源', control: 'option', required: true, options: options('有', '无') },
      { key: 'isKeepPeople', label: '晚间客户处是否留人', control: 'option', options: options('是', '否') },
      { key: 'rearDetectionPath', label: '后方检查路径描述', control: 'area', placeholder: '请输入', max: longText },
      { key: 'customerComments', label: '备注', control: 'area', placeholder: '请输入', max: longText },
    ],
  },
  // The question of people staying is optional, so an open '' is stored as 0. The power supply
  // needs no such step, as its check refuses ''.
  write: (fields) => ({ ...fields, isKeepPeople: fields.isKeepPeople || 0 }),
}

export const contacts: StepFields = {
  name: '联系',
  // Two contacts come out whatever was stored, since the form shows both. Stored holders are kept,
  // even an empty list. If the field is missing, a new application starts with one empty holder,
  // while a stored record gets one only where `alwaysHolder` is set.
  read: (stored, { secondContact, alwaysHolder }) => ({
    leadingCadreName: stored?.leadingCadreName ?? '',
    leadingCadreInformation: stored?.leadingCadreInformation ?? '',
    contactInformation: [contact(stored?.contactInformation?.[0]), contact(secondContact(stored?.contactInformation ?? []))],
    passwordHolderInfo: stored?.passwordHolderInfo ?? (stored && !alwaysHolder ? [] : [emptyHolder()]),
  }),
  checks: [
    ['leadingCadreName', (form) => !!form.leadingCadreName, '请输入现场负责人姓名'],
    ['leadingCadreInformation', (form) => !!form.leadingCadreInformation, '请输入负责人联系方式'],
  ],
}
