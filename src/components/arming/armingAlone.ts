/*
 * Carries the arming or disarming of one target on beyond the page that began it. `armingOf` gives
 * the run in `underWay`, or wires a new `singleRun` to the server calls, the shared commands and
 * the storage. A run is entered in all three places when it begins and taken out when it ends or a
 * newer command takes its place. Only an end of its own is told to the user.
 */
import { onChange, tellChange } from '@/common/changes'
import { plainTime } from '@/common/format/dates'
import { account } from '@/common/server/session'
import { actOf, stateAfter, targetOf, type ArmTarget } from '@/domain/arming'
import { reportArmFailure } from '@/platform/armReport'
import { askUser } from '@/platform/overlays/ask'
import { toast } from '@/platform/overlays/dialogs'
import { openPage, topPage } from '@/platform/pages/pages'
import { reportEvent } from '@/platform/statistics'
import { storage } from '@/platform/storage/storage'
import { commandArm, followArm, readArm } from './armingCalls'
import { beginCommand, endCommand, keyOf, sendCommand, type Command } from './armStates'
import { singleRun } from './singleRun'

const path = '/pages/index/defence'

/** Commands that were sent a moment ago outlive the app: the next start sees them through. */
interface Sent extends ArmTarget {
  on: boolean
  until: number
}
const stored = 'armUnderWay'
function readSent() {
  const all = storage.get<Sent[]>(stored)
  // Anything but a list counts as nothing kept, and entries whose time is over are left out, so
  // the next write drops them as well.
  return Array.isArray(all) ? all.filter(({ until }) => Date.now() < until) : []
}
/**
 * Keeps at most one entry for a target: a new one replaces the old for 20 seconds, and without
 * `on` it is only removed.
 */
function keepSent(target: ArmTarget, on?: boolean) {
  const others = readSent().filter((sent) => keyOf(sent) !== keyOf(target))
  const all = on === undefined ? others : [...others, { ...target, on, until: Date.now() + 20_000 }]
  if (all.length) storage.set(stored, all)
  else storage.remove(stored)
}

type Run = ReturnType<typeof singleRun>
const underWay = new Map<string, Run>()

function createRun(target: ArmTarget): Run {
  const key = keyOf(target)
  const report = (on: boolean, failMessage: string, count: string) => ({
    accId: account().accId, idtype: target.idtype, devid: target.id, armstatus: actOf(on), oprationTime: plainTime(), failMessage, count,
  })
  let command: Command | undefined

  function forget() {
    if (command) endCommand(command)
    // Another run may have been entered under this key since; that one has to stay.
    if (underWay.get(key) === made) underWay.delete(key)
    keepSent(target)
  }

  /** Whoever has left the page hears it wherever they are. */
  async function tell(on: boolean) {
    const { run } = made
    const reached = run.state === stateAfter(on)
    if (reached) navigator.vibrate?.(40)
    const top = topPage.value
    if (top?.path === path && keyOf(targetOf(top.query, account().accId)) === key) return
    const name = run.record?.username ?? '设备'
    if (reached) return toast(`${name}已${actOf(on)}`)
    // Not reached and without a note: the server refused to answer, and the user has already heard
    // of that.
    if (!run.note) return
    const title = run.failed || run.refused ? `${name}未能${actOf(on)}` : `${name}是否已${actOf(on)}，尚未确认`
    const looks = await askUser({ title, text: run.note, ok: '查看', cancel: '知道了' })
    if (looks) openPage(path, { ...(target.idtype === '1' && { userId: target.id }), ...(target.idtype === '2' && { dev_id: target.id }), from: 'user' })
  }

  const made = singleRun(target, {
    async command(on, code) {
      const answer = await sendCommand(command!, () => commandArm(target, on, code))
      if (typeof answer === 'object' && !answer.taken) reportArmFailure(report(on, `设置接口user_api_setArmStatus的时候接口直接返回失败${answer.msg}`, '0'))
      return answer
    },
    // Of an account without hosts the page itself tells.
    read: () => readArm(target, { silent: target.idtype === '0' && !made.run.record, polls: !!made.run.doing }),
    polled(on) {
      followArm(target, on)
      tellChange('arming')
    },
    ranOut: (on) => on || reportEvent('布撤防操作', report(on, '循环5次结束返回的状态比对失败', '5')),
    // `singleRun` calls this before `command`, and it must: `sendCommand` sends nothing that
    // `beginCommand` has not entered.
    began(on) {
      underWay.set(key, made)
      keepSent(target, on)
      command = {
        target, on, percent: 50,
        leave() {
          forget()
          made.leave()
        },
      }
      beginCommand(command)
    },
    ended(on) {
      // Comes first because `tell` may wait for the user, and meanwhile the target has to be free
      // for a new run.
      forget()
      void tell(on)
    },
    every(ms, action) {
      const timer = setInterval(action, ms)
      return () => clearInterval(timer)
    },
  })
  return made
}

/** The run of one target: the one that is under way, whichever page began it, or a new one. */
export function armingOf(target: ArmTarget) {
  // Runs are entered only once they begin, so before that two callers get two separate runs.
  const known = underWay.get(keyOf(target))
  if (known) return known
  const made = createRun(target)
  const sent = readSent().find((other) => keyOf(other) === keyOf(target))
  if (sent) made.resume(sent.on)
  return made
}

/** After the app's start. */
export const resumeCommands = () => readSent().forEach(armingOf)

onChange('logout', () => {
  // Stops the polling without calling `ended`, so no outcome is shown after the logout.
  for (const run of underWay.values()) run.leave()
  underWay.clear()
})
