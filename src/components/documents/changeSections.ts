import { callServer, type CallOptions } from '@/common/server/server'
import { deviceCards } from './deviceCards'
import type { RecordCard, RecordSection } from './recordSections'

/** A device change as the server has stored it; any field may be missing. */
export type DeviceChange = Record<string, any>

export const readChange = (changeNo?: string, options: CallOptions = { busy: '加载中' }) =>
  callServer<DeviceChange>('netWorkChangeDetails', { changeNo }, { ...options, needsData: true })

/** The site that a document is about. */
export const siteSection = ({ storeNo, storeName, storeAddress, workspaceName }: Record<string, any>, { area = '工作区', none }: { area?: string; none?: string } = {}): RecordSection => ({
  title: '基本信息',
  rows: [['网点编号', storeNo, none], ['网点名称', storeName, none], ['网点地址', storeAddress, none], [area, workspaceName, none]],
})

/** Devices to come; a host says what it will be called and where it hangs. */
export const addedDevices = ({ changeDeviceList }: DeviceChange): RecordSection => ({
  title: '加装设备',
  cards: deviceCards(changeDeviceList ?? []).map((card, index): RecordCard => {
    const { isMain, userName, userAddress } = changeDeviceList[index]
    return {
      ...card,
      note: card.note?.replace('DVR/NVR', 'NVR/DVR'),
      rows: Number(isMain) === 1 ? [['主机名称', userName], ['主机地址', userAddress]] : [],
    }
  }),
})

/** Devices that are taken away while others come. */
export const replacedDevices = ({ isChangeDevice }: DeviceChange): RecordSection | undefined => (isChangeDevice?.length ? {
  title: '拆除设备',
  cards: isChangeDevice.map(({ productName, productNo, thrSerialNo }: DeviceChange, index: number): RecordCard =>
    ({ title: productName ?? '--', note: `设备${index + 1}`, rows: [['预留单号', productNo], ['序列号', thrSerialNo]] })),
} : undefined)

export const reducedDevices = ({ changeDeviceList }: DeviceChange): RecordSection => ({
  title: '减装列表',
  cards: (changeDeviceList ?? []).map(({ productName, thrSerialNo }: DeviceChange): RecordCard => ({ title: productName ?? '', rows: [['序列号', thrSerialNo]] })),
})
