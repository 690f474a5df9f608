/** One line of an equipment list, as the pages that choose and show it pass it on; what else a caller puts in stays there. */
export interface Equipment {
  isExpanded: boolean
  /** 0 a host, 1 anything else, -1 not chosen yet */
  type: number
  /** 0 new, 1 used, -1 not chosen yet */
  oldLevel: number
  /** the model, and its key */
  number: string
  numberId: string
  num: number
  /** pieces in stock */
  kcNum: number
  /** the category from the top level down */
  eqTypeId: (string | number)[]
  eqTypeValue: string[]
}

/** 0: chosen by category, 1: by model. */
export interface EquipmentList {
  sbList: Equipment[]
  modeType: number
}

/** The customer's own devices have no limit. */
export const unlimited = 999

/** A host entry without a product behind it. */
export const virtualHost = (): Equipment => ({
  isExpanded: true, type: 0, oldLevel: 0, number: '虚拟主机', numberId: '-1', num: 1, kcNum: 0, eqTypeId: [-1], eqTypeValue: ['主机'],
})
export const isVirtualHost = ({ numberId }: Pick<Equipment, 'numberId'>) => String(numberId) === '-1'

export const newEquipment = (): Equipment => ({
  isExpanded: true, type: -1, oldLevel: -1, number: '', numberId: '', num: 0, kcNum: 0, eqTypeId: [], eqTypeValue: [],
})

/** The device rows that the server takes; additions name each one's kind as well. */
export const deviceRows = ({ sbList, modeType }: EquipmentList, { withKind = false } = {}) => sbList.map((item) => {
  const byCategory = Number(modeType) === 0
  return {
    isNew: item.oldLevel === 0 ? 1 : 0,
    ...(withKind && { isMain: item.type }),
    quantity: item.num,
    warehouseCategoryName: item.eqTypeValue,
    ...(byCategory && { warehouseCategoryId: item.eqTypeId }),
    ...((!byCategory || isVirtualHost(item)) && { warehouseDeviceId: item.numberId, deviceModel: item.number }),
  }
})

/** A device as the server has stored it. */
export interface StoredDevice {
  isMain?: number | string
  isNew?: number | string
  quantity?: number | string
  deviceModel?: string
  warehouseDeviceId?: string | number
  warehouseCategoryId?: (string | number)[]
  warehouseCategoryName?: string[]
}

/** The list that stored devices were sent from. The virtual host looks alike in both modes, so the others tell. */
export function equipmentOf(devices: StoredDevice[]): EquipmentList {
  const sbList = devices.map((device) => ({
    isExpanded: true,
    type: Number(device.isMain) === 1 ? 0 : 1,
    oldLevel: Number(device.isNew) === 1 ? 0 : 1,
    number: device.deviceModel ?? '',
    numberId: String(device.warehouseDeviceId ?? ''),
    num: Number(device.quantity) || 0,
    kcNum: 0,
    eqTypeId: device.warehouseCategoryId ?? [],
    eqTypeValue: device.warehouseCategoryName ?? [],
  }))
  const telling = sbList.find((item) => !isVirtualHost(item))
  const byModel = telling ? telling.numberId !== '' : !!sbList.length && !sbList[0].eqTypeId.length
  return { sbList, modeType: byModel ? 1 : 0 }
}
