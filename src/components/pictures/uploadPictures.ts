import { shallowReactive } from 'vue'
import { formatDate, plainTime } from '@/common/format/dates'
import { configURL, isStoredPicture } from '@/common/server/environment'
import { endLogin, isExpired } from '@/common/server/expiredLogin'
import { failureText, needLogin, parseReply, Refusal, requestHeaders, signedEnvelope } from '@/common/server/server'
import { account } from '@/common/server/session'
import { showWaiting, toast } from '@/platform/overlays/dialogs'
import { readFile } from '@/platform/storage/files'
import { storage } from '@/platform/storage/storage'
import { HttpFailure, postFile } from '@/platform/http'

interface StoredPicture {
  /** the relative address under which the server keeps the picture */
  url: string
  id?: string
  /** absent when the picture was stored already before this upload */
  creatTime?: string
}

export interface UploadOptions {
  /** text of the waiting box */
  busy?: string
  /** the time of the upload is sent with leading zeros */
  paddedTime?: boolean
}

/** How far each picture of this phone has come; the picture cells show it. */
export const uploadStates = shallowReactive(new Map<string, 'sending' | 'stored' | 'failed'>())

/** Remembers what arrived, so that another try sends only what is missing. */
const uploads = new Map<string, Promise<StoredPicture>>()

const lanes = 3

/**
 * Stored addresses in the order of the list. Throws a `Refusal`, already told to the user, when one of
 * them could not be stored; stored pictures pass through. What was sent for one login is dropped, untold, once that has ended.
 */
export async function uploadPictures(paths: string[], { busy, paddedTime }: UploadOptions = {}): Promise<StoredPicture[]> {
  const missing = [...new Set(paths)].filter((path) => !isStoredPicture(path))
  if (missing.length) needLogin()
  const stopWaiting = busy === undefined ? undefined : showWaiting(busy)
  const token = storage.get<string>('accesstoken')
  const isLate = () => storage.get('accesstoken') !== token
  const now = new Date()
  const strData = signedEnvelope({ accid: account().accId, updatetime: paddedTime ? formatDate(now) : plainTime(now) }, 'updataFlie_Api')
  const queue = [...missing]
  let failed = false
  const lane = async () => {
    for (let path = queue.shift(); path && !failed; path = queue.shift()) await upload(path, strData, token)
  }
  try {
    // A few at a time: on a bad network nine at once would all run out of time.
    await Promise.all(Array.from({ length: lanes }, lane))
    if (isLate()) throw new Refusal()
    return await Promise.all(paths.map((path) => (isStoredPicture(path) ? { url: path } : uploads.get(path)!)))
  } catch (error) {
    failed = true
    if (error instanceof Refusal && !isLate()) toast(error.message, { ms: 2000 })
    throw error
  } finally {
    stopWaiting?.()
  }
}

function upload(path: string, strData: string, token: string) {
  const known = uploads.get(path)
  if (known) return known
  uploadStates.set(path, 'sending')
  const sent = send(path, strData, token)
  uploads.set(path, sent)
  sent.then(
    () => uploadStates.set(path, 'stored'),
    () => {
      uploads.delete(path)
      uploadStates.set(path, 'failed')
    },
  )
  return sent
}

async function send(path: string, strData: string, token: string): Promise<StoredPicture> {
  const data = await readFile(path).catch(() => {
    throw new Refusal({ code: 0, msg: '图片已不在手机中，请删除后重新添加' })
  })
  const text = await postFile(configURL.updataFlie, { name: 'img', data }, { strData, type: '1', filename: 'img' }, requestHeaders(strData)).catch((error) => {
    throw error instanceof HttpFailure ? new Refusal({ code: 0, msg: failureText(error) }, error) : error
  })
  const reply = parseReply<StoredPicture>(text)
  if (isExpired(reply)) endLogin(token)
  if (Number(reply?.code) !== 200 || !reply?.data?.url) throw new Refusal({ code: Number(reply?.code) || 0, msg: reply?.msg || '图片上传失败，请重试' })
  return reply.data
}
