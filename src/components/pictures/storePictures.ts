import { isKeptFile } from '@/platform/storage/files'
import { uploadPictures, type UploadOptions } from './uploadPictures'

/**
 * Before a form is sent: whatever pictures it still names on this phone, however deep, go to the server and
 * their stored addresses take the place of their paths. Throws as `uploadPictures` does.
 */
export async function storePictures(form: object, options?: UploadOptions) {
  const places: [holder: Record<string, unknown>, key: string, path: string][] = []
  function search(holder: Record<string, unknown>) {
    for (const [key, value] of Object.entries(holder)) {
      if (typeof value === 'string' && isKeptFile(value)) places.push([holder, key, value])
      else if (value && typeof value === 'object') search(value as Record<string, unknown>)
    }
  }
  search(form as Record<string, unknown>)
  if (!places.length) return
  const stored = await uploadPictures(places.map(([, , path]) => path), options)
  places.forEach(([holder, key, path], index) => {
    if (holder[key] === path) holder[key] = stored[index].url
  })
}
