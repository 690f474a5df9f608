/*
 * Reads the phone's model and push state and lays them out as groups of setting rows, from the
 * phone itself down to each notification channel.
 */
import type { SettingGroup } from '@/components/settings/settingRows'
import { openAppSettings } from '@/platform/appSettings'
import { phoneModel } from '@/platform/device'
import { pushDiagnostics } from '@/platform/push/pushDiagnostics'

/** What this phone does with messages, with the way to change it. */
export async function phoneRows(): Promise<SettingGroup[]> {
  // Both are read side by side; if either fails, there are no rows at all.
  const [model, push] = await Promise.all([phoneModel(), pushDiagnostics()])
  // Without diagnostics only the model and a note on the absent push service remain.
  if (!push) return [{ rows: [{ label: '手机版本', value: model }, { label: '消息推送', value: '此版本不含推送服务' }] }]
  const { ringMode, tooQuiet, channels } = push
  const groups: SettingGroup[] = [{ rows: [{ label: '手机版本', value: model }, { label: '手机模式', value: ringMode }] }]
  if (tooQuiet) groups.push({ title: '铃声配置信息', rows: [{ label: '当前提示音量', value: '提示音量较小', tone: 'warn' }] })
  // Has no rows: it is the heading for the channel groups that follow.
  groups.push({ title: '通知配置信息', rows: [] })
  for (const { type, name, vibration } of channels) {
    groups.push({ title: type, rows: [{ label: '铃声', value: name, tap: openAppSettings }, { label: '震动', value: vibration, tap: openAppSettings }] })
  }
  return groups
}
