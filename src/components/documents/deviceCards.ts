import { isGiven } from '@/components/form/rows'
import type { RecordCard } from './recordSections'

/** A device of a design or a site, by its model or by the path of its category alone. */
interface DeviceRow {
  isMain?: number | string | null
  isNew?: number | string | null
  warehouseDeviceId?: string | number | null
  warehouseCategoryName?: string[] | null
  deviceModel?: string | null
  quantity?: number | string | null
}

const kinds: Record<string, string> = { 1: '主机', 2: 'DVR/NVR', 3: 'IPC', 4: '萤石设备' }

const deviceKind = ({ isMain }: DeviceRow) => kinds[String(isMain)] ?? '其他'

export const deviceModel = ({ warehouseDeviceId, warehouseCategoryName, deviceModel }: DeviceRow) =>
  isGiven(warehouseDeviceId) ? deviceModel : (warehouseCategoryName?.join('/') ?? '')

export const deviceCards = (devices: DeviceRow[]): RecordCard[] => devices.map((device, index) => ({
  title: `设备${index + 1}`,
  note: deviceKind(device),
  rows: [['新旧', Number(device.isNew) === 1 ? '新' : '旧'], ['型号', deviceModel(device)], ['数量', device.quantity || 0]],
}))
