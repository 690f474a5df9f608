import { registerPlugin } from '@capacitor/core'
import { isNative, os } from '@/platform/os'
import { BrowserPush } from './pushBrowser'

export type PushRecord = Record<string, unknown>

interface Events {
  /** Android: the message as JSON text */
  message: { data: string }
  /** iOS: names the kind of the notification that follows, as JSON text */
  custom: { content: string }
  notification: PushRecord
  /** held back by the phone until someone listens, so that a tap that starts the app counts too */
  tapped: PushRecord
}

/** The phone's push service. */
export interface PushModule {
  start(): Promise<void>
  /** empty while the service has given none */
  registrationId(): Promise<{ id: string }>
  /** iOS rings by itself while the app rests, so it must know how. */
  toSendSound(ring: { sounds: string }): Promise<void>
  addListener<Name extends keyof Events>(name: Name, listener: (event: Events[Name]) => void): Promise<{ remove(): Promise<void> }>
}

// The one instance: made on demand, two calls at once would get one each.
const module = registerPlugin<PushModule>('PushModule', { web: new BrowserPush() })

const handlers: { [Name in keyof Events]?: (event: Events[Name]) => void } = {}
let launchMessage: PushRecord | undefined

/** One handler a kind: a later one takes the place of the earlier. An unreadable message is dropped. */
export function onPush<Name extends keyof Events>(name: Name, handler: (event: Events[Name]) => void) {
  handlers[name] = handler as (typeof handlers)[Name]
}

/** The notification whose tap started the app, once. */
export function takeLaunchMessage() {
  const message = launchMessage
  launchMessage = undefined
  return message
}

function hand<Name extends keyof Events>(name: Name, event: Events[Name]) {
  const handler = handlers[name]
  if (!handler && name === 'tapped') launchMessage = event as PushRecord
  try {
    handler?.(event)
  } catch (error) {
    console.warn('unreadable push message', error)
  }
}

let started: Promise<unknown> | undefined

async function connect() {
  for (const name of ['message', 'custom', 'notification', 'tapped'] as const) await module.addListener(name, (event) => hand(name, event))
  await module.start()
}

export const startPush = () => (started ??= connect().catch((error) => console.warn('no push messages', error)))

/** Empty where the phone has no push service. */
export const registrationId = () => module.registrationId().then(({ id }) => id, () => '')

export function sendRingMode(sounds: string) {
  if (isNative && os === 'ios') module.toSendSound({ sounds }).catch((error) => console.warn('ring mode not taken', error))
}
