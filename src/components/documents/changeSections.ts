import { deviceCards } from './deviceCards'
import type { RecordCard, RecordSection } from './recordSections'

/** A device change as the server has stored it; any field may be missing or null. */
export type DeviceChange = Record<string, any>

export const changedSite = ({ storeNo, storeName, storeAddress, workspaceName }: DeviceChange): RecordSection => ({
  title: '基本信息',
  rows: [['网点编号', storeNo, '无'], ['网点名称', storeName, '无'], ['网点地址', storeAddress, '无'], ['工作区域', workspaceName, '无']],
})

/** Devices to come; a host says what it will be called and where it hangs. */
export const addedDevices = ({ changeDeviceList }: DeviceChange): RecordSection => ({
  title: '加装设备',
  cards: deviceCards(changeDeviceList ?? []).map((card, index): RecordCard => {
    const { isMain, userName, userAddress } = changeDeviceList[index]
    const [age, model, quantity] = card.rows
    return {
      ...card,
      note: card.note === 'DVR/NVR' ? 'NVR/DVR' : card.note,
      rows: [age, model, ...(Number(isMain) === 1 ? [['主机名称', userName], ['主机地址', userAddress]] as RecordCard['rows'] : []), quantity],
    }
  }),
})

/** Devices that are taken away while others come. */
export const replacedDevices = ({ isChangeDevice }: DeviceChange): RecordSection | undefined => (isChangeDevice?.length ? {
  title: '拆除设备',
  cards: isChangeDevice.map(({ productName, productNo, thrSerialNo }: DeviceChange, index: number): RecordCard =>
    ({ title: `设备${index + 1}`, rows: [['设备名', productName], ['预留单号', productNo], ['序列号', thrSerialNo]] })),
} : undefined)

export const reducedDevices = ({ changeDeviceList }: DeviceChange): RecordSection => ({
  title: '减装列表',
  cards: (changeDeviceList ?? []).map(({ productName, thrSerialNo }: DeviceChange): RecordCard => ({ title: productName ?? '', rows: [['序列号', thrSerialNo, '—']] })),
})
