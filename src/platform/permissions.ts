import { Camera } from '@capacitor/camera'
import { Geolocation } from '@capacitor/geolocation'
import { isNative } from './os'

type Permission = 'camera' | 'storage' | 'location' | 'microphone'

async function browserState(name: string) {
  try {
    return (await navigator.permissions.query({ name: name as PermissionName })).state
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
  if (permission === 'storage') return true
  const state = await browserState(permission === 'location' ? 'geolocation' : permission)
  if (state !== 'prompt') return state === 'granted'
  if (permission === 'location') return askForPlace()
  return askForMedia(permission === 'camera' ? { video: true } : { audio: true })
}

async function askPhone(permission: Permission) {
  if (permission === 'location') return (await Geolocation.requestPermissions({ permissions: ['location'] })).location === 'granted'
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

/** Whether the app may use the place now; asks nothing. */
export async function mayLocate() {
  if (!isNative) return (await browserState('geolocation')) === 'granted'
  return Geolocation.checkPermissions().then(({ location }) => location === 'granted', () => false)
}
