import { isGiven } from '@/components/form/rows'
import type { RecordCard } from './recordSections'

/** A device of a design or a site, by its model or by the path of its category alone. */
interface DeviceRow {
  isMain?: number | string
  isNew?: number | string
  warehouseDeviceId?: string | number
  warehouseCategoryName?: string[]
  deviceModel?: string
  quantity?: number | string
}

const kinds: Record<string, string> = { 1: '主机', 2: 'DVR/NVR', 3: 'IPC', 4: '萤石设备' }

const deviceKind = ({ isMain }: DeviceRow) => kinds[String(isMain)] ?? '其他'

export const deviceModel = ({ warehouseDeviceId, warehouseCategoryName, deviceModel }: DeviceRow) =>
  isGiven(warehouseDeviceId) ? deviceModel : (warehouseCategoryName?.join('/') ?? '')

/** Two lines a device, the model first: an approver skims many of them. */
export const deviceCard = (index: number, kind: string, model: unknown, age: unknown, quantity: unknown): RecordCard =>
  ({ title: isGiven(model) ? String(model) : '--', note: `设备${index + 1} ${kind}`, brief: [['新旧', age], ['数量', quantity]], rows: [] })

export const deviceCards = (devices: DeviceRow[]): RecordCard[] => devices.map((device, index) =>
  deviceCard(index, deviceKind(device), deviceModel(device), Number(device.isNew) === 1 ? '新' : '旧', device.quantity || 0))
