/*
 * Gets consent in two stages: the app's own question, skipped where consent is remembered, then
 * the system's permission. The rules in consentRules then decide what is stored and logged.
 */
import { logUse } from '@/common/kept/permissionLog'
import { askUser } from '@/platform/overlays/ask'
import { toast } from '@/platform/overlays/dialogs'
import { os } from '@/platform/os'
import { refusalHints, requestPermission } from '@/platform/permissions'
import { storage } from '@/platform/storage/storage'
import { afterAnswer, consentKeys, type Opener, type VideoPermission } from './consentRules'

const questions = {
  microphone: { title: '申请获取麦克风权限', line: '麦克风权限：用于与摄像机现场对讲,未涉及三方SDK使用权限' },
  storage: { title: '申请获取存储权限', line: '存储权限：用于保存视频截图和录像,未涉及三方SDK使用权限' },
}

/** Whether the player may use the microphone or the album, as long as it is there. What is remembered depends on who opened it. */
export async function mayUse(permission: VideoPermission, opener: Opener, until?: AbortSignal) {
  const { title, line } = questions[permission]
  // A visitor's screen is asked each time, whatever is stored.
  const known = opener !== 'visitor' && storage.get(consentKeys[permission]) === true
  const text = `【视频应用】需要您开启并授权汐棠云使用以下系统权限\n${line}\n您可以在【个人中心】-【通用设置】-【系统管理权限】中随时关闭该权限`
  const agreed = known || (await askUser({ title, text, ok: '同意使用', cancel: '不同意', dismissible: false, until }))
  // A question taken back is no answer: nothing is requested, stored or logged.
  if (until?.aborted) return false
  // Remembered consent still goes through the system request, since the permission can be
  // withdrawn there.
  const granted = agreed && (await requestPermission(permission)) === 1
  if (agreed && !granted) toast(refusalHints[permission], { firm: true })

  // A refusal from 'list' on Android is logged but not stored; one from 'home' does neither.
  const { store, log } = afterAnswer(granted, opener, os)
  if (store) storage.set(consentKeys[permission], true)
  if (log) logUse(permission, granted)
  return granted
}
