import { listOf } from '@/common/server/listOf'
import { pairAlike } from '@/common/pairAlike'
import { callServer } from '@/common/server/server'

/** A device that hangs at a site, as the server lists it; sent back whole. */
export interface SiteDevice {
  deviceId?: string | number
  deviceModel?: string
  devPlantId?: string
  warehouseCategoryName?: string[]
  thrSerialNo?: string
  serialNo?: string
  productName?: string
  productNo?: string
  [field: string]: unknown
}
export type TickedDevice = SiteDevice & { ticked: boolean }

export const serialOf = ({ thrSerialNo, serialNo }: SiteDevice) => thrSerialNo || serialNo || ''

/** What tells a device from others of its site, whatever else has changed. */
export const nameOfDevice = ({ deviceId, devPlantId, deviceModel, productNo, ...device }: SiteDevice) =>
  String(deviceId || JSON.stringify([devPlantId, deviceModel, productNo, serialOf(device)].map((part) => part ?? '')))

export const readSiteDevices = async (storeNo?: string) =>
  listOf(await callServer<SiteDevice[]>('uniformQuery', { code: 'storefront_device_list', storeNo, pageNum: 1 }, { busy: '加载中' }))

/** The devices as they are now, with the ticks that they had; the unticked ones tell which of several alike was meant. */
export const withTicks = (devices: SiteDevice[], earlier: TickedDevice[] = []): TickedDevice[] =>
  pairAlike<SiteDevice, TickedDevice>(devices, earlier, nameOfDevice).map(([device, known]) => ({ ...device, ticked: !!known?.ticked }))

export const tickedOf = <Device extends { ticked: boolean }>(devices: Device[]) => devices.filter(({ ticked }) => ticked)

/** As they came, each with its mark in the server's words. */
export const markedDevices = (devices: TickedDevice[], mark: (ticked: boolean) => object): SiteDevice[] =>
  devices.map(({ ticked, ...device }) => ({ ...device, ...mark(ticked) }))
