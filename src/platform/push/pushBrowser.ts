import { WebPlugin } from '@capacitor/core'
import { showBanner } from '@/platform/overlays/banner'
import { os } from '@/platform/os'
import type { PushModule, PushRecord } from './push'
import { phoneMemory } from '@/platform/storage/storage'

/** Plays the push service in a browser: the messages come from a server-sent stream and slide in within the app. */
export class BrowserPush extends WebPlugin implements PushModule {
  async registrationId() {
    let id = phoneMemory.get<string>('pushId')
    if (!id) {
      // randomUUID is missing where the app comes from a plain http address.
      id = Array.from(crypto.getRandomValues(new Uint8Array(10)), (byte) => byte.toString(16).padStart(2, '0')).join('').slice(1)
      phoneMemory.set('pushId', id)
    }
    return { id }
  }

  async start() {
    const address = import.meta.env.VITE_PUSH_ADDRESS
    if (!address) return
    const stream = new EventSource(`${address}?id=${(await this.registrationId()).id}`)
    stream.onmessage = ({ data }) => {
      const message = JSON.parse(data)
      if (message.tapped) this.notifyListeners('tapped', message.message)
      else this.deliver(message)
    }
  }

  private deliver(message: PushRecord) {
    if (os === 'ios') {
      this.notifyListeners('custom', { content: JSON.stringify({ pushmsg: { msgtype: message.msgType } }) })
      this.notifyListeners('notification', message)
    } else this.notifyListeners('message', { data: JSON.stringify(message) })
    showBanner({
      title: String(message.subject || message.username || '汐棠云'),
      text: String(message.content || message.alarmdescribe || '您有一条新消息'),
      kind: String(message.msgType),
      onTap: () => this.notifyListeners('tapped', message),
    })
  }

  async toSendSound() {}
}
