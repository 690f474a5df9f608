import { sameCode } from '@/components/form/rows'
import { pairAlike } from '@/common/pairAlike'

/** A zone of an alarm host. */
export interface Zone {
  devASector: number
  alarmSetting: string
}

/** An alarm host: where it hangs and over which links it speaks. */
export interface Host {
  hostModel: string
  userName: string
  devPlantId: string
  installationPosition: string
  /** the chosen links, joined by ","; empty until the host has been filled in */
  transmissionMode: string
  ipAddress?: string
  mobileModePhone: string
  installMobileCardTime: string
  is_company_card: string
  is_router: string
  fixed_line_phone: string
  aSector: Zone[]
}

/** Any other device, bound to a host and perhaps to one of its zones. */
export interface Device {
  deviceModel: string
  warehouseCategoryName?: string[]
  /** model of the host, empty until bound */
  connectHost: string
  /** the host's own number */
  devPlantId: string
  aSector: number | ''
  installPosition: string
}

export interface Installation {
  host: Host[]
  device: Device[]
}

/** One row of what the site's contract holds. */
export interface ContractedDevice {
  /** 1 host, 2 recorder, 3 camera, 4 cloud device, 0 other */
  isMain: number | string
  deviceModel: string
  userName?: string
  devPlantId?: string
  quantity: number | string
  warehouseCategoryName?: string[]
}

const isHost = ({ isMain }: ContractedDevice) => Number(isMain) === 1

const blankHost = ({ deviceModel, userName = '', devPlantId = '' }: ContractedDevice): Host => ({
  hostModel: deviceModel,
  userName,
  devPlantId,
  installationPosition: '',
  transmissionMode: '',
  ipAddress: '',
  mobileModePhone: '',
  installMobileCardTime: '',
  is_company_card: '',
  is_router: '',
  fixed_line_phone: '',
  aSector: [],
})

const blankDevices = ({ deviceModel, warehouseCategoryName, quantity }: ContractedDevice) =>
  Array.from({ length: Math.max(0, Math.trunc(Number(quantity)) || 0) }, (): Device => ({
    deviceModel, warehouseCategoryName, connectHost: '', devPlantId: '', aSector: '', installPosition: '',
  }))

/** Nothing is filled in yet: a host for each row of one, a device for each piece of the others. */
export const installationOf = (rows: ContractedDevice[]): Installation => ({
  host: rows.filter(isHost).map(blankHost),
  device: rows.filter(({ isMain }) => [0, 2, 3, 4].includes(Number(isMain))).flatMap(blankDevices),
})

/** What was sent back, with the devices that the contract holds now. What there is one of stays bound, and so do several while there are as many as before. */
export const renewedInstallation = ({ host, device }: Partial<Installation>, rows: ContractedDevice[]): Installation => ({
  // What nobody filled in may not come back. Without any host no device could be bound.
  host: host?.length ? host.map((entry) => ({ ...blankHost({ deviceModel: entry.hostModel, isMain: 1, quantity: 1 }), ...entry })) : rows.filter(isHost).map(blankHost),
  device: rows.filter((row) => !isHost(row)).flatMap((row) => {
    const known = (device ?? []).filter(({ deviceModel }) => deviceModel === row.deviceModel)
    return blankDevices(row).map((blank, index, all) => (all.length === 1 || known.length === all.length ? { ...blank, ...known[index] } : blank))
  }),
})

/** What was filled in earlier, for the hosts and devices that are there now. */
export const filledIn = (now: Installation, earlier: Installation): Installation => ({
  host: pairAlike(now.host, earlier.host, ({ hostModel, devPlantId }) => `${hostModel}/${devPlantId}`).map(([host, known]) => (known ? { ...known, userName: host.userName } : host)),
  device: pairAlike(now.device, earlier.device, ({ deviceModel }) => deviceModel).map(([device, known]) => known ?? device),
})

export const isHostReady = ({ transmissionMode }: Host) => !!transmissionMode
export const isDeviceBound = ({ connectHost }: Device) => !!connectHost

/** Two hosts of one model are told apart by their numbers. */
export const zonesOf = (hosts: Host[], devPlantId: string) => hosts.find((host) => host.devPlantId === devPlantId)?.aSector ?? []

/** A zone may have been deleted since a device was put into it. */
export const withKnownZones = ({ host, device }: Installation): Installation => ({
  host,
  device: device.map((entry) =>
    zonesOf(host, entry.devPlantId).some(({ devASector }) => sameCode(devASector, entry.aSector)) ? entry : { ...entry, aSector: '' }),
})
