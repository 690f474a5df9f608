/*
 * Describes the flow that takes devices away from a site: a request with pictures and a reason,
 * then the ticking of the devices. `changeDocument` supplies draft, voiding and reading, and the
 * ticks of the second step become the `changeDeviceList` that `sendChange` posts.
 */
import type { DeviceChange } from '@/components/documents/changeSections'
import { readSite, siteChecks, siteFields, siteValues } from '@/components/sites/siteFields'
import type { Step, StepFlow } from '@/components/steps/flow'
import { changeDocument, sendChange, tickedDevices } from './change'
import { tickStep } from './tickStep'

/**
 * With a `changeNo` the site fields are locked and the number is shown under the reason, as a
 * change that came back stays with its site.
 */
const request = (changeNo?: string): Step<DeviceChange> => ({
  name: '申请',
  read: (stored) => ({ ...siteValues(stored), picUrl: stored?.picUrl ?? [], remark: stored?.remark ?? '' }),
  site: readSite,
  checks: [
    ...siteChecks,
    ['picUrl', ({ picUrl }) => picUrl.length > 0, '请先上传图片'],
    ['remark', ({ remark }) => !!remark, '请输入减装事由'],
  ],
  groups: [
    { title: '网点信息', fields: siteFields(601, { readonly: !!changeNo }) },
    { fields: [{ key: 'picUrl', label: '上传图片', control: 'pictures', required: true }], note: '请上传防区图，正面清晰照片。' },
    { fields: [{ key: 'remark', label: '减装事由', control: 'area', required: true }], note: changeNo && `单据编号：${changeNo}` },
  ],
})

/** Devices of a site in service that are taken away. */
export const reduction = ({ storeNo, changeNo }: Record<string, string | undefined>): StepFlow<DeviceChange> => ({
  ...changeDocument('reduction', storeNo, changeNo),
  title: '减装变更',
  pages: ['One', 'Two'].map((step) => `/pages/operateCenter/devChange/reduceChange${step}`),
  steps: [request(changeNo), tickStep({
    props: { title: '设备减装确认', lead: '在确认减装的设备上打勾' },
    none: '请选择要减装的设备',
    // Here the ticked devices are the change itself; an addition sends its ticks as
    // `isChangeDevice` instead.
    write: (devices) => ({ changeDeviceList: tickedDevices(devices) }),
  })],
  given: { changeNo },
  send: (whole, stored) => sendChange('1', whole, stored),
  // Unlike an addition, the end doesn't depend on what was ticked.
  end: () => ({ follows: 'leave', after: 500 }),
})
