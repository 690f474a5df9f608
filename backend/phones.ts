import { randomUUID } from 'node:crypto'
import type { ServerResponse } from 'node:http'
import type { State } from './areas'
import type { PushMessage } from './methods'

/** The push service of the browser build: one stream of events for each push id. */
export class Phones {
  private readonly streams = new Map<string, Set<ServerResponse>>()
  private waiting = new Map<string, string[]>()

  connect(pushId: string, response: ServerResponse) {
    response.writeHead(200, { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-store' })
    response.write('retry: 1000\n\n')
    const open = this.streams.get(pushId) ?? new Set()
    this.streams.set(pushId, open.add(response))
    response.on('close', () => open.delete(response))
    for (const text of this.waiting.get(pushId) ?? []) response.write(text)
    this.waiting.delete(pushId)
  }

  /** Rings every phone on which the account is signed in, and tells how many those are. */
  push(state: State, accId: string, message: PushMessage, tapped = false) {
    const payload = { uuid: randomUUID(), ...message }
    const text = `event: message\ndata: ${JSON.stringify(tapped ? { tapped, message: payload } : payload)}\n\n`
    const ids = new Set([...state.logins.values()].filter((login) => login.accId === accId && login.pushId).map((login) => login.pushId))
    for (const id of ids) {
      const open = this.streams.get(id)
      if (open?.size) for (const response of open) response.write(text)
      else this.waiting.set(id, [...(this.waiting.get(id) ?? []), text])
    }
    return ids.size
  }

  forget() {
    this.waiting = new Map()
  }
}
