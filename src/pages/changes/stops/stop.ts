/*
 * Describes the flow that pauses the service of a site or ends it. `stop` takes the kind from the
 * title, and the resulting 0 or 1 picks the wording, the steps, the confirmation and the
 * `dismantleType` that is sent. A pause has the request alone; a dismantling adds `takeBack`,
 * whose ticks become `isLost` and are counted by `confirmTicks` before sending. The arrival part
 * then looks for records of the same kind by the name of the site and can read one by its id.
 */
import { askChecked } from '@/components/ask/askChecked'
import { markedDevices, type SiteDevice, type TickedDevice } from '@/components/devices/siteDevices'
import { firstRows } from '@/components/documents/documentPages'
import { readSite, siteChecks, siteFields, siteValues } from '@/components/sites/siteFields'
import type { Step, StepFlow } from '@/components/steps/flow'
import { dateOf } from '@/common/format/dates'
import { documentDraft } from '@/common/kept/drafts'
import { callServer, type CallOptions } from '@/common/server/server'
import { account } from '@/common/server/session'
import { tickStep } from '../devices/tickStep'
import type { StopItem } from './stopTarget'
import TickedList from './TickedList.vue'

/** A service that stops, as the server has it; any field may be missing. */
type Stop = Record<string, any>

/** The kinds by `dismantleType`. */
export const stopKinds = [
  { kind: 'pause', name: '暂停服务', record: '暂停服务', title: '暂停服务确认书', word: '暂停' },
  { kind: 'dismantling', name: '拆除离网', record: '拆除离网服务', title: '拆除离网服务确认书', word: '拆除离网' },
] as const

/**
 * `needsData` stands after the spread, so a caller's options can't switch it off. Options that are
 * passed replace the default busy text altogether.
 */
export const readStop = (id?: string | number, options: CallOptions = { busy: '加载中' }) =>
  callServer<Stop>('netWorkDismantleDetails', { id }, { ...options, needsData: true })
export const stopFlow = (number?: string) => ({ type: 'StorefrontDismantle', number })
export const voidStop = (dismantleNo: unknown) => callServer('storefrontDismantle', { dismantleNo, reason: '无' }, { busy: '作废中' })

const request = (type: number, again: boolean): Step<Stop> => {
  // `type` is the place in `stopKinds`, so the order of that list must match `dismantleType`.
  const { word } = stopKinds[type]
  // Of a dismantling that came back only the pictures and the devices are corrected.
  const readonly = again && type === 1
  return {
    name: '申请',
    // The fields get empty values when nothing is stored; the picture check reads `length` and
    // needs a list.
    read: (stored) => ({
      ...siteValues(stored),
      dismantleTime: dateOf(stored?.dismantleTime),
      dismantleRemark: stored?.dismantleRemark ?? '',
      dismantlePicUrl: stored?.dismantlePicUrl ?? [],
    }),
    site: readSite,
    checks: [
      ...siteChecks,
      ['workspaceName', ({ storeNo, workspaceName }) => !storeNo || !!workspaceName, '请选择工作区'],
      ['dismantleTime', ({ dismantleTime }) => !!dismantleTime, `请选择${word}时间`],
      ['dismantleRemark', ({ dismantleRemark }) => !!dismantleRemark, `请填写${word}原因`],
      ['dismantlePicUrl', ({ dismantlePicUrl }) => dismantlePicUrl.length > 0, '请先上传图片'],
    ],
    groups: [
      { title: '网点信息', fields: siteFields(601, { readonly }) },
      {
        title: '基本信息',
        fields: [
          { key: 'dismantleTime', label: `${word}时间`, control: 'date', required: true, readonly, placeholder: `请选择${word}时间` },
          { key: 'dismantleRemark', label: `${word}原因`, control: 'area', required: true, readonly, placeholder: `请输入${word}原因` },
        ],
      },
      { fields: [{ key: 'dismantlePicUrl', label: '上传图片', control: 'pictures', required: true }], note: '请上传暂停服务确认书，正面清晰照片。' },
    ],
  }
}

/**
 * Turns a stored record back into ticks: `isLost` 0 or "0" is ticked, 1 is not, and neither is a
 * device without the field, as `Number(undefined)` is NaN. No list gives an empty one.
 */
export const takenBack = ({ dismantleDeviceList }: Stop): TickedDevice[] =>
  (dismantleDeviceList ?? []).map((device: SiteDevice) => ({ ...device, ticked: Number(device.isLost) === 0 }))

/** Every device of the site is sent; one that nobody brought back is lost. */
const takeBack = tickStep({
  props: { title: '设备拆回确认', lead: '在确认已拆回的设备上打勾', empty: '暂无设备信息', all: true },
  // Both states are written, not only the ticked devices: of three with two ticked, three are
  // sent, with `isLost` 0, 0 and 1.
  write: (devices) => ({ dismantleDeviceList: markedDevices(devices, (ticked) => ({ isLost: ticked ? 0 : 1 })) }),
})

function confirmTicks({ dismantleDeviceList: all }: Stop) {
  // The strict comparison relies on the numbers that `takeBack` wrote. In that example the title
  // reads 2/3 and the dialog lists the two brought back.
  const devices = all.filter(({ isLost }: SiteDevice) => isLost === 0)
  return askChecked({ title: `拆除设备列表-已勾选（${devices.length}/${all.length}）`, content: TickedList, given: { devices } })
}

export const sendStop = (storefrontDismantle: Stop) => callServer('storeDismantleInsertOrUpd', { storefrontDismantle }, { busy: '提交中' })

/** Service that pauses, or ends with the devices brought back. `id` and `dismantleNo` are there for one that came back. */
export function stop({ title = '', id, dismantleNo }: Record<string, string | undefined>): StepFlow<Stop> {
  // Only the exact title of the dismantling gives 1; another title, or none, makes a pause.
  const type = title === stopKinds[1].title ? 1 : 0
  return {
    kind: stopKinds[type].kind,
    title,
    pages: ['', 'Two'].map((step) => `/pages/operateCenter/pauseSevrice/pauseSubmitData${step}`),
    steps: type ? [request(type, !!id), takeBack] : [request(type, !!id)],
    given: { title, id, dismantleNo },
    draft: documentDraft([title, id].join('/')),
    returned: id ? { read: (options) => readStop(id, options), flow: () => stopFlow(dismantleNo) } : undefined,
    voiding: { owner: ({ operator }) => operator, question: `确认作废该${title}申请？`, send: () => voidStop(dismantleNo) },
    confirm: type ? confirmTicks : undefined,
    // `whole` may override the stored `id` and `dismantleNo`, which are '' for a new one; kind and
    // operator are set last and can't be overridden by the form.
    send(whole, stored) {
      const { accId, accName, servicespId } = account()
      return sendStop({
        id: stored?.id ?? '', dismantleNo: stored?.dismantleNo ?? '', ...whole, dismantleType: type, operator: accId, operatorName: accName, servicespId,
      })
    },
    arrival: {
      async sent({ storeName }, options, again) {
        const { accId, servicespId } = account()
        const rows = await firstRows<StopItem>('queryStoreDismantleRecordList', { servicespId, keyword: storeName, accId, status: '' }, options)
        // The answer may hold both kinds, so the other is dropped. When sent again, only status 0
        // or 1 counts: a record still at 2 is the one that came back and not yet the new sending.
        return rows.filter(({ status, dismantleType }) => Number(dismantleType) === type && (!again || [0, 1].includes(Number(status)))).map(({ id }) => id)
      },
      read: readStop,
    },
    // Both kinds end on the success page, while device changes leave or go to the list.
    end: () => ({ follows: 'successPage', after: 500 }),
  }
}
