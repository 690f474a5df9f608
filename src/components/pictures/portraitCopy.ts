import { getImgByRelUrl } from '@/common/server/environment'
import { readAccount } from '@/common/server/session'
import { fileAddress, keepFile } from '@/platform/storage/files'
import { getFile } from '@/platform/http'
import { storage } from '@/platform/storage/storage'

/** The user's own portrait is kept on the phone, its path stored under the portrait's address; it shows without a network. */
const isOwn = (fileUrl: string) => readAccount()?.fileUrl === fileUrl

export async function portraitCopy(fileUrl: string) {
  const path = isOwn(fileUrl) && storage.get<string>(fileUrl)
  return path ? fileAddress(path) : undefined
}

export const dropPortraitCopy = (fileUrl: string) => storage.remove(fileUrl)

const coming = new Set<string>()

/** Fetches the copy a little later, so that the page comes first. */
export function makePortraitCopy(fileUrl: string) {
  if (!isOwn(fileUrl) || coming.has(fileUrl)) return
  coming.add(fileUrl)
  setTimeout(async () => {
    try {
      const path = await keepFile(await getFile(getImgByRelUrl(fileUrl)))
      // Another account may be logged in by now.
      if (isOwn(fileUrl)) storage.set(fileUrl, path)
    } catch {
      // The next page that shows it tries again.
    } finally {
      coming.delete(fileUrl)
    }
  }, 2000)
}
