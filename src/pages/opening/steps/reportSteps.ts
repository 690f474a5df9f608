/*
 * Defines the five steps that openings and resumptions share: pictures, door heads, installation,
 * site facts and contacts. Each `read` fills a form from a stored report or from nothing, the
 * checks guard it, and `write`, where present, adjusts the values to be sent. The installation
 * step does more: `prepare` combines the contract's devices with what was sent back, and `lay`
 * puts earlier entries over that result. `Ways` carries the differences between the two kinds of
 * report.
 */
import { sameCode } from '@/components/form/rows'
import type { Step } from '@/components/steps/flow'
import { callServer } from '@/common/server/server'
import ContactsStep from './ContactsStep.vue'
import InstallationStep from './InstallationStep.vue'
import { emptyContact, emptyHolder, filled, longText, storedHolder, type Contact, type SiteReport } from './report'
import { filledIn, installationOf, isDeviceBound, isDisputed, isHostReady, renewedInstallation, withKnownZones, type ContractedDevice } from './sectorInfo'

/**
 * Keeps '' as "not chosen" and maps the rest to 1 or 0, the codes of the options: '1' gives 1,
 * null gives 0.
 */
const yes = (value: unknown) => (value === '' ? '' : sameCode(value, 1) ? 1 : 0)
const options = (one: string, nought: string) => [{ code: 1, desc: one }, { code: 0, desc: nought }]

/**
 * Exported on its own because one kind of resumption takes this step without the others.
 */
export const pictures: Step<SiteReport> = {
  name: '图片',
  read: (stored) => ({ infoOpenPicUrl: stored?.infoOpenPicUrl ?? [] }),
  checks: [['infoOpenPicUrl', ({ infoOpenPicUrl }) => infoOpenPicUrl.length > 0, '请先上传图片']],
  groups: [{
    title: '上传图片',
    fields: [{ key: 'infoOpenPicUrl', label: '上传图片', control: 'pictures', required: true }],
    note: '请上传安全防范系统开通验收单和图纸，最多上传9张。',
  }],
}

const doorHeads: Step<SiteReport> = {
  name: '门头',
  read: (stored) => ({ customerLeftHead: stored?.customerLeftHead ?? '', customerRightHead: stored?.customerRightHead ?? '' }),
  checks: [filled('customerLeftHead', '请输入面对客户处左边门头名称'), filled('customerRightHead', '请输入面对客户处右边门头名称')],
  groups: [{
    title: '报警系统基本资料',
    fields: [
      { key: 'customerLeftHead', label: '面对客户处左边门头', control: 'text', required: true },
      { key: 'customerRightHead', label: '面对客户处右边门头', control: 'text', required: true },
    ],
  }],
}

/**
 * Only the first entry of `userSectorInfo` is worked on. Its checks use `every`, so an
 * installation with no hosts or no devices passes them.
 */
const installation = (keepsZone: boolean): Step<SiteReport> => ({
  name: '设备',
  read: (stored) => ({ userSectorInfo: stored?.userSectorInfo ?? [] }),
  // Needs the `storeNo` gathered earlier. An absent answer counts as an empty contract; a returned
  // installation is renewed against today's rows, otherwise blank entries are made from them.
  async prepare({ userSectorInfo: [sentBack] = [] }, { storeNo }) {
    const rows = (await callServer<ContractedDevice[] | undefined>('queryDeviceListByStoreNo', { storeNo }, { busy: '加载中' })) ?? []
    return { userSectorInfo: [sentBack ? renewedInstallation(sentBack, rows) : installationOf(rows)] }
  },
  // Changes `now` in place and expects `prepare` to have filled its `userSectorInfo`. Returning
  // field names reports a dispute and leaves `now` as it was; returning nothing means the entries
  // were laid, or that there were none.
  lay(now, { userSectorInfo: [entered] = [] }, { userSectorInfo: [before] = [] }, isWanted) {
    if (!entered) return
    const [current] = now.userSectorInfo!
    // Without `before` there is nothing to compare with, so the entries are laid directly.
    // `isWanted` lets them through in spite of a dispute.
    if (before && !isWanted && isDisputed(current, entered, before)) return ['userSectorInfo']
    now.userSectorInfo = [filledIn(current, entered, before)]
  },
  checks: [
    ['host', ({ userSectorInfo: [{ host }] }: SiteReport) => host.every(isHostReady), '请完善主机信息'],
    ['device', ({ userSectorInfo: [{ device }] }: SiteReport) => device.every(isDeviceBound), '请完善设备信息'],
  ],
  body: InstallationStep,
  props: { keepsZone },
  // Runs over the installation on writing, so a device whose zone was deleted goes out with ''
  // rather than a zone that its host lacks.
  write: ({ userSectorInfo = [] }) => ({ userSectorInfo: userSectorInfo.map(withKnownZones) }),
})

export const siteFacts: Step<SiteReport> = {
  name: '现场',
  // Tests `stored` itself, since `yes(undefined)` is not '' and would preselect an answer on a
  // blank form.
  read: (stored) => ({
    filedAuxPowerSupply: stored ? yes(stored.filedAuxPowerSupply) : '',
    isKeepPeople: stored ? yes(stored.isKeepPeople) : '',
    rearDetectionPath: stored?.rearDetectionPath ?? '',
    customerComments: stored?.customerComments ?? '',
  }),
  checks: [['filedAuxPowerSupply', (form) => form.filedAuxPowerSupply !== '', '请选择现场辅助电源辅助情况']],
  groups: [{
    title: '现场信息',
    fields: [
      { key: 'filedAuxPowerSupply', label: '现场辅助电源', control: 'option', required: true, options: options('有', '无') },
      { key: 'isKeepPeople', label: '晚间客户处是否留人', control: 'option', options: options('是', '否') },
      { key: 'rearDetectionPath', label: '后方检查路径描述', control: 'area', placeholder: '请输入', max: longText },
      { key: 'customerComments', label: '备注', control: 'area', placeholder: '请输入', max: longText },
    ],
  }],
  // This question has no check, so it may still be '' here and goes out as 0; a chosen 1 or 0 is
  // unchanged.
  write: (fields) => ({ ...fields, isKeepPeople: fields.isKeepPeople || 0 }),
}

/** Where openings and resumptions differ in the same steps. */
export interface Ways {
  /**
   * Of contacts a, b and c an opening picks b and a resumption c; with a alone both give
   * undefined, which becomes an empty contact.
   */
  secondContact(contacts: Contact[]): Contact | undefined
  /** a stored report without holders gets an empty one all the same */
  alwaysHolder: boolean
  /** address code of the first password holder, and how many there may be */
  holders: { first: number; max: number }
  /** the zone of a device stays chosen when another host is that has it as well */
  keepsZone: boolean
}

const contacts = ({ secondContact, alwaysHolder, holders }: Ways): Step<SiteReport> => ({
  name: '联系',
  // Gives exactly two contacts, however many are stored. For the holders `??` steps in only when
  // the list is missing, so a stored empty list stays empty.
  read: (stored) => ({
    leadingCadreName: stored?.leadingCadreName ?? '',
    leadingCadreInformation: stored?.leadingCadreInformation ?? '',
    contactInformation: [emptyContact(stored?.contactInformation?.[0]), emptyContact(secondContact(stored?.contactInformation ?? []))],
    passwordHolderInfo: stored?.passwordHolderInfo?.map(storedHolder) ?? (stored && !alwaysHolder ? [] : [emptyHolder()]),
  }),
  checks: [filled('leadingCadreName', '请输入现场负责人姓名'), filled('leadingCadreInformation', '请输入负责人联系方式')],
  body: ContactsStep,
  props: { holders },
})

/** What follows the site itself. */
export const reportSteps = (ways: Ways) => [pictures, doorHeads, installation(ways.keepsZone), siteFacts, contacts(ways)]
