import { onChange } from '@/common/changes'
import type { ArmTarget } from '@/domain/arming'
import { onReturn } from '@/platform/onReturn'
import { usePage } from '@/platform/pages/usePage'
import { lookAt } from './armingCalls'
import { armMoment, forgetOld, keyOf, knownArm } from './armStates'

const tick = 3000
const fresh = 15_000
/** Nobody knows it: on the way back to the app the first question is easily lost. */
const soon = 5000

/** For a page that tells how hosts are now: as long as it is in front they are looked at again and again. */
export function useArms(targets: () => ArmTarget[], look: (target: ArmTarget) => unknown = lookAt) {
  const page = usePage()
  const asked = new Map<string, number>()
  const lastOf = (target: ArmTarget) => Math.max(asked.get(keyOf(target)) ?? 0, knownArm(target)?.time ?? 0)

  /** also those that nobody has asked for since that moment */
  function renew(since = 0) {
    if (!page.isSeen()) return
    const old = forgetOld(targets()).map(keyOf)
    const now = Date.now()
    function isDue(target: ArmTarget) {
      const { lost, moment = 0 } = knownArm(target) ?? {}
      return Math.abs(now - lastOf(target)) >= (lost ? soon : fresh) || moment < since || old.includes(keyOf(target))
    }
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
