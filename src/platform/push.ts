import { registerPlugin } from '@capacitor/core'
import { isNative, os } from './os'
import { showBanner } from './banner'
import { phoneMemory } from './storage'

/**
 * The push service. Android hands over each message as JSON text; iOS first a custom message that only
 * names the kind, then the notification itself. In a browser the messages come from a server-sent stream.
 */
interface Events {
  message: string
  custom: { content: string }
  notification: Record<string, unknown>
  tapped: Record<string, unknown>
}

const handlers: { [Name in keyof Events]?: (event: Events[Name]) => void } = {}
let launchMessage: Record<string, unknown> | undefined

/** One handler a kind: a later one takes the place of the earlier. */
export function onPush<Name extends keyof Events>(name: Name, handler: (event: Events[Name]) => void) {
  handlers[name] = handler as (typeof handlers)[Name]
}

/** The notification whose tap started the app, once. */
export function takeLaunchMessage() {
  const message = launchMessage
  launchMessage = undefined
  return message
}

function tap(message: Record<string, unknown>) {
  if (handlers.tapped) handlers.tapped(message)
  else launchMessage = message
}

function deliver(message: Record<string, unknown>) {
  if (os === 'ios') {
    handlers.custom?.({ content: JSON.stringify({ pushmsg: { msgtype: message.msgType } }) })
    handlers.notification?.(message)
  } else handlers.message?.(JSON.stringify(message))
  showBanner({
    title: String(message.subject || message.username || '汐棠云'),
    text: String(message.content || message.alarmdescribe || '您有一条新消息'),
    onTap: () => tap(message),
  })
}

let stream: EventSource | undefined

export async function registrationId() {
  let id = phoneMemory.get<string>('pushId')
  if (!id) {
    // randomUUID is missing where the app comes from a plain http address.
    id = Array.from(crypto.getRandomValues(new Uint8Array(10)), (byte) => byte.toString(16).padStart(2, '0')).join('').slice(1)
    phoneMemory.set('pushId', id)
  }
  return id
}

export async function startPush() {
  const address = import.meta.env.VITE_PUSH_ADDRESS
  if (stream || !address) return
  stream = new EventSource(`${address}?id=${await registrationId()}`)
  stream.onmessage = ({ data }) => {
    try {
      const message = JSON.parse(data)
      if (message.tapped) tap(message.message)
      else deliver(message)
    } catch {
      console.warn('unreadable push message')
    }
  }
}

const iosPush = registerPlugin<{ toSendSound(ring: { sounds: string }): Promise<void> }>('PushModule')

/** iOS rings by itself while the app rests, so it must know how. */
export function sendRingMode(sounds: string) {
  if (isNative && os === 'ios') iosPush.toSendSound({ sounds }).catch((error) => console.warn('ring mode not taken', error))
}
