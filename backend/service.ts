import type { IncomingMessage } from 'node:http'
import { methods, queries, type State } from './areas'
import { readMultipart, storePicture, type UploadForm } from './files'
import { json, readBody, type Content } from './http'
import { refuse, Refusal, WholeReply, type Endpoint, type Params, type PushMessage, type SignedIn, type Visit } from './methods'
import { checkSignatures, readEnvelope } from './signature'

export interface Call {
  method: string
  endpoint: Endpoint | 'upload'
  id: string
  params: Params
  accId: string
  headers: IncomingMessage['headers']
  time: number
  /** The code of the reply; absent while it is out, or when there was none. */
  code?: number
}

/** What the next calls of a method meet in place of, or before, their answer. */
export interface Forced {
  /** How many calls; 1 when not told. */
  times?: number
  /** Milliseconds to wait first. Alone, the true answer follows. */
  delay?: number
  /** A reply with this code, and `msg` and `data` if wanted. */
  code?: number
  msg?: string
  data?: unknown
  /** An HTTP status without a usable reply; `message` goes into its body. */
  status?: number
  message?: string
  /** The connection is cut. */
  drop?: boolean
  /** The call is carried out, and a gateway gives up before its answer. */
  lost?: boolean
}

export class Service {
  readonly calls: Call[] = []
  readonly forced = new Map<string, Forced[]>()

  constructor(private readonly stateNow: () => State, private readonly push: (accId: string, message: PushMessage) => void) {}

  /** Nothing comes back when the connection is to be cut. */
  async answer(endpoint: Call['endpoint'], request: IncomingMessage, address: string): Promise<Content | undefined> {
    const body = await readBody(request)
    const form = endpoint === 'upload' ? readMultipart(body, request.headers['content-type']) : undefined
    const strData = form ? form.fields.strData ?? '' : new URLSearchParams(body.toString()).get('strData') ?? ''
    let call: Call | undefined
    try {
      const envelope = readEnvelope(strData)
      const { method, id, params, system } = envelope
      const now = new Date()
      call = { method, endpoint, id, params, accId: String(system.accid ?? ''), headers: request.headers, time: now.getTime() }
      this.calls.push(call)
      checkSignatures(strData, envelope, request.headers['x-sign'], now)

      const forced = this.takeForced(method)
      if (forced?.delay) await new Promise((resolve) => setTimeout(resolve, forced.delay))
      if (forced?.drop) return undefined
      if (forced?.status) return json({ message: forced.message }, forced.status)
      if (forced?.code) return this.reply(call, { code: forced.code, msg: forced.msg ?? '', data: forced.data })

      const state = this.stateNow()
      const visit = this.visitOf(state, envelope.system, now, address)
      const answer = form
        ? this.upload(method, form, signedIn(visit))
        : await this.ask(endpoint as Endpoint, method, params, visit)
      if (forced?.lost) return json({}, 504)
      const fields = answer instanceof WholeReply ? { ...answer.fields, data: unfilled(answer.fields.data) } : { data: unfilled(answer) }
      return this.reply(call, { code: 200, msg: '操作成功', ...fields })
    } catch (failure) {
      if (failure instanceof Refusal) return this.reply(call, { code: failure.code, msg: failure.message })
      console.error(`${call?.method ?? endpoint} failed`, failure)
      if (call) call.code = 500
      return json({ message: '服务器内部错误' }, 500)
    }
  }

  private reply(call: Call | undefined, body: { code: number; msg: string; data?: unknown }) {
    if (call) call.code = body.code
    return json(body)
  }

  private takeForced(method: string) {
    for (const name of [method, 'any']) {
      const waiting = this.forced.get(name)
      const first = waiting?.[0]
      if (!first) continue
      first.times = (first.times ?? 1) - 1
      if (first.times <= 0) waiting.shift()
      return first
    }
    return undefined
  }

  private visitOf(state: State, system: { accesstoken: string; accid: string | number }, now: Date, address: string): Visit {
    const login = state.logins.get(system.accesstoken)
    const living = login && login.until > now.getTime() && login.accId === String(system.accid) ? login : undefined
    const account = living && state.accounts.find(({ accId }) => accId === living.accId)
    return { state, now, address, push: this.push, login: account && living, account }
  }

  private ask(endpoint: Endpoint, name: string, params: Params, visit: Visit) {
    if (name === 'uniform_query' || name === 'uniform_query2') {
      const query = Object.hasOwn(queries, params.code) ? queries[params.code] : undefined
      if (endpoint !== 'check' || !query) refuse(404, '接口不存在')
      return query(params, signedIn(visit))
    }
    const method = Object.hasOwn(methods, name) ? methods[name] : undefined
    if (!method) refuse(404, '接口不存在')
    const { endpoint: home = 'check' } = method
    if (home !== endpoint && !(home === 'either' && endpoint !== 'unchecktoken')) refuse(405, '接口地址错误')
    return method.answer(params, (endpoint === 'check' ? signedIn(visit) : visit) as SignedIn)
  }

  private upload(method: string, form: UploadForm, { state, now }: SignedIn) {
    if (method !== 'file_api_updataFlie') refuse(404, '接口不存在')
    return storePicture(state, form, now) ?? refuse(400, '请选择图片')
  }
}

/** What nobody filled in goes out as null: in single records, and in every other row of a list. */
function unfilled(value: unknown, place = 0): unknown {
  if (Array.isArray(value)) return value.map(unfilled)
  if (!value || typeof value !== 'object') return value
  return Object.fromEntries(Object.entries(value).map(([key, field]) => [key, field === '' && place % 2 === 0 ? null : unfilled(field, place)]))
}

function signedIn(visit: Visit): SignedIn {
  const { login, account } = visit
  if (!login || !account) refuse(1002, '登录已失效，请重新登录')
  return { ...visit, login, account }
}
