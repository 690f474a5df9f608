import { callServer, postServer } from '@/common/server/server'
import { account, isCustomer } from '@/common/server/session'
import { generalSettings } from '@/common/settings/generalSettings'
import { openCard, toast } from '@/platform/overlays/dialogs'
import { os } from '@/platform/os'
import { openPage } from '@/platform/pages/pages'
import { videoModule } from '@/platform/media/video'
import { cameraOfChannel, isOnline, withStates, type ChannelRecord, type Rights, type ShownCamera } from './cameraRecords'
import type { Opener } from './consentRules'
import { once } from './once'
import { alarmWindow } from './recordings'

const everything: Rights = { preview: '1', playback: '1' }

export async function channelStates(channels: ChannelRecord[]) {
  const serials = [...new Set(channels.map(({ dev_platid }) => dev_platid))]
  return withStates(channels, await (await videoModule()).cameras(serials))
}

/** The first channel with the state and the last picture of its camera. */
export const firstCover = async (channels: ChannelRecord[]) => (await channelStates(channels.slice(0, 1))).at(0)

/** `groupId` null leaves the group out of the request. */
const askRights = (userId: string, groupId: string | null = '') =>
  [{ accid: account().accId, user_id: userId, ...(groupId === null ? {} : { group_id: groupId }) }, { id: '006' as const }] as const

/** Nothing when the server refuses, which the user has then been told. */
async function hostRights(userId: string, groupId?: string | null, busy?: string) {
  const [params, options] = askRights(userId, groupId)
  const reply = await postServer<Rights>('findright_Api', params, { ...options, busy })
  if (Number(reply.code) === 200 && reply.data) return reply.data
  toast('获取权限失败', { ms: 1000 })
  return undefined
}

async function showLive(camera: ShownCamera, rights: Rights, opener: Opener, stays: () => boolean) {
  const { default: CameraLayer } = await import('./CameraLayer.vue')
  if (stays()) void openCard(CameraLayer, { camera, rights, opener }, { place: 'bottom' })
}

/** The live view with its playback, under rights that are already known. */
export const openLive = (camera: ShownCamera, rights: Rights, opener: Opener) => once((stays) => showLive(camera, rights, opener, stays))

/** A channel of the home screens or the channel list: state, privacy and rights first. */
export const openChannel = (channel: ChannelRecord | undefined, opener: Opener) => once(async (stays) => {
  if (!channel || !isOnline(channel.mCameraStatus)) return toast('设备不在线')
  if (!generalSettings.stored()) return toast('通用配置权限获取失败')
  if (!generalSettings.current().videoOpen) return toast('该用户已设置隐私模式,不能查看视频')
  // Loads while the server answers.
  void import('./CameraLayer.vue').catch(() => {})
  const [params, options] = askRights(channel.user_id)
  const rights = await callServer<Rights>('findright_Api', params, { ...options, busy: '加载中', needsData: !isCustomer(), failText: '获取权限失败' })
  if (os === 'ios' && opener === 'list') {
    channel.TempDic = await callServer('getDeviceByUserid_Api', { accid: account().accId, limit: '100', start: '0', userid: channel.user_id }, { id: '006' })
  }
  const camera = { ...cameraOfChannel(channel), name: channel.channel_name, cover: channel.cameraCover }
  await showLive(camera, isCustomer() ? everything : rights, opener, stays)
})

/** The cameras of a host, from any screen that shows the host. */
export const openHostCameras = (userId: string, groupId?: string | null) => once(async (stays) => {
  const rights = await hostRights(userId, groupId)
  if (rights && stays()) openPage('/pages/applicationCenter/videoDetailList', { userId, playback: rights.playback, preview: rights.preview })
})

interface AlarmRecording {
  deviceserial: string
  channelnum: string
  channelname: string
  alarmtime: string
}

/** What a camera recorded around an alarm. Staff need the right to see the host. */
export const openPlayback = ({ deviceserial, channelnum, channelname, alarmtime }: AlarmRecording, userId: string) => once(async (stays) => {
  const rights = isCustomer() ? everything : await hostRights(userId, '', '加载中')
  const { default: AlarmLayer } = await import('./AlarmLayer.vue')
  if (!rights || !stays()) return
  const camera = { serial: deviceserial, number: Number(channelnum), name: channelname }
  void openCard(AlarmLayer, { camera, rights, span: alarmWindow(alarmtime, generalSettings.current().playbackSeconds) }, { place: 'bottom' })
})
