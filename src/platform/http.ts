import { CapacitorHttp } from '@capacitor/core'
import { isNative } from './os'

type FailureKind = 'timeout' | 'offline' | 'status' | 'other'

/** A request that brought no usable reply. */
export class HttpFailure extends Error {
  constructor(
    readonly kind: FailureKind,
    readonly status?: number,
    readonly body?: string,
  ) {
    super(`${kind} ${status ?? ''}`)
  }
}

interface Request {
  method: 'GET' | 'POST'
  headers?: Record<string, string>
  body?: string | FormData
}

async function sendByBrowser(address: string, request: Request, ms: number) {
  const reply = await fetch(address, { ...request, signal: AbortSignal.timeout(ms) })
  return { status: reply.status, text: await reply.text() }
}

/** A file as a `data:` address, the form in which the phone's own modules take it. */
export const dataAddress = (data: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error!)
    reader.readAsDataURL(data)
  })
const base64 = async (data: Blob) => (await dataAddress(data)).split(',')[1] ?? ''

/** The parts of a form as the phone's sender takes them. */
const partsOf = (form: FormData) =>
  Promise.all([...form].map(async ([key, value]) =>
    typeof value === 'string'
      ? { key, value, type: 'string' }
      : { key, value: await base64(value), type: 'base64File', contentType: value.type || 'image/jpeg', fileName: value.name }))

/** A server lets web pages of foreign origin call it only if it says so; what the phone itself sends needs no leave. */
async function sendByPhone(address: string, { method, headers, body }: Request, ms: number) {
  const form = body instanceof FormData
  const multipart = { 'Content-Type': `multipart/form-data; boundary=----part${Date.now()}` }
  const { status, data } = await CapacitorHttp.request({
    url: new URL(address, location.href).href,
    method,
    headers: { ...headers, ...(form && multipart) },
    data: form ? await partsOf(body) : body,
    dataType: form ? 'formData' : undefined,
    responseType: 'text',
    connectTimeout: ms,
    readTimeout: ms,
  })
  return { status, text: typeof data === 'string' ? data : JSON.stringify(data) }
}

/** Android names the kind of its error, iOS tells it in the phone's language. */
const isLate = ({ name, message, code = '' }: Error & { code?: string }) => name === 'TimeoutError' || /time(d )?-?out|超时/i.test(`${code} ${message}`)

async function send(address: string, request: Request, ms: number) {
  let timer = 0
  // The phone counts the connection and each silence by themselves; the whole must not take longer either.
  const late = new Promise<never>((_, reject) => {
    timer = window.setTimeout(() => reject(new Error('timeout')), ms + 50)
  })
  const reply = await Promise.race([(isNative ? sendByPhone : sendByBrowser)(address, request, ms), late])
    .catch((error: Error) => {
      throw new HttpFailure(isLate(error) ? 'timeout' : 'offline')
    })
    .finally(() => clearTimeout(timer))
  if (reply.status < 200 || reply.status > 299) throw new HttpFailure('status', reply.status, reply.text)
  return reply.text
}

/** A file from the server; the phone hands it over as text. */
export async function getFile(address: string, ms = 60_000): Promise<Blob> {
  try {
    if (isNative) {
      const { status, data, headers } = await CapacitorHttp.get({ url: new URL(address, location.href).href, responseType: 'blob', connectTimeout: ms, readTimeout: ms })
      if (status !== 200) throw new HttpFailure('status', status)
      return new Blob([Uint8Array.from(atob(data), (sign) => sign.charCodeAt(0))], { type: headers['Content-Type'] ?? headers['content-type'] })
    }
    const reply = await fetch(address, { signal: AbortSignal.timeout(ms) })
    if (!reply.ok) throw new HttpFailure('status', reply.status)
    return await reply.blob()
  } catch (error) {
    throw error instanceof HttpFailure ? error : new HttpFailure(isLate(error as Error) ? 'timeout' : 'offline')
  }
}

export const getText = (address: string, ms = 10_000) => send(address, { method: 'GET' }, ms)

export function postForm(address: string, fields: Record<string, string>, headers: Record<string, string> = {}, ms = 10_000) {
  const type = { 'Content-Type': 'application/x-www-form-urlencoded' }
  return send(address, { method: 'POST', headers: { ...type, ...headers }, body: new URLSearchParams(fields).toString() }, ms)
}

export function postFile(address: string, file: { name: string; data: Blob }, fields: Record<string, string>, headers: Record<string, string>, ms = 30_000) {
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) form.set(name, value)
  form.set(file.name, file.data, 'picture.jpg')
  return send(address, { method: 'POST', headers, body: form }, ms)
}
