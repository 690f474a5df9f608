export type FailureKind = 'timeout' | 'offline' | 'status' | 'other'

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

async function send(address: string, init: RequestInit, ms: number) {
  let reply: Response
  let text: string
  try {
    reply = await fetch(address, { ...init, signal: AbortSignal.timeout(ms) })
    text = await reply.text()
  } catch (error) {
    throw new HttpFailure((error as Error).name === 'TimeoutError' ? 'timeout' : 'offline')
  }
  if (!reply.ok) throw new HttpFailure('status', reply.status, text)
  return text
}

export function postForm(address: string, fields: Record<string, string>, headers: Record<string, string>, ms = 10_000) {
  return send(address, { method: 'POST', headers, body: new URLSearchParams(fields).toString() }, ms)
}

export function postFile(address: string, file: { name: string; data: Blob }, fields: Record<string, string>, headers: Record<string, string>, ms = 30_000) {
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) form.set(name, value)
  form.set(file.name, file.data, 'picture.jpg')
  return send(address, { method: 'POST', headers, body: form }, ms)
}
