/** A device or one of its channels as the settings screens need it. */
export interface DeviceRecord {
  id: string
  name: string
  serial: string
  channel: number
  hostId: string
  /** the device itself, not a channel of it */
  isDevice: boolean
}

/** Two lists spell the same record in two ways; nothing when it can't be read or names no device. */
export function readDevice(devInfo: string): DeviceRecord | undefined {
  let record: Record<string, unknown>
  try {
    record = JSON.parse(devInfo)
  } catch {
    return undefined
  }
  const either = (...names: string[]) => String(names.map((name) => record?.[name]).find((value) => value !== undefined && value !== null) ?? '')
  const id = either('dev_id', 'devId')
  if (!id) return undefined
  return {
    id,
    name: either('channel_name', 'devName', 'name'),
    serial: either('dev_platid', 'devPlatid'),
    channel: Number.parseInt(either('channel_number', 'cameraNum'), 10),
    hostId: either('user_id', 'userId'),
    isDevice: record.setType === 'shebei',
  }
}

/** The record for the screens further on, once its name has changed. */
export const renamed = (devInfo: string, name = '') => JSON.stringify({ ...JSON.parse(devInfo), channel_name: name })

const refused = /[`~!#$^&*=|{}()_':;,[\].<>/?%+@！￥…【】‘；：”“。，、？]/

export function nameProblem(name: string) {
  if (!name) return '监控点名称不能为空'
  if (refused.test(name)) return '监控点名称不能包含特殊字符'
  if (name.length > 32) return '请输入包含中文、英文、数字限32字内'
}
