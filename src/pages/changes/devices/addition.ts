/*
 * Lets a user ask for more devices at a site and, if old ones go back, tick those in a second
 * step. Picking a site runs `takeSite`, which fits the devices already chosen to it;
 * `chooseDevices` hands that list to the equipment page and takes the new one back. `request`
 * writes the form as `changeDeviceList`, and the tick step adds `isChangeDevice`, which decides
 * how the user is asked to confirm and how the flow ends. Draft, voiding and sending are shared
 * with reductions through `changeDocument` and `sendChange`.
 */
import type { DeviceChange } from '@/components/documents/changeSections'
import { readSite, siteFields, siteValues } from '@/components/sites/siteFields'
import type { Step, StepFlow } from '@/components/steps/flow'
import { editorsOf } from '@/common/kept/drafts'
import { callServer } from '@/common/server/server'
import { deviceRows, equipmentOf, unlimited, type Equipment, type EquipmentList } from '@/domain/equipment'
import { askUser } from '@/platform/overlays/ask'
import { toast } from '@/platform/overlays/dialogs'
import type { usePage } from '@/platform/pages/usePage'
import { changeDocument, sendChange, tickedDevices } from './change'
import { tickStep } from './tickStep'

type Page = ReturnType<typeof usePage>
interface Form {
  storeNo: string
  storeAddress: string
  /** 0: the devices of the site are the customer's own; -1 before there is a site */
  isRent: number
  storeType: string
  /** one entry: the list means nothing without the way it was chosen */
  equipment: EquipmentList
  /** 0 yes, 1 no */
  returns: number | ''
  [field: string]: any
}

/**
 * Stored values reach the form unconverted, so "0" has to count like 0; the -1 of a form without a
 * site is not the customer's.
 */
const ofCustomer = ({ isRent }: Form) => Number(isRent) === 0
const hasHost = ({ equipment }: Pick<Form, 'equipment'>) => equipment.sbList.some(({ type }) => Number(type) === 0)
const hostWarning = '您的已选设备清单中包含主机，请确认是否更换主机，如果是，请将原主机设备直接退回'

/** The devices stay when another site is chosen, but not what they owe to the site. */
function takeSite(form: Form, site: DeviceChange) {
  // A site row that doesn't tell `isRent` leaves -1 here, which makes `chooseDevices` read the
  // site again before it opens the list.
  form.isRent = Number(site.isRent ?? -1)
  form.storeType = site.storeType ?? ''
  for (const device of form.equipment.sbList as (Equipment & { userAddress?: string })[]) {
    // The address comes from the form and not from `site`, so the form must already hold that of
    // the new site.
    if (Number(device.type) === 0) device.userAddress = form.storeAddress
    if (ofCustomer(form)) Object.assign(device, { kcNum: unlimited, num: 1 })
  }
}

async function chooseDevices(page: Page, form: Form, editors: string) {
  if (!form.storeNo) return toast('请选择网点编号')
  // The site's row in the search may not tell all of it.
  if (!form.storeType || form.isRent < 0) {
    // Runs when the type is empty or `isRent` is still -1. A site that tells no `isRent` even now
    // counts as 1, so the equipment page isn't opened with -1.
    const site = await readSite(form.storeNo)
    Object.assign(form, { isRent: Number(site.isRent ?? 1), storeType: site.storeType ?? '' })
  }
  const types = await callServer<{ storeType: string; enableVirtualHost?: string }[]>('uniformQuery', { code: 'storefront_type_config', pageNum: 1, enable: 1 })
  // Without the types the page stays closed, since `enableVirtualHost` is looked up in them by the
  // type of the site.
  if (!types) return
  // The list travels as JSON text. The draft key ends in the site number, so what is begun for one
  // site doesn't turn up at another.
  const chosen = await page.openForResult<EquipmentList>('/pages/operateCenter/equipmentList', {
    isRent: form.isRent, sbList: JSON.stringify(form.equipment.sbList), modeType: form.equipment.modeType, addFrom: 1, StoreType: form.storeType,
    enableVirtualHost: types.find(({ storeType }) => storeType === form.storeType)?.enableVirtualHost, draft: `${editors}/${form.storeNo}`,
  })
  // Leaving the page without a result keeps the former choice. A result replaces list and
  // `modeType` together, as the one is read by the other.
  if (chosen) form.equipment = chosen
}

/** Tells it once for each site. */
function ownDevicesNote() {
  let told: string | undefined
  return ({ storeNo, isRent }: Pick<Form, 'storeNo' | 'isRent'>) => {
    if (isRent === 0 && storeNo !== told) void askUser({ type: 'info', title: '提示', text: '该网点设备来源为客户,加装时需客户提供设备', cancel: false })
    // Remembered for sites that need no note too, so only repeats in a row are silent: site A with
    // 0 tells, A again is quiet, B with 1 is quiet, and A after that tells once more.
    told = storeNo
  }
}

/**
 * The default argument makes one note for the whole step, so `site` and `chosen` share what was
 * told and don't tell the same site twice.
 */
const request = (page: Page, editors: string, noteOwnDevices = ownDevicesNote()): Step<any> => ({
  name: '申请',
  // `returns` of a draft is kept. A record without it gets 0 if `isChangeDevice` is filled and 1
  // if not; with nothing stored it stays '', so the question shows as unanswered.
  read: (stored): Partial<Form> => ({
    ...siteValues(stored),
    isRent: stored?.isRent ?? -1,
    storeType: stored?.storeType ?? '',
    equipment: stored?.equipment ?? equipmentOf(stored?.changeDeviceList ?? []),
    returns: stored?.returns ?? (!stored ? '' : stored.isChangeDevice ? 0 : 1),
    remark: stored?.remark ?? '',
  }),
  site: async (storeNo) => {
    const site = await readSite(storeNo)
    const isRent = Number(site.isRent ?? -1)
    noteOwnDevices({ storeNo, isRent })
    return { ...site, isRent }
  },
  checks: [
    ['storeNo', (form) => !!form.storeNo, '请选择网点编号'],
    ['storeName', (form) => !!form.storeName, '请选择网点名称'],
    ['equipment', ({ equipment }) => equipment.sbList.length > 0, '设备不能为空'],
    // Those of a customer are known by their model alone, and may have been chosen by category for another site.
    ['equipment', (form) => (!ofCustomer(form) && Number(form.equipment.modeType) === 0) || form.equipment.sbList.every(({ number }: Equipment) => !!number), '请选择设备型号'],
    ['remark', (form) => !!form.remark, '请输入加装事由'],
  ],
  groups: [
    { title: '网点信息', fields: siteFields(601, {
      chosen(form, site) {
        // Must come before the note, which compares `isRent` with the number 0 and reads it from
        // the form that `takeSite` has just set.
        takeSite(form as Form, site)
        noteOwnDevices(form as Form)
      },
    }) },
    {
      fields: [
        {
          key: 'equipment', label: '设备清单', control: 'pick', required: true, placeholder: '去选择',
          text: ({ equipment: { sbList } }) => sbList.length ? `已选${sbList.length}个` : '', open: (form) => chooseDevices(page, form as Form, editors),
        },
        { key: 'returns', label: '此次变更是否包含设备退回', control: 'option', options: [{ code: 0, desc: '是' }, { code: 1, desc: '否' }] },
      ],
      note: (form) => hasHost(form) ? hostWarning : undefined,
    },
    { fields: [{ key: 'remark', label: '加装事由', control: 'area', required: true }] },
  ],
  // `returns` is not written; `read` works it out again from `isChangeDevice`.
  write: (form: any) => ({ ...siteValues(form), remark: form.remark, changeDeviceList: deviceRows(form.equipment, { withKind: true }) }),
  // Only 0 leads on to the ticking. An unanswered '' ends here like 1, as no check asks for an
  // answer.
  ends: ({ returns }) => returns !== 0,
})

/** More devices for a site in service. Those that go back in exchange are ticked in a second step. */
export function addition(page: Page): StepFlow<any> {
  const { storeNo, changeNo } = page.query as Record<string, string | undefined>
  const document = changeDocument('addition', storeNo, changeNo)
  return {
    ...document,
    title: '加装变更',
    pages: ['addChange', 'reduceChangeTwo'].map((name) => `/pages/operateCenter/devChange/${name}`),
    steps: [request(page, editorsOf(document.draft, 1)), tickStep({
      props: { title: '设备变更确认', lead: '在确认变更的设备上打勾' },
      none: '请选择要变更的设备',
      // Kept apart from `changeDeviceList`, which holds the devices that are added.
      write: (devices) => ({ isChangeDevice: tickedDevices(devices) }),
    })],
    given: { changeNo, pushType: 1 },
    confirm({ isChangeDevice, changeDeviceList }) {
      // Devices to go back were ticked, so the short question is enough; otherwise a host among
      // the rows brings up the warning of the first step again.
      if (isChangeDevice) return askUser({ type: 'info', title: '提交', text: '确定提交吗？', dismissible: false })
      const host = changeDeviceList.some(({ isMain }: DeviceChange) => Number(isMain) === 0)
      return askUser({
        type: 'info', title: '确定提交吗？', ok: '确认提交', cancel: host ? '重新修改' : '取消', dismissible: false,
        ...(host && { noteLead: '友情提示：', note: hostWarning }),
      })
    },
    send: (whole, stored) => sendChange('0', whole, stored),
    end: ({ isChangeDevice }) => ({ follows: isChangeDevice ? 'leave' : 'list', after: 500 }),
  }
}
