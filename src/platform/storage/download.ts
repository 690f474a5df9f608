import { registerPlugin, WebPlugin } from '@capacitor/core'

export interface PackageFile {
  path: string
  size: number
}

/**
 * The phone's way to a new app version. `verify` tells whether a file is a whole package of this very
 * app: on a phone one with its name and its signer, in a browser one that looks like a package.
 * A download fails when nothing has come for half a minute, and when it is cancelled.
 */
interface PackageModule {
  download(what: { address: string }): Promise<PackageFile>
  cancel(): Promise<void>
  verify(file: PackageFile): Promise<{ sound: boolean }>
  install(file: PackageFile): Promise<void>
  openStore(what: { address: string }): Promise<void>
  addListener(name: 'progress', listener: (event: { percent: number }) => void): Promise<{ remove(): Promise<void> }>
}

const longestSilence = 30_000
const archiveMark = [0x50, 0x4b, 0x03, 0x04]

class BrowserPackages extends WebPlugin implements PackageModule {
  private readonly files = new Map<string, Blob>()
  private running?: AbortController

  async download({ address }: { address: string }) {
    const running = (this.running = new AbortController())
    let silence = 0
    const listen = () => {
      clearTimeout(silence)
      silence = window.setTimeout(() => running.abort(new Error('nothing came any more')), longestSilence)
    }
    listen()
    try {
      return await this.receive(await fetch(address, { signal: running.signal }), listen)
    } finally {
      clearTimeout(silence)
    }
  }

  private async receive(reply: Response, onPart: () => void) {
    const total = Number(reply.headers.get('Content-Length'))
    if (!reply.ok || !reply.body) throw new Error(`status ${reply.status}`)
    const parts: BlobPart[] = []
    const reader = reply.body.getReader()
    let size = 0
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      parts.push(part.value as BlobPart)
      size += part.value.length
      onPart()
      if (total) this.notifyListeners('progress', { percent: Math.min(100, Math.floor((size / total) * 100)) })
    }
    if (total && size < total) throw new Error('incomplete')
    const file = new Blob(parts)
    const path = URL.createObjectURL(file)
    this.files.set(path, file)
    return { path, size }
  }

  async cancel() {
    this.running?.abort()
  }

  async verify({ path }: PackageFile) {
    const start = new Uint8Array((await this.files.get(path)?.slice(0, 4).arrayBuffer()) ?? [])
    return { sound: archiveMark.every((byte, place) => start[place] === byte) }
  }

  async install({ path }: PackageFile) {
    Object.assign(document.createElement('a'), { href: path, download: 'update.apk' }).click()
  }

  async openStore({ address }: { address: string }) {
    location.href = address
  }
}

const packages = registerPlugin<PackageModule>('PackageModule', { web: () => new BrowserPackages() })

/** A plain address is taken only from the server that the app itself talks to. */
const isTrusted = (address: string, servers: string[]) => {
  const { protocol, origin } = new URL(address, location.href)
  return protocol === 'https:' || servers.some((server) => new URL(server, location.href).origin === origin)
}

/** Loads a package and checks it; throws unless it may be installed. */
export async function downloadPackage(address: string, servers: string[], onProgress: (percent: number) => void) {
  if (!address || !isTrusted(address, servers)) throw new Error(`no package is taken from ${address}`)
  const listening = await packages.addListener('progress', ({ percent }) => onProgress(percent))
  try {
    const file = await packages.download({ address })
    if (!(await packages.verify(file)).sound) throw new Error('not a package of this app')
    return file
  } finally {
    void listening.remove()
  }
}

export const cancelDownload = () => packages.cancel().catch(() => {})

export const installPackage = (file: PackageFile) => packages.install(file)

export const openStore = (address: string) =>
  packages.openStore({ address }).catch((error) => console.warn('store did not open', error))
