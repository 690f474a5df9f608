import { listOf } from '@/common/server/listOf'
import { callServer, type CallOptions } from '@/common/server/server'
import { account } from '@/common/server/session'
import { armMoment, learnArm, learnDevice } from '@/components/arming/armStates'
import { deviceTarget } from '@/domain/arming'
import type { Device } from './severalRun'

/** The chosen devices travel as JSON text; a spoilt one counts as none. */
export function readDevices(text: string): Device[] {
  try {
    const found: unknown = JSON.parse(text)
    return Array.isArray(found) ? found.filter((device) => device?.dev_id && device.dev_id !== 'all') : []
  } catch {
    return []
  }
}

/** The devices that can be armed together, with what their states are now. */
export async function findDevices(keyword: string, options?: CallOptions) {
  const moment = armMoment()
  const found = await callServer<{ deviceinfo?: Device[] } | undefined>('getDevToMultiControl_Api', { accid: account().accId, keyword }, options)
  const devices = listOf(found?.deviceinfo)
  for (const device of devices) learnDevice(device, moment)
  return devices
}

/** Asks how these hosts are now, with one call however many they are. Of those that the server doesn't tell nobody knows. */
export async function readStates(hosts: Device[], options: CallOptions) {
  const moment = armMoment()
  const told = new Set<string>()
  try {
    for (const { dev_id } of await findDevices('', options)) told.add(dev_id)
  } finally {
    for (const { dev_id } of hosts) if (!told.has(dev_id)) learnArm(deviceTarget(dev_id), 'lost', moment)
  }
}
