import { App } from '@capacitor/app'
import { Camera, CameraResultType, CameraSource } from '@capacitor/camera'
import { openAppSettings } from '@/platform/appSettings'
import { askUser } from '@/platform/overlays/ask'
import { toast } from '@/platform/overlays/dialogs'
import { isNative, os } from '@/platform/os'
import { refusalHints } from '@/platform/permissions'
import { phoneMemory } from '@/platform/storage/storage'

const load = async (address: string) => (await fetch(address)).blob()

/** The photo of a camera for which Android ended the app; only `getPhoto` brings it after the restart. */
let rescued: string | undefined
if (isNative && os === 'android') {
  void App.addListener('appRestoredResult', ({ pluginId, success, data }) => {
    if (pluginId === 'Camera' && success) rescued = data?.webPath
  })
}

/** Offered once, and only while the user surely means the same picture. */
async function takeRescued() {
  const address = rescued
  rescued = undefined
  if (!address || performance.now() > 10 * 60_000) return undefined
  const wanted = await askUser({ text: '刚才拍照时应用被系统关闭，照片已找回', ok: '使用这张', cancel: '重新拍摄' })
  return wanted ? load(address) : undefined
}

/** Nothing when the user closes the camera. */
export async function takePhoto(): Promise<Blob | undefined> {
  if (!isNative) return (await chooseFiles({ camera: true }))[0]
  const before = await takeRescued()
  if (before) return before
  try {
    const { webPath } = await Camera.getPhoto({ source: CameraSource.Camera, resultType: CameraResultType.Uri, quality: 90 })
    return webPath ? await load(webPath) : undefined
  } catch (error) {
    await tellFailure('camera', error)
    return undefined
  }
}

export async function pickFromAlbum(count: number): Promise<Blob[]> {
  if (!isNative) return (await chooseFiles({ several: count > 1 })).slice(0, count)
  try {
    const { photos } = await Camera.pickImages({ limit: count, quality: 90 })
    return await Promise.all(photos.slice(0, count).map((photo) => load(photo.webPath)))
  } catch (error) {
    await tellFailure('photos', error)
    return []
  }
}

/** Closing the camera fails as well, and needs no word. */
async function tellFailure(permission: 'camera' | 'photos', error: unknown) {
  const refused = (await Camera.checkPermissions())[permission] === 'denied'
  if (refused) toast(refusalHints[permission === 'camera' ? 'camera' : 'storage'], { firm: true })
  else if (!/cancel/i.test((error as Error).message)) toast(permission === 'camera' ? '拍照失败，请重试' : '照片读取失败，请重试', { firm: true })
}

/** An iPhone's user may have opened only some of the photos to the app. */
export async function albumIsLimited() {
  if (os !== 'ios') return false
  return (isNative ? (await Camera.checkPermissions()).photos : phoneMemory.get('albumAccess')) === 'limited'
}

export const openAlbumSettings = () => isNative && openAppSettings()

async function chooseFiles({ camera = false, several = false }) {
  // Browsers open the chooser only soon after a tap; questions and positioning may have taken longer.
  if (navigator.userActivation?.isActive === false && !(await askUser({ text: camera ? '相机已准备好' : '相册已准备好', ok: '打开' }))) return []
  return new Promise<File[]>((resolve) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = 'image/*'
    input.multiple = several
    if (camera) input.setAttribute('capture', 'environment')
    input.onchange = () => resolve([...(input.files ?? [])])
    input.oncancel = () => resolve([])
    input.click()
  })
}
