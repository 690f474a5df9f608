import { listOf } from '@/common/server/listOf'
import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'

export interface AlarmDevice {
  devId: string
  devName: string
  devPlatid: string
  /** daily, "21:30"; empty without a reminder */
  devRemindTime: string
  userId: string
}

/** The account's alarm devices with the time of their daily reminder. */
export const loadAlarmDevices = async (busy?: string) =>
  listOf((await callServer<{ list?: AlarmDevice[] } | undefined>('getUserAlarmDevices_Api', { accId: account().accId }, { busy }))?.list)

export const isReminded = (devices: AlarmDevice[]) => devices.some(({ devRemindTime }) => !!devRemindTime)
