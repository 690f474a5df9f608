import { onChange } from '@/common/changes'
import type { ArmTarget } from '@/domain/arming'
import { onReturn } from '@/platform/onReturn'
import { usePage } from '@/platform/pages/usePage'
import { lookAt } from './armingCalls'
import { armMoment, forgetOld, keyOf, knownArm } from './armStates'

const tick = 3000
const fresh = 15_000

/** For a page that tells how hosts are now: as long as it is in front they are looked at again and again. */
export function useArms(targets: () => ArmTarget[], look: (target: ArmTarget) => unknown = lookAt) {
  const page = usePage()
  const asked = new Map<string, number>()
  const lastOf = (target: ArmTarget) => Math.max(asked.get(keyOf(target)) ?? 0, knownArm(target)?.time ?? 0)

  /** also those that nobody has asked for since that moment */
  function renew(since = 0) {
    if (!page.isSeen()) return
    forgetOld(targets())
    const now = Date.now()
    const isDue = (target: ArmTarget) => Math.abs(now - lastOf(target)) >= fresh || (knownArm(target)?.moment ?? 0) < since
    for (const target of targets().filter(isDue)) {
      asked.set(keyOf(target), now)
      look(target)
    }
  }

  let cancel = () => {}
  /** Something may have changed. Messages come in crowds, and the page itself may be asking. */
  function stir() {
    forgetOld(targets())
    const moment = armMoment()
    cancel()
    cancel = page.after(300, () => renew(moment))
  }
  forgetOld(targets())
  page.every(tick, renew)
  page.onShow(stir)
  onReturn(stir)
  // Such as the reminder that a host isn't armed.
  onChange('messages', stir)
}
