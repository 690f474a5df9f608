import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { createState, pages, type State } from './areas'
import { findAccount } from './areas/accounts'
import { raiseAlarm } from './areas/events'
import { decide } from './areas/documents'
import { settle } from './areas/payments'
import { control } from './control'
import { storedFile } from './files'
import { json, notFound, readBody, send, svg, type Content } from './http'
import type { PushMessage } from './methods'
import { Phones } from './phones'
import { Service, type Call, type Forced } from './service'
import { appSite } from './site'
import { mapTile } from './tiles'

export interface Backend {
  url: string
  port: number
  /** The living state; `reset` puts a new one in its place. */
  readonly state: State
  /** Every signed call since the start or the last reset, refused ones too. */
  readonly calls: Call[]
  /** What the app reported to the usage statistics. */
  readonly statistics: unknown[]
  /** Several for one method are met one after the other. 'any' stands for every method. */
  force(method: string, what: Forced): void
  /** Rings the phones on which the account (id or name) is signed in; tells their number. */
  push(account: string, message: PushMessage, options?: { tapped?: boolean }): number
  /** The office's word on a document of the operations centre: 'pass', 'refuse', 'cancel', or a step to put it to. */
  office(number: string, word: string, comment?: string): void
  /** What happens to a payment outside the app: 'paid', 'failed', 'open'; its invoice: 'finance', 'invoiced', 'returned'. */
  payment(number: string, word: string): void
  /** A host (by id or number) raises the alarm now: the event, and the notice to its owner and the staff on duty there. */
  alarm(host: string, what?: { memo?: string; type?: string; tapped?: boolean }): void
  /** Sample data, calls and forced failures anew. Every login ends. */
  reset(): void
  close(): Promise<void>
}

interface Options {
  port?: number
  host?: string
  /** The folder of the built app. */
  dist?: string
}

const endpoints: Record<string, Call['endpoint']> = {
  '/internetmgr/api/service/uncheck.do': 'uncheck',
  '/internetmgr/api/service/unchecktoken.do': 'unchecktoken',
  '/internetmgr/api/service/check.do': 'check',
  '/internetmgr/api/file/uploadFile.do': 'upload',
}

const anyOrigin = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, POST, OPTIONS',
  'Access-Control-Allow-Headers':
    'Content-Type, token, X-CHANNEL, X-VERSION, X-PHONETYPE, X-NOTIFICATION, X-LOCATION, X-SIGN',
  'Access-Control-Max-Age': '600',
}

export async function startBackend({ port = 0, host = '127.0.0.1', dist }: Options = {}): Promise<Backend> {
  let state = createState()
  const phones = new Phones()
  const statistics: unknown[] = []
  const service = new Service(() => state, (accId, message) => phones.push(state, accId, message))
  const site = dist ? appSite(dist) : undefined

  async function respond(request: IncomingMessage, response: ServerResponse) {
    const address = `http://${request.headers.host}`
    const { pathname, searchParams } = new URL(request.url ?? '/', address)
    const path = decodeURIComponent(pathname)

    if (path.startsWith('/control')) return send(request, response, await control(path, request, backend))
    for (const [name, value] of Object.entries(anyOrigin)) response.setHeader(name, value)
    if (request.method === 'OPTIONS') return response.writeHead(204).end()
    if (path === '/phone/push') return phones.connect(searchParams.get('id') ?? '', response)

    const endpoint = endpoints[path]
    if (endpoint && request.method === 'POST') {
      const reply = await service.answer(endpoint, request, address)
      if (reply) return send(request, response, reply)
      // Cut before the first byte of an answer, a browser would quietly send the call once more.
      response.writeHead(200, { 'Content-Length': '1' }).flushHeaders()
      return request.socket.destroySoon()
    }
    return send(request, response, await contentOf(path, searchParams, request))
  }

  async function contentOf(path: string, query: URLSearchParams, request: IncomingMessage): Promise<Content> {
    if (path === '/internetmgr/api/file/img') return storedFile(state, query.get('url') ?? '')
    if (path === '/phone/statistics' && request.method === 'POST') {
      statistics.push(JSON.parse((await readBody(request)).toString()))
      return json({})
    }
    const tile = /^\/phone\/tiles\/(\d{1,2})\/(\d+)\/(\d+)\.svg$/.exec(path)
    if (tile) {
      const [zoom, x, y] = tile.slice(1).map(Number) as [number, number, number]
      if (zoom > 20 || Math.max(x, y) >= 2 ** zoom) return notFound
      return { ...svg(mapTile(zoom, x, y)), headers: { 'Cache-Control': 'max-age=86400' } }
    }
    const page = path.replace(/^\/web(?=\/)/, '')
    if (Object.hasOwn(pages, page)) return pages[page](query, state)
    return site ? site(path, request) : notFound
  }

  const server = createServer((request, response) => {
    respond(request, response).catch((failure) => {
      if (response.headersSent) response.destroy()
      else void send(request, response, json({ message: String(failure) }, 400))
    })
  })
  await new Promise<void>((resolve, reject) => server.once('error', reject).listen(port, host, resolve))
  const bound = (server.address() as AddressInfo).port

  const backend: Backend = {
    url: `http://${host === '0.0.0.0' ? 'localhost' : host}:${bound}`,
    port: bound,
    get state() {
      return state
    },
    calls: service.calls,
    statistics,
    force(method, what) {
      service.forced.set(method, [...(service.forced.get(method) ?? []), { ...what }])
    },
    push(account, message, { tapped = false } = {}) {
      const accId = findAccount(state, account)?.accId
      return accId ? phones.push(state, accId, message, tapped) : 0
    },
    office: (number, word, comment) => void decide(state, number, word, comment, (accId, message) => phones.push(state, accId, message)),
    payment: (number, word) => void settle(state, number, word),
    alarm(host, { tapped, ...what } = {}) {
      raiseAlarm(state, host, (accId, message) => phones.push(state, accId, message, tapped), what)
    },
    reset() {
      state = createState()
      service.calls.length = 0
      service.forced.clear()
      statistics.length = 0
      phones.forget()
    },
    close() {
      return new Promise<void>((resolve) => {
        server.close(() => resolve())
        server.closeAllConnections()
      })
    },
  }
  return backend
}
