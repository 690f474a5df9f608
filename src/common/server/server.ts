import { showWaiting, toast } from '@/platform/overlays/dialogs'
import { HttpFailure, postForm } from '@/platform/http'
import { reportEvent } from '@/platform/statistics'
import { storage } from '@/platform/storage/storage'
import { methodOf, type ServerKey } from './catalogue'
import { envelopeSignature, requestEnvelope, type Params } from './envelope'
import { configURL, keys } from './environment'
import { endLogin, isExpired } from './expiredLogin'
import { readAccount } from './session'
import { withoutNulls } from './withoutNulls'

export interface Reply<T = unknown> {
  code: number
  msg?: string
  data?: T
  accesstoken?: string
}

export interface CallOptions {
  /** text of the waiting box while the call is out */
  busy?: string
  /** the envelope id of this call */
  id?: '001' | '006'
  /** "open" needs no login; "token" is for logout and the push id */
  endpoint?: 'login' | 'open' | 'token'
  /** told when a refusal brings no text of its own */
  failText?: string
  /** a refusal is not told to the user */
  silent?: boolean
  /** asks again in a moment: a lost network is not told, a refusal is */
  polls?: boolean
  /** nothing is told at all, a lost network neither: for what the app asks by itself again and again */
  quiet?: boolean
  toastMs?: number
  /** the caller can do nothing without the reply's `data`: one that brings none is a refusal as well */
  needsData?: boolean
  /** runs when the server could not be reached in time */
  onUnreachable?: () => void
}

/** The user knows already; the app's error handler passes over it. */
export class Refusal extends Error {
  constructor(readonly reply?: Reply, readonly failure?: HttpFailure) {
    super(reply?.msg ?? failure?.message ?? 'refused')
    this.name = 'Refusal'
  }
}

const addresses = { login: configURL.BaseURL, open: configURL.unBaseURL, token: configURL.unTokenBaseURL }

export function signedEnvelope(params: Params, key: ServerKey, id = '001') {
  const login = { accid: readAccount()?.accId ?? '', accesstoken: storage.get<string>('accesstoken') }
  return requestEnvelope(params, methodOf(key), id, login, keys)
}

export function requestHeaders(strData: string): Record<string, string> {
  const header = (key: string) => String(storage.get(key))
  return {
    'X-CHANNEL': header('channel') || 'unknown',
    'X-VERSION': header('version'),
    'X-PHONETYPE': header('phoneType'),
    'X-NOTIFICATION': header('notificationPermission'),
    'X-LOCATION': header('locationPermission'),
    'X-SIGN': envelopeSignature(strData, keys),
    token: header('token'),
  }
}

export function failureText({ kind, status, body }: HttpFailure) {
  if (kind === 'timeout') return '请求超时，请重试'
  if (kind === 'offline') return '网络不给力，请稍后'
  return (status === 500 && parseReply(body)?.message) || (status === 500 ? '网络不给力，请稍后' : '服务器异常，稍后重试')
}

export function parseReply<T = unknown>(text = ''): (Reply<T> & { message?: string }) | undefined {
  try {
    const value = withoutNulls(JSON.parse(text))
    return value && typeof value === 'object' ? value : undefined
  } catch {
    return undefined
  }
}

/** For calls that only an account may make: without one they would end in the server's refusal, and that at the login page. */
export function needLogin() {
  if (readAccount()) return
  // Of a login that has just ended the user knows already.
  if (storage.get('gologin') !== '1') toast('请登录后重试')
  throw new Refusal()
}

function reportFailure(text: string, key: ServerKey, status?: number) {
  reportEvent('network_failmessage', {
    statusCode: status,
    networkType: storage.get('networkType'),
    accId: readAccount()?.accId ?? '未登录',
    failMessage: text,
    phoneType: storage.get('phoneModel'),
    paramsData: methodOf(key),
  })
}

/**
 * The whole reply, whatever its code; throws only when there is none or the login has ended. What was
 * asked for one account is dropped once another is logged in.
 */
export async function postServer<T = unknown>(key: ServerKey, params: Params = {}, options: CallOptions = {}): Promise<Reply<T>> {
  const { busy, id, endpoint = 'login', onUnreachable } = options
  if (endpoint !== 'open') needLogin()
  const stopWaiting = busy === undefined ? undefined : showWaiting(busy)
  const token = storage.get<string>('accesstoken')
  const isLate = () => storage.get('accesstoken') !== token
  try {
    const strData = signedEnvelope(params, key, id)
    const reply = parseReply(await postForm(addresses[endpoint], { strData }, requestHeaders(strData)))
    if (isLate()) throw new Refusal(reply as Reply)
    if (!reply) throw new HttpFailure('other')
    // A refused sign-in ends no login; its reason is told like any other.
    if (key !== 'login_Api' && isExpired(reply)) {
      endLogin(token)
      throw new Refusal(reply as Reply)
    }
    return reply as Reply<T>
  } catch (error) {
    if (!(error instanceof HttpFailure)) throw error
    if (isLate()) throw new Refusal(undefined, error)
    const text = failureText(error)
    if (!options.quiet && !options.polls) toast(text, { ms: 1000 })
    reportFailure(text, key, error.status)
    if (error.kind === 'timeout' || error.kind === 'offline') onUnreachable?.()
    throw new Refusal(undefined, error)
  } finally {
    stopWaiting?.()
  }
}

/** The reply's `data`. A refusal has been told to the user when this throws, and ends the action. */
export async function callServer<T = unknown>(key: ServerKey, params: Params = {}, options: CallOptions = {}): Promise<T> {
  const reply = await postServer<T>(key, params, options)
  const done = Number(reply.code) === 200
  if (done && (reply.data || !options.needsData)) return reply.data as T
  if (!options.silent && !options.quiet) toast((!done && reply.msg) || options.failText || '操作失败', { ms: options.toastMs })
  throw new Refusal(reply)
}
