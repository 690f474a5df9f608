/*
 * Describes the data entered about a site and the rows its fields are drawn from. The rows name
 * keys of `SiteInformation`, so a renamed field has to change in both; siteInformation.ts reads,
 * checks and sends the same object.
 */
import type { StoredDesign } from '@/components/designs/storedDesign'
import type { FieldRow } from '@/components/form/fields'
import { areas } from './areas'

/** An alarm host of the design: what it is called at the site, and where it hangs. */
export interface SiteHost {
  /**
   * Hosts are matched with earlier entries by this id; without one, the device model takes its
   * place.
   */
  id?: string | number
  deviceModel: string
  userName: string
  userAddress: string
}

export type DesignedDevice = NonNullable<StoredDesign['device']>[number]

/** What is known of a site before it is built. */
export interface SiteInformation {
  storeNo: string
  isCity: string
  belongArea: string
  storeName: string
  storeAddress: string
  storeGpsx: string | number
  storeGpsy: string | number
  storeContacts: string
  storeTel: string
  store_pics: string[]
  /**
   * Only the main devices of the design, with the name and place that are entered; this list is
   * what gets sent as the devices.
   */
  sbList: SiteHost[]
  /** all devices of the design, to look at */
  device: DesignedDevice[]
  useNetworkCable: string
  useSimCard: string
  usePhoneWire: string
  siteTel1: string
  siteTel2: string
}
/**
 * The codes are strings, and stored values are turned into strings on reading, so a stored 1 finds
 * '1' here.
 */
const yesNo = [{ code: '1', desc: '是' }, { code: '0', desc: '否' }]

/**
 * The required name and phone have matching checks in the first step; the pictures are checked
 * there too but have no row here.
 */
export const siteRows: FieldRow<SiteInformation>[] = [
  { key: 'isCity', label: '市区/郊县', control: 'option', options: [{ code: '1', desc: '市区' }, { code: '0', desc: '郊县' }] },
  { key: 'belongArea', label: '所属区域', control: 'option', placeholder: '选择所属区域', options: areas.map((area) => ({ code: area, desc: area })) },
  { key: 'storeName', label: '网点名称', control: 'text', required: true, max: 16 },
  { key: 'storeAddress', label: '网点地址', control: 'text', placeholder: '点击选择网点地址' },
  { key: 'storeContacts', label: '网点联系人', control: 'text', max: 11, placeholder: '请输入网点联系人姓名' },
  { key: 'storeTel', label: '电话', control: 'tel', required: true, placeholder: '请输入联系人电话' },
]
export const connectionFields: FieldRow<SiteInformation>[] = [
  { key: 'useNetworkCable', label: '使用网线', control: 'option', options: yesNo },
  { key: 'useSimCard', label: '使用手机卡', control: 'option', options: yesNo },
  { key: 'usePhoneWire', label: '使用电话线', control: 'option', options: yesNo },
  { key: 'siteTel1', label: '现场电话1（非必填）', control: 'tel', placeholder: '请输入现场电话' },
  { key: 'siteTel2', label: '现场电话2（非必填）', control: 'tel', placeholder: '请输入现场电话' },
]
