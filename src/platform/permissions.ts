import { Camera } from '@capacitor/camera'
import { Geolocation, type PermissionStatus } from '@capacitor/geolocation'
import { isNative, os } from './os'

type Permission = 'camera' | 'storage' | 'location' | 'microphone'

/** What the user can do about a refusal; for the place, about the latest. */
export const refusalHints: Record<Permission, string> = {
  camera: '相机没有授权，请在手机设置中允许使用相机',
  storage: '相册没有授权，请在手机设置中允许访问照片',
  location: '请开启位置权限',
  microphone: '请开启麦克风权限',
}

const onlyRough = '只允许了大致位置，请在手机设置中打开精确位置'

/** Why a place may be far from the truth, if the user can do something about it. */
export async function roughPlace({ accuracy }: { accuracy: number }) {
  if (!(accuracy >= 1000)) return undefined
  // Android tells when it is the reception's fault.
  const isPrecise = isNative && os === 'android' && (await Geolocation.checkPermissions()).location === 'granted'
  return isPrecise ? undefined : onlyRough
}

/** What keeps the place from everybody, whatever the app is allowed. */
export const placeTrouble = (error: unknown) =>
  /GLOC-00(07|09|17)$/.test((error as { code?: string }).code ?? '') ? '手机的定位服务已关闭，请先打开' : undefined

async function mayLocate(answer: Promise<PermissionStatus>) {
  refusalHints.location = '请开启位置权限'
  try {
    const { location, coarseLocation } = await answer
    if (location !== 'granted' && coarseLocation === 'granted') refusalHints.location = onlyRough
    return location === 'granted'
  } catch (error) {
    refusalHints.location = placeTrouble(error) ?? refusalHints.location
    return false
  }
}

async function browserState(permission: Permission) {
  if (permission === 'storage') return 'granted'
  const name = (permission === 'location' ? 'geolocation' : permission) as PermissionName
  try {
    return (await navigator.permissions.query({ name })).state
  } catch {
    return 'prompt'
  }
}

const askForPlace = () =>
  new Promise<boolean>((resolve) => {
    navigator.geolocation.getCurrentPosition(() => resolve(true), ({ code }) => resolve(code !== 1), { timeout: 10_000 })
  })

/** Without a camera, or without a safe address, the browser's file chooser takes the picture: nothing to refuse. */
async function askForMedia(wish: MediaStreamConstraints) {
  try {
    const stream = await navigator.mediaDevices?.getUserMedia(wish)
    stream?.getTracks().forEach((track) => track.stop())
    return true
  } catch (error) {
    return (error as Error).name !== 'NotAllowedError'
  }
}

async function askBrowser(permission: Permission) {
  const state = await browserState(permission)
  if (state !== 'prompt') return state === 'granted'
  if (permission === 'location') return askForPlace()
  return askForMedia(permission === 'camera' ? { video: true } : { audio: true })
}

async function askPhone(permission: Permission) {
  if (permission === 'location') return mayLocate(Geolocation.requestPermissions({ permissions: ['location'] }))
  if (permission === 'microphone') return askForMedia({ audio: true })
  const answer = await Camera.requestPermissions({ permissions: [permission === 'camera' ? 'camera' : 'photos'] })
  return ['granted', 'limited'].includes(permission === 'camera' ? answer.camera : answer.photos)
}

/** Lets the system ask its own question: 1 when granted, 0 when refused. */
export async function requestPermission(permission: Permission) {
  try {
    return (await (isNative ? askPhone : askBrowser)(permission)) ? 1 : 0
  } catch (error) {
    console.warn('permission request failed', permission, error)
    return 0
  }
}

/** Whether the app has the permission at this moment; asks nothing. */
export async function hasPermission(permission: Permission) {
  if (!isNative || permission === 'microphone') return (await browserState(permission)) === 'granted'
  if (permission === 'location') return mayLocate(Geolocation.checkPermissions())
  const state = Camera.checkPermissions().then(({ camera, photos }) => (permission === 'camera' ? camera : photos))
  return ['granted', 'limited'].includes(await state.catch(() => 'denied'))
}
