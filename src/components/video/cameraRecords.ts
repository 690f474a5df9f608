import type { Camera, CameraState } from '@/platform/media/video'

/** "1" allows it. */
export interface Rights {
  preview: string
  playback: string
}

export interface ShownCamera extends Camera {
  name: string
  /** its last picture, seen until the live one comes */
  cover?: string
}

/** A channel of a host as the home screen and the channel list get it. */
export interface ChannelRecord {
  user_id: string
  dev_id: string
  dev_platid: string
  channel_name: string
  channel_number: string
  mCameraStatus?: string
  cameraCover?: string
  TempDic?: unknown
}

/** The devices and channels of hosts. */
export interface DeviceAnswer {
  list?: { devId: string; devPlatid: string }[]
  channellist?: { devId: string; channelNumber: string; channelName: string }[]
}

export interface CameraRecord {
  devId?: string
  devPlatid: string
  cameraNum: number
  mCameraStatus: string
  cameraCover: string
  name: string
}

/** "4" is offline; without a state nobody knows the camera. */
export const isOnline = (status: unknown) => !!status && !['null', '4', '0'].includes(String(status))

export const cameraOfChannel = ({ dev_platid, channel_number }: ChannelRecord): Camera => ({ serial: dev_platid, number: Number(channel_number) })

const states = (found: CameraState | undefined) => found && { mCameraStatus: found.online ? '1' : '4', cameraCover: found.cover }

export const withStates = (channels: ChannelRecord[], cameras: CameraState[]): ChannelRecord[] =>
  channels.map((channel) => {
    const { serial, number } = cameraOfChannel(channel)
    return { ...channel, ...states(cameras.find((camera) => camera.serial === serial && camera.number === number)) }
  })

/** Cards for what the video module found, named after the first channel of the same device and number. */
export const cameraRecords = (cameras: CameraState[], { list = [], channellist = [] }: DeviceAnswer): CameraRecord[] =>
  cameras.map((camera) => {
    const devId = list.find(({ devPlatid }) => devPlatid === camera.serial)?.devId ?? ''
    const channel = channellist.find((one) => one.devId === devId && Number(one.channelNumber) === camera.number)
    return { devId, devPlatid: camera.serial, cameraNum: camera.number, ...states(camera)!, name: channel?.channelName ?? '' }
  })
