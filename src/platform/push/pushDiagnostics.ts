import { ExceptionCode, registerPlugin } from '@capacitor/core'
import { phoneMemory } from '@/platform/storage/storage'

/** Numbers come as text; `notifyData` is the JSON text of the channels. */
interface PushInfo {
  phoneModel: string
  currentVolume: string
  maxVolume: string
  notifyData: string
}

interface NotificationChannel {
  type: string
  name: string
  vibration: string
}

/** The phone that a browser plays. */
const sample: PushInfo = {
  phoneModel: '响铃',
  currentVolume: '9',
  maxVolume: '15',
  notifyData: JSON.stringify([{ type: '报警消息', name: '报警铃声', vibration: '开启' }, { type: '工单消息', name: '默认铃声', vibration: '开启' }]),
}

const module = registerPlugin<{ getPushInfo(): Promise<PushInfo> }>('PushDiagnosticsModule', {
  web: { getPushInfo: async () => ({ ...sample, ...(phoneMemory.get<Partial<PushInfo>>('pushInfo') || undefined) }) },
})

/** Strictly below a third of what the phone could do, and only while it rings at all. */
const isTooQuiet = ({ phoneModel, currentVolume, maxVolume }: PushInfo) =>
  phoneModel === '响铃' && parseInt(currentVolume, 10) < parseInt(maxVolume, 10) / 3

/** How the phone announces messages: its ring mode, whether it is too quiet, and its channels. Nothing where the push module is missing. */
export async function pushDiagnostics() {
  const info = await module.getPushInfo().catch((error) => {
    if (error.code === ExceptionCode.Unimplemented) return undefined
    throw error
  })
  if (!info) return undefined
  let channels: NotificationChannel[] = []
  try {
    channels = JSON.parse(info.notifyData)
  } catch {
    console.warn('unreadable notification channels')
  }
  return { ringMode: info.phoneModel, tooQuiet: isTooQuiet(info), channels }
}
