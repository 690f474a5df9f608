/*
 * Serves the built app from one folder and answers notFound for what cannot be read there. The
 * file is read anew for each request; only text-like files below /assets/ are compressed, and the
 * result stays in memory under its encoding and path. That suits /assets/ alone, which browsers
 * are also told to keep for a year, while other files must be asked for again.
 */
import { readFile } from 'node:fs/promises'
import { extname, join, resolve, sep } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress, gzip } from 'node:zlib'
import type { IncomingMessage } from 'node:http'
import { notFound, type Content } from './http'

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.webmanifest': 'application/manifest+json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.mp3': 'audio/mpeg',
  '.wav': 'audio/wav',
  '.wasm': 'application/wasm',
  '.woff2': 'font/woff2',
}
const packers = { br: promisify(brotliCompress), gzip: promisify(gzip) }

/** The built app. Each file is compressed once for each way a browser takes it. */
export function appSite(folder: string) {
  const root = resolve(folder)
  const packed = new Map<string, Promise<Buffer>>()

  return async (path: string, request: IncomingMessage): Promise<Content> => {
    const file = join(root, path === '/' ? 'index.html' : path)
    // join has resolved any '..' by now, so a path that climbs out no longer starts with the root.
    // The separator keeps a neighbour such as dist-old from passing for dist.
    if (!file.startsWith(root + sep)) return notFound
    const body = await readFile(file).catch(() => undefined)
    if (!body) return notFound

    const type = types[extname(file)] ?? 'application/octet-stream'
    const headers: Record<string, string> = {
      'Cache-Control': path.startsWith('/assets/') ? 'public, max-age=31536000, immutable' : 'no-cache',
      Vary: 'Accept-Encoding',
    }
    const accepted = String(request.headers['accept-encoding'] ?? '')
    const way = (['br', 'gzip'] as const).find((name) => accepted.includes(name))
    if (!way || !/text|json|svg|wasm/.test(type) || !path.startsWith('/assets/')) return { type, body, headers }

    const key = `${way} ${path}`
    // The promise is kept, not the finished buffer, so requests that come during the compression
    // share it.
    if (!packed.has(key)) packed.set(key, packers[way](body))
    return { type, body: await packed.get(key)!, headers: { ...headers, 'Content-Encoding': way } }
  }
}
