/*
 * Reads request bodies and sends replies for the rest of the back-end. Handlers describe a reply
 * as a `Content`, mostly through the small helpers, and `send` alone turns it into headers and
 * bytes.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { promisify } from 'node:util'
import { gzip } from 'node:zlib'

const compress = promisify(gzip)
const largestBody = 40 * 1024 * 1024

export async function readBody(request: IncomingMessage) {
  const parts: Buffer[] = []
  let size = 0
  for await (const part of request) {
    size += part.length
    // Counted while the parts arrive, so a body over 40 MiB fails before it is all in memory.
    if (size > largestBody) throw new Error('body too large')
    parts.push(part)
  }
  return Buffer.concat(parts)
}

export interface Content {
  type: string
  body: string | Buffer
  status?: number
  headers?: Record<string, string>
}

export const html = (body: string): Content => ({ type: 'text/html; charset=utf-8', body })
export const svg = (body: string): Content => ({ type: 'image/svg+xml', body })
export const json = (value: unknown, status = 200): Content =>
  ({ type: 'application/json; charset=utf-8', body: JSON.stringify(value), status })
export const notFound: Content = { type: 'text/plain; charset=utf-8', body: 'Not found', status: 404 }

export async function send(request: IncomingMessage, response: ServerResponse, { type, body, status = 200, headers }: Content) {
  // Lengths below are in bytes, not characters: 中 counts as 3.
  let bytes = Buffer.from(body)
  response.setHeader('Content-Type', type)
  response.setHeader('X-Content-Type-Options', 'nosniff')
  for (const [name, value] of Object.entries(headers ?? {})) response.setHeader(name, value)
  // Has to follow the loop above, so that content which brings its own encoding is not compressed
  // again.
  const compressible = /^text|json|svg|javascript/.test(type) && !response.hasHeader('Content-Encoding')
  if (compressible && bytes.length > 1000 && /\bgzip\b/.test(String(request.headers['accept-encoding']))) {
    bytes = await compress(bytes)
    response.setHeader('Content-Encoding', 'gzip')
  }
  // Set after compression, as it must match the bytes sent. HEAD gets the same length without the
  // body.
  response.setHeader('Content-Length', bytes.length)
  response.writeHead(status).end(request.method === 'HEAD' ? undefined : bytes)
}
