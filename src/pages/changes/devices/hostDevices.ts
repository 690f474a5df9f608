/** Devices that hang on a host one by one, with the editor of each kind and the names it speaks by. */
export const placedKinds = {
  NVR: {
    name: 'NVR/DVR', isMain: 2, model: 'NVRModel', empty: { NVRinstallationPosition: '', NVRModel: '' }, filled: 'NVRModel',
    page: 'outletsOpenedNVR', at: 'indexNVR', given: 'nvrData', pool: 'nvrDevmodelList', answer: 'nvrData',
  },
  IPC: {
    name: 'IPC', isMain: 3, model: 'IPCMode', empty: { IPCinstallationPosition: '', IPCMode: '' }, filled: 'IPCMode',
    page: 'outletsOpenedIPC', at: 'indexIPC', given: 'ipcData', pool: 'ipcModelList', answer: 'IPCData',
  },
  YSDevice: {
    name: '萤石设备', isMain: 4, model: 'YSModel', empty: { devPlatId: '', verificationCode: '', installationPosition: '', YSModel: '' }, filled: 'devPlatId',
    page: 'goAddYSDev', at: 'indexYSdev', given: 'YSdevData', pool: 'YSDeeviceModelList', answer: 'YSDevData',
  },
} as const
export type PlacedKind = keyof typeof placedKinds

/** Those that are entered as a list. */
export const listedKinds = {
  keyboard: { name: '键盘', page: 'outletsOpenedJP', given: 'jpData', answer: 'keyboardData' },
  alarmLamp: { name: '警灯', page: 'outletsOpenedJD', given: 'jdData', answer: 'alarmLampData' },
  alarmSignal: { name: '警号', page: 'outletsOpenedJH', given: 'jhData', answer: 'alarmSignalData' },
} as const
export type ListedKind = keyof typeof listedKinds

type Entry = Record<string, string>
export interface HostBlock extends Record<PlacedKind | ListedKind, Entry[]> {
  host: Record<string, any>
  aSector: { alarmSetting: string; devASector: number | '' }[]
}

export interface ContractRow {
  isMain?: number | string
  deviceModel?: string
  userName?: string
}

export const emptyZone = (devASector: number | '' = 1) => ({ alarmSetting: '', devASector })

const block = (host: HostBlock['host'], aSector = [emptyZone()]): HostBlock =>
  ({ host, NVR: [], IPC: [], YSDevice: [], keyboard: [], alarmLamp: [], alarmSignal: [], aSector })

export const blocksOf = (rows: ContractRow[]) => rows.filter(({ isMain }) => Number(isMain) === 1).map(({ deviceModel, userName }) => block({
  hostModel: deviceModel ?? '', userName: userName ?? '', installationPosition: '', transmissionMode: '', ipAddress: '',
  mobileModePhone: '', installMobileCardTime: '', is_company_card: '', is_router: '', fixed_line_phone: '',
}))

/** Openings keep all hosts of a site together, each with its zones; older ones one by one. */
export const storedBlocks = (stored: Record<string, any>[]): HostBlock[] => stored.flatMap((entry) =>
  Array.isArray(entry.host) ? entry.host.map((host: HostBlock['host']) => block(host, host.aSector)) : [{ ...block(entry.host), ...entry }])

const modelsOf = (rows: ContractRow[], isMain: number) => rows.filter((row) => Number(row.isMain) === isMain).map(({ deviceModel }) => deviceModel ?? '')

/** What can be chosen for an entry: each model once for every device that the site has and no other entry took. */
export function freeModels(rows: ContractRow[], blocks: HostBlock[], kind: PlacedKind, own?: Entry) {
  const free = modelsOf(rows, placedKinds[kind].isMain)
  for (const entry of blocks.flatMap((each) => each[kind])) {
    const place = entry === own ? -1 : free.indexOf(entry[placedKinds[kind].model])
    if (place >= 0) free.splice(place, 1)
  }
  return free
}

/** How many devices of a kind have no entry yet. */
export const unplaced = (rows: ContractRow[], blocks: HostBlock[], kind: PlacedKind) =>
  Math.max(0, modelsOf(rows, placedKinds[kind].isMain).length - blocks.flatMap((each) => each[kind]).length)

export const otherModels = (rows: ContractRow[]) => modelsOf(rows, 0)
