/*
 * Gets pictures from the camera or the album and gives back the paths under which they are kept.
 * On the plain way consent comes first, then the source is opened, and its files are prepared and
 * stored one after another. A photo with watermark facts needs the position before the camera
 * opens, since the address is printed onto it. Giving up or refusing ends in an empty list, not in
 * an error.
 */
import { askPermission } from '@/components/permission/askPermission'
import { formatDate } from '@/common/format/dates'
import { logUse } from '@/common/kept/permissionLog'
import { askUser, chooseLine } from '@/platform/overlays/ask'
import { albumIsLimited, openAlbumSettings, pickFromAlbum, takePhoto } from '@/platform/media/camera'
import { showWaiting, toast } from '@/platform/overlays/dialogs'
import { keepFile } from '@/platform/storage/files'
import { placeTrouble, roughPlace } from '@/platform/permissions'
import { addressText, currentPosition } from '@/platform/position'
import { storage } from '@/platform/storage/storage'
import { compressPicture } from './compressPicture'
import { loadPicture } from './drawPicture'
import { stampPhoto, type Watermark, type WatermarkFacts } from './watermark'

export type PictureSource = 'camera' | 'album'
export type PictureFeature = 'operations' | 'order' | 'head'

/**
 * The key for `askPermission` depends on feature and source, so a consent to the camera in one
 * feature doesn't stand for another feature or for the album.
 */
const consents = {
  operations: { camera: 'operationsCamera', album: 'operationsAlbum' },
  order: { camera: 'orderCamera', album: 'orderAlbum' },
  head: { camera: 'headCamera', album: 'headAlbum' },
} as const

/** Asks where the pictures come from, then picks them. */
export async function choosePictures(feature: PictureFeature, count: number, watermark?: WatermarkFacts) {
  const line = await chooseLine([watermark ? '水印相机' : '拍摄', '从手机相册选择'])
  // A negative line means that nothing was chosen; 0 is the camera and 1 the album.
  return line < 0 ? [] : pickPictures(line === 0 ? 'camera' : 'album', feature, count, watermark)
}

/** Gives paths of kept pictures, ready for `uploadPictures`; none when the user gives up or refuses. */
export async function pickPictures(source: PictureSource, feature: PictureFeature, count: number, watermark?: WatermarkFacts): Promise<string[]> {
  if (await albumIsLimited()) return pickFromLimitedAlbum(feature, count)
  if (source === 'camera' && watermark) return takeMarkedPhoto(watermark)
  if (!(await askPermission(consents[feature][source]))) return []
  const pictures = await openSource(source, count)
  if (pictures.length) logUse(source === 'camera' ? 'camera' : 'storage', true)
  return keep(pictures, feature)
}

async function openSource(source: PictureSource, count: number) {
  const photo = source === 'camera' ? await takePhoto() : undefined
  // The camera gives one photo at most, whatever `count` says; only the album is told the number.
  const pictures = source === 'camera' ? (photo ? [photo] : []) : await pickFromAlbum(count)
  if (pictures.length) storage.set(source === 'camera' ? 'permissionCamera' : 'storagePermission', 1)
  return pictures
}

async function pickFromLimitedAlbum(feature: PictureFeature, count: number) {
  const toSettings = await askUser({ type: 'info', title: '相册权限申请', text: '无更多照片权限，请允许访问【所有照片】', dismissible: false })
  if (toSettings) {
    openAlbumSettings()
    return []
  }
  const line = await chooseLine(['拍摄', '从手机相册选择'])
  return line < 0 ? [] : keep(await openSource(line === 0 ? 'camera' : 'album', count), feature)
}

async function takeMarkedPhoto(facts: WatermarkFacts) {
  // The location is asked for only after the camera was granted, and either refusal ends it here.
  if (!(await askPermission('watermarkCamera')) || !(await askPermission('watermarkLocation'))) return []
  const phoneTime = formatDate(new Date())
  const place = await locate()
  // Without a position the camera doesn't open; `locate` has already told the user why.
  if (!place) return []
  logUse('camera', true)
  logUse('location', true)
  const photo = await takePhoto()
  if (!photo) return []
  storage.set('permissionCamera', 1)
  const mark: Watermark = { ...facts, phoneTime, address: place.address }
  const paths = await keepEach([photo], (data) => stampPhoto(data, mark))
  // Told before, the camera would hide it.
  if (place.rough && paths.length) toast(place.rough, { firm: true })
  return paths
}

async function locate() {
  const stopWaiting = showWaiting('定位中')
  try {
    const here = await currentPosition()
    const { address, longitude, latitude } = here
    // An empty address text falls back to coordinates with five decimals: latitude 31.230416 and
    // longitude 121.473701 give "31.23042, 121.47370". The await keeps a failure of `roughPlace`
    // inside this try.
    return { address: addressText(address) || `${latitude.toFixed(5)}, ${longitude.toFixed(5)}`, rough: await roughPlace(here) }
  } catch (error) {
    const trouble = placeTrouble(error)
    toast(trouble ?? '相机初始化失败，请检查位置权限', { ms: trouble ? 2000 : 1000 })
    return undefined
  } finally {
    stopWaiting()
  }
}

/**
 * A head picture is decoded only to prove that it can be read and is kept unchanged; the others go
 * through `compressPicture`.
 */
const keep = (pictures: Blob[], feature: PictureFeature) =>
  keepEach(pictures, feature === 'head' ? async (data) => (await loadPicture(data), data) : compressPicture)

/** One at a time: several large photos at once are more than a small phone's memory holds. */
async function keepEach(pictures: Blob[], prepare: (data: Blob) => Promise<Blob>) {
  if (!pictures.length) return []
  const stopWaiting = showWaiting('图片处理中')
  const paths: string[] = []
  try {
    for (const picture of pictures) {
      // A picture that can't be prepared is skipped and the rest go on, in their order. An error
      // from `keepFile` isn't caught here and ends the whole run.
      const ready = await prepare(picture).catch(() => undefined)
      if (ready) paths.push(await keepFile(ready))
    }
  } finally {
    stopWaiting()
  }
  // Counts what was skipped: five pictures with three paths make 2, and the user is told so while
  // the three are still returned.
  const unreadable = pictures.length - paths.length
  if (unreadable) toast(pictures.length === 1 ? '图片无法读取，请换一张' : `${unreadable}张图片无法读取，请换一张`)
  return paths
}
