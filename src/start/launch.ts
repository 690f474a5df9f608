import { ringAlarm, stopAlarm } from '@/common/alarmSound'
import { tellChange } from '@/common/changes'
import { loadNotices } from '@/common/kept/notices'
import { readAccount } from '@/common/server/session'
import { ringMode } from '@/common/settings/ringMode'
import { armMoment, learnArm } from '@/components/arming/armStates'
import { askPrivacyConsent } from '@/components/consent/askPrivacyConsent'
import { deviceTarget } from '@/domain/arming'
import { keepMessage } from '@/domain/keepMessage'
import { isAlarm, orderKindOfMessage, soundOf, type PushMessage } from '@/domain/noticeKinds'
import { showBannersIf, tellUrgent } from '@/platform/overlays/banner'
import { appVersion, darkenSystemKeys, keepFieldInSight, lockPortrait, networkType, onForeground } from '@/platform/device'
import { requestNotificationPermission } from '@/platform/push/notificationPermission'
import { tidyFiles } from '@/platform/storage/files'
import { os } from '@/platform/os'
import { relaunch } from '@/platform/pages/pages'
import { privacyConsent } from '@/platform/privacyConsent'
import { onPush, registrationId, startPush } from '@/platform/push/push'
import { storage } from '@/platform/storage/storage'
import { startVideo } from '@/platform/media/video'
import { firstScreen } from './firstScreen'

/** Keeps a message, and brings what it is about up to date on the pages that show it. */
function takeMessage(message: PushMessage) {
  keepMessage(message)
  const kind = orderKindOfMessage(message)
  if (kind) tellChange('orders', { formtype: kind.formtype, how: 'refresh' })
  // Whoever reads that a host isn't armed must not see it armed below, even if nobody can ask now.
  if (Number(message.msgType) === 9 && message.formId) learnArm(deviceTarget(String(message.formId)), 0, armMoment())
  tellChange('messages')
}

function listenToPush() {
  tellUrgent(isAlarm)
  showBannersIf(() => !!readAccount())
  // On iOS a notification rings with the sound of the custom message before it.
  let iosSound = ''
  onPush('message', ({ data }) => {
    if (!readAccount()) return
    const message = JSON.parse(data) as PushMessage
    void ringAlarm(soundOf(message.msgType), ringMode.current())
    takeMessage(message)
  })
  onPush('custom', ({ content }) => {
    if (readAccount()) iosSound = soundOf(JSON.parse(content).pushmsg.msgtype)
  })
  onPush('notification', (record) => {
    if (iosSound) void ringAlarm(iosSound, ringMode.current())
    takeMessage(record as unknown as PushMessage)
  })
}

function storeDeviceFacts() {
  storage.set('version', appVersion)
  if (os !== 'other') storage.set('phoneType', os === 'android' ? '1' : '0')
  if (os === 'ios') storage.set('channel', 'ios')
  void networkType().then((type) => storage.set('networkType', type))
}

async function startServices() {
  const guideSeen = !!storage.get('launchFlag')
  listenToPush()
  if (os === 'android' && !guideSeen) return
  void startPush()
  if (os === 'android') void requestNotificationPermission()
  const id = await registrationId()
  if (id) storage.set('PushID', id)
  if (guideSeen) startVideo(readAccount())
}

/** Android asks for the consent itself, once, before the app's first screen. */
const androidConsent = async () => (privacyConsent.get() === '' ? askPrivacyConsent() : privacyConsent.get() === true)

export async function openFirstScreen() {
  relaunch(firstScreen({
    os,
    consent: os === 'android' ? await androidConsent() : !!storage.get('privacy'),
    visitor: !!storage.get('iosIsBrowseMode'),
    guideSeen: !!storage.get('launchFlag'),
    hasAccount: !!readAccount(),
  }))
}

/** `first` opens in place of the screen that the app would choose. */
export async function launch(first?: string) {
  void lockPortrait()
  void darkenSystemKeys()
  keepFieldInSight()
  storeDeviceFacts()
  void startServices()
  loadNotices()
  void tidyFiles().catch((error) => console.warn('files could not be tidied', error))
  onForeground(stopAlarm)
  if (first) relaunch(first)
  else await openFirstScreen()
}
