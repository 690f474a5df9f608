/*
 * Supplies the step flow that collects a site's details in two steps and sends them in one call.
 * Opening it reads the design and any stored site together; the steps then pick their own fields
 * from that result, and `lay` puts earlier entries over it. The devices come from the design
 * throughout, and only the names and places of its hosts are carried over from what was entered.
 */
import { deviceModel } from '@/components/documents/deviceCards'
import { readDesign } from '@/components/designs/storedDesign'
import type { Step, StepFlow } from '@/components/steps/flow'
import { orderPast } from '@/components/designs/customerOrders'
import { changedByBoth } from '@/common/changesOf'
import { isPhone } from '@/common/format/checks'
import { documentDraft } from '@/common/kept/drafts'
import { pairAlike } from '@/common/pairAlike'
import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import ConnectionsStep from './ConnectionsStep.vue'
import type { DesignedDevice, SiteHost, SiteInformation } from './newSite'
import SiteStep from './SiteStep.vue'

type Fields = Partial<SiteInformation>

/**
 * Null and undefined become '', so form fields hold strings.
 */
const text = (value: unknown) => String(value ?? '')
const texts = <Key extends keyof SiteInformation>(from: Fields = {}, ...keys: Key[]) =>
  Object.fromEntries(keys.map((key) => [key, text(from[key])])) as Pick<SiteInformation, Key>

/**
 * `Number` lets both 1 and '1' mark a main device; the others stay out of this list and appear
 * only in `device`.
 */
const hostsOf = (devices: DesignedDevice[]): SiteHost[] => devices.filter(({ isMain }) => Number(isMain) === 1).map((device) => ({
  deviceModel: deviceModel(device) ?? '', userName: text(device.userName), userAddress: text(device.userAddress), id: device.id,
}))

/** The server takes neither commas nor blanks in it. */
const nameOf = ({ storeName }: Fields) => storeName?.replace(/[, ]/g, '')

const steps: Step<SiteInformation>[] = [
  {
    name: '客户信息录入',
    next: '保存并下一步',
    read: (stored) => ({
      ...texts(stored, 'isCity', 'belongArea', 'storeName', 'storeAddress', 'storeGpsx', 'storeGpsy', 'storeContacts', 'storeTel'),
      store_pics: stored?.store_pics ?? [], sbList: stored?.sbList ?? [], device: stored?.device ?? [],
    }),
    checks: [
      ['storeName', (fields: Fields) => !!nameOf(fields), '请输入网点名称'],
      ['storeTel', ({ storeTel }: Fields) => isPhone(storeTel), '电话格式不正确'],
      ['store_pics', ({ store_pics: pictures }: Fields) => !!pictures?.length, '请先上传图片'],
    ],
    // The hosts are those of the design as it is now; by whichever name and place they were given.
    lay(now, { sbList: hosts = [], ...entered }, before, isWanted) {
      // Fields changed both in the stored data and in the entries since `before` are held back,
      // unless the entries are expressly wanted. `device` is never among them, as it is not
      // entered here.
      const waits = isWanted ? [] : changedByBoth(now, entered, before).filter((key) => key !== 'device')
      // Lays the entries that do not wait; the conflicting ones keep the current value and are
      // reported through the return value.
      Object.assign(now, Object.fromEntries(Object.entries(entered).filter(([key]) => key !== 'device' && !waits.includes(key))))
      // Pairs by id, or by model for a host without one. A host newly added to the design finds no
      // partner and keeps its own name and place, while one that left the design is not brought
      // back.
      for (const [host, known] of pairAlike(now.sbList ?? [], hosts, ({ id, deviceModel }) => String(id ?? deviceModel))) {
        if (known) Object.assign(host, { userName: known.userName, userAddress: known.userAddress })
      }
      return waits
    },
    body: SiteStep,
    // Uses the same stripping as the check: 'A, B 1' is written as 'AB1', and a name of only
    // commas and blanks already fails as empty.
    write: (fields) => ({ ...fields, storeName: nameOf(fields) }),
  },
  { name: '设备信息', read: (stored) => texts(stored, 'useNetworkCable', 'useSimCard', 'usePhoneWire', 'siteTel1', 'siteTel2'), checks: [], body: ConnectionsStep },
]

/** The design's devices, and what was entered before when this comes round again. */
async function read(contractNo: string, storeNo: string): Promise<SiteInformation> {
  // Neither call needs the other's answer, so they run at once; if one fails, the whole read
  // fails.
  const [design, site] = await Promise.all([
    readDesign({ contractNo, storeNo }),
    callServer<{ info?: Fields } | undefined>('queryStoreInfo', { contractNo, accId: account().accId }),
  ])
  const device = design.device ?? []
  // The order matters: the stored site is spread first, so the design's devices and hosts replace
  // whatever it holds under those keys. `||` also passes over an empty stored number in favour of
  // the given one.
  return { ...site?.info, storeNo: site?.info?.storeNo || storeNo, device, sbList: hostsOf(device) } as SiteInformation
}

/**
 * Only these are sent as strings; pictures, coordinates and address are added in `send` just as
 * the form holds them.
 */
const infoKeys = ['storeNo', 'storeName', 'storeContacts', 'storeTel', 'belongArea', 'isCity', 'useNetworkCable', 'useSimCard', 'usePhoneWire', 'siteTel1', 'siteTel2'] as const

/** Told before the contract is made of an approved design. */
export function siteInformation({ contractNo = '', storeNo = '' }: Record<string, string | undefined>): StepFlow<SiteInformation> {
  return {
    kind: 'design',
    pages: ['One', 'Two'].map((step) => `/pages/operateCenter/contract${step}Step`),
    steps,
    given: { contractNo, storeNo },
    begin: { storeNo },
    draft: documentDraft(`site/${contractNo}`),
    returned: {
      needed: true,
      read: () => read(contractNo, storeNo),
      flow: () => ({ type: '' }),
    },
    async send(whole, stored) {
      const params = {
        info: {
          ...texts({ ...whole, storeNo: stored?.storeNo ?? storeNo }, ...infoKeys),
          store_pics: whole.store_pics, operator: account().accId, storeGpsx: whole.storeGpsx, storeGpsy: whole.storeGpsy, storeAddress: whole.storeAddress,
        },
        device: whole.sbList,
      }
      await callServer('createStorefrontInfo', params, { busy: '加载中' })
    },
    arrival: {
      // Gives the contract number as the sole match once the order is past the `sf_info` step, and
      // an empty list otherwise; the anchors keep longer step names from matching.
      sent: async (_, options) => ((await orderPast(contractNo, /^sf_info$/, options)) ? [contractNo] : []),
      read: async (_, options) => (await callServer<{ info?: Fields } | undefined>('queryStoreInfo', { contractNo, accId: account().accId }, options))?.info,
    },
    end: () => ({ follows: 'leave', after: 1000 }),
    // It still shows the design without its site.
    closesOpener: true,
  }
}
