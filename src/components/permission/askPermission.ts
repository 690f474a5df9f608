/*
 * Decides whether a feature may go on, in two steps: the consent kept in storage, asked for in a
 * dialog when missing, then the system's permission. A refused consent ends it at once. A refused
 * permission does so only where the feature's settings say stop, so a result of true doesn't prove
 * that the permission was granted.
 */
import { isGranted, logUse, wasAsked } from '@/common/kept/permissionLog'
import { answerKeys, consentFeatures, type ConsentFeature, type FeatureKey, type PermissionKind, type Refused } from '@/domain/consentFeatures'
import { askUser } from '@/platform/overlays/ask'
import { openCard, toast } from '@/platform/overlays/dialogs'
import { notificationState } from '@/platform/push/notificationPermission'
import { os } from '@/platform/os'
import { hasPermission, refusalHints, requestPermission } from '@/platform/permissions'
import { storage } from '@/platform/storage/storage'
import PermissionBanner from './PermissionBanner.vue'

/** Whether the feature may go on: the user's consent first, then the phone's own question. */
export async function askPermission(key: FeatureKey): Promise<boolean> {
  const feature = consentFeatures[key]
  if (feature.consentOnly && os === 'ios') return true
  if (!(await hasConsent(feature))) return false
  if (feature.consentOnly) return true
  // Not awaited: the state is only stored, and the answer doesn't depend on it.
  if (feature.notifications) void notificationState().then((code) => storage.set('notificationPermission', os === 'ios' ? !!code : code))
  return os === 'ios' && !feature.asksIos ? goOnIos(feature) : goOnAndroid(feature)
}

async function hasConsent({ flag, kind, title, text, logs }: ConsentFeature) {
  // A feature without a flag needs no consent. Only a yes is stored, so after a no the next call
  // asks again.
  if (!flag || storage.get(flag) === true) return true
  const given = await askUser({ title, text, ok: '同意使用', cancel: '不同意', dismissible: false })
  if (given) storage.set(flag, true)
  if (logs === 'answers' || (logs === 'refusals' && !given)) logUse(kind, given)
  return given
}

/** iOS asks for camera and album by itself when they open. */
async function goOnIos({ kind, refusedOnIos }: ConsentFeature) {
  if (kind !== 'location') return true
  const allowed = await hasPermission('location')
  storage.set(answerKeys.location, allowed)
  return allowed || !ends(kind, refusedOnIos)
}

async function goOnAndroid({ kind, banner, everyTime, refusedNow, refusedBefore }: ConsentFeature) {
  const answerKey = answerKeys[kind]
  const asked = wasAsked(answerKey)
  // With everyTime the stored answer is passed over and the system is asked again.
  if (asked && !everyTime) {
    // What was refused may have been allowed in the phone's settings since.
    if (!isGranted(answerKey) && (await hasPermission(kind))) storage.set(answerKey, 1)
    return isGranted(answerKey) || !ends(kind, refusedBefore)
  }

  // Requested before the banner opens, because the banner gets this same promise as its `until`;
  // it accompanies only the first request.
  const request = requestPermission(kind)
  if (!asked) void openCard(PermissionBanner, { ...banner, until: request }, { place: 'top' })
  const answer = await request
  storage.set(answerKey, answer)
  return answer === 1 || !ends(kind, refusedNow)
}

/**
 * Callers reach this through || after a refusal only, so the hint never shows when the permission
 * is there. Without settings there is no hint and no stop, and the feature goes on.
 */
function ends(kind: PermissionKind, { hint, stop }: Refused = {}) {
  if (hint) toast(refusalHints[kind], { firm: true })
  return !!stop
}
