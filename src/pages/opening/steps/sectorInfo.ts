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

/** The hosts of today, each with what was filled in of it. One that is the only one of its model may have another number by now. */
function pairHosts(now: Host[], earlier: Host[]) {
  const isAlone = (hosts: Host[], model: string) => hosts.filter(({ hostModel }) => hostModel === model).length === 1
  return pairAlike(now, earlier, ({ hostModel, devPlantId }) =>
    isAlone(now, hostModel) && isAlone(earlier, hostModel) ? hostModel : `${hostModel}/${devPlantId}`)
}
type HostPairs = ReturnType<typeof pairHosts>

const renewedHosts = (pairs: HostPairs) =>
  pairs.map(([host, known]) => (known ? { ...host, ...known, userName: host.userName, devPlantId: host.devPlantId } : host))

/** A device stays bound only while its host is there. */
function boundNow(device: Device, pairs: HostPairs): Device {
  if (!device.connectHost) return device
  const [host] = pairs.find(([, known]) => known?.hostModel === device.connectHost && known.devPlantId === device.devPlantId) ?? []
  return { ...device, ...(host ? { devPlantId: host.devPlantId } : { connectHost: '', devPlantId: '', aSector: '' as const }) }
}

/** What was sent back, with the hosts and devices that the contract holds now. What there is one of stays bound, and so do several while there are as many as before. */
export function renewedInstallation({ host, device = [] }: Partial<Installation>, rows: ContractedDevice[]): Installation {
  const hosts = rows.filter(isHost).map(blankHost)
  // What nobody filled in may not come back.
  const sent = (host ?? []).map((entry) => ({ ...blankHost({ deviceModel: entry.hostModel, isMain: 1, quantity: 1 }), ...entry }))
  // Without any host no device could be bound.
  const pairs = pairHosts(hosts.length ? hosts : sent, sent)
  return {
    host: renewedHosts(pairs),
    device: rows.filter((row) => !isHost(row)).flatMap((row) => {
      const known = device.filter(({ deviceModel }) => deviceModel === row.deviceModel)
      return blankDevices(row).map((blank, index, all) => (all.length === 1 || known.length === all.length ? boundNow({ ...blank, ...known[index] }, pairs) : blank))
    }),
  }
}

/** What was filled in earlier, for the hosts and devices that are there now; what stands as it did `before` is no entry. */
export function filledIn(now: Installation, earlier: Installation, before?: Installation): Installation {
  const isEntry = <Entry>(entry: Entry, entries: Entry[], untouched: Entry[] = []) => JSON.stringify(entry) !== JSON.stringify(untouched[entries.indexOf(entry)])
  const pairs = pairHosts(now.host, earlier.host)
  return {
    host: renewedHosts(pairs.map(([host, known]) => [host, known && isEntry(known, earlier.host, before?.host) ? known : undefined])),
    device: pairAlike(now.device, earlier.device, ({ deviceModel }) => deviceModel)
      .map(([device, known]) => (known && isEntry(known, earlier.device, before?.device) ? boundNow(known, pairs) : device)),
  }
}

/** Whether others have changed since what the entries change as well. */
export function isDisputed(now: Installation, earlier: Installation, before: Installation) {
  // What the contract tells is nobody's entry.
  const told = (entry: Host | Device) => JSON.stringify(entry, (key, value) => (['userName', 'devPlantId', 'warehouseCategoryName'].includes(key) ? undefined : value))
  const isByBoth = <Entry extends Host | Device>(isFilled: (entry: Entry) => boolean, current: Entry, mine?: Entry, old?: Entry) =>
    !!mine && !!old && isFilled(current) && new Set([current, mine, old].map(told)).size === 3
  return pairHosts(now.host, earlier.host).some(([host, known]) => isByBoth(isHostReady, host, known, before.host[earlier.host.indexOf(known!)]))
    || pairAlike(now.device, earlier.device, ({ deviceModel }) => deviceModel)
      .some(([device, known]) => isByBoth(isDeviceBound, device, known, before.device[earlier.device.indexOf(known!)]))
}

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
