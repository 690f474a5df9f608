import { shallowReactive, shallowRef } from 'vue'
import { onChange, tellChange } from '@/common/changes'
import { plainTime } from '@/common/format/dates'
import { account } from '@/common/server/session'
import { commandArm, followArm, readArm } from '@/components/arming/armingCalls'
import { awaited, isDone, knownArm } from '@/components/arming/armStates'
import { keepUnfinished } from '@/components/arming/unfinished'
import { actOf, armWords, deviceTarget, type ArmState } from '@/domain/arming'
import { reportArmed, reportArmFailure } from '@/platform/armReport'
import { askUser } from '@/platform/overlays/ask'
import { toast } from '@/platform/overlays/dialogs'
import { openPage, topPage } from '@/platform/pages/pages'
import { readStates } from './devices'
import { severalRun, type Device, type Together } from './severalRun'

const path = '/pages/index/multipleDefense'
const isWatched = () => topPage.value?.path === path

/** the last hosts that were armed or disarmed with one code */
export const last = shallowRef<Together>()

export const stateOf = ({ dev_id }: Device) => knownArm(deviceTarget(dev_id))?.state ?? 'unknown'

/** Why hosts weren't as they were asked to be, with the state that they were in. */
const notes = shallowReactive(new Map<string, { text: string; on: boolean; state: ArmState }>())
/** Nothing once it is known to have changed since. */
export function noteOf(host: Device) {
  const note = notes.get(host.dev_id)
  if (!note || [note.state, 'unknown'].includes(stateOf(host))) return note?.text
  return note.state === 'unknown' && !isDone(deviceTarget(host.dev_id), note.on) ? `未${actOf(note.on)}` : undefined
}

/** It goes on whatever page is opened or left, and is told there: as the hosts are now, whatever became of them since. */
async function tellEnd(run: Together) {
  if (!run.hosts.length) return
  const { accId } = account()
  if (!isWatched()) await readStates(run.hosts, { quiet: true }).catch(() => {})
  if (account().accId !== accId) return
  const { on, hosts } = run
  const doing = ({ dev_id }: Device) => awaited(deviceTarget(dev_id))
  const missed = hosts.filter((host) => !isDone(deviceTarget(host.dev_id), on) || doing(host))
  if (!missed.length) navigator.vibrate?.(40)
  if (isWatched()) return
  if (!missed.length) return toast(`${hosts.length > 1 ? `${hosts.length}台设备已全部` : `${hosts[0].dev_name}已`}${actOf(on)}`)
  const now = (host: Device) => {
    const command = doing(host)
    const state = stateOf(host)
    return command ? `正在${actOf(command.on)}` : state === 'unknown' ? '状态未确认' : `目前${armWords[state]}`
  }
  if (!missed.some(noteOf)) {
    const names = new Map<string, string[]>()
    const tell = (text: string, { dev_name }: Device) => names.set(text, [...(names.get(text) ?? []), dev_name])
    for (const host of hosts) if (!missed.includes(host)) tell(`已${actOf(on)}`, host)
    for (const host of missed) tell(now(host), host)
    return toast([...names].map(([text, { length, 0: name }]) => `${length > 1 ? `${length}台设备` : name}${text}`).join('，'))
  }
  const reasons = missed.map((host) => `${host.dev_name}：${noteOf(host) ?? now(host)}`).join('\n')
  const unsure = missed.every((host) => stateOf(host) === 'unknown')
  const looks = await askUser({ title: unsure ? `${missed.length}台设备是否已${actOf(on)}，尚未确认` : `${missed.length}台设备未能${actOf(on)}`, text: reasons, ok: '查看', cancel: '知道了' })
  if (looks) openPage(path, { devChoose: JSON.stringify(hosts), toType: '1', id: missed[0].dev_id })
}

let left = 0
/** The one queue of the whole app. */
const queue = severalRun({
  command: ({ target, on, code }) => commandArm(target, on, code),
  read: ({ target }) => readArm(target, { polls: true }),
  taken: ({ target, on }) => followArm(target, on),
  tell: (text) => isWatched() && toast(text, { ms: 1000 }),
  ended({ host, target, on, asked }, text, reached) {
    if (text) notes.set(host.dev_id, { text, on, state: stateOf(host) })
    tellChange('arming')
    // Only hosts that are armed in the end go into the phone's record.
    if (reached === undefined || !isDone(target, true)) return
    const report = { accId: account().accId, armstatus: actOf(on), oprationTime: plainTime() }
    if (reached) reportArmed({ ...report, count: `循环的次数${asked + 1}` })
    else reportArmFailure({ ...report, idtype: '2', devid: host.dev_id, failMessage: '循环5次结束返回的状态比对失败', count: 6 })
  },
  over: (run) => void tellEnd(run),
  changed(entries) {
    left = entries.length
    keepUnfinished(entries.map(({ host: { dev_id, dev_name, dev_platid }, on, sent }) => ({ dev_id, dev_name, dev_platid, on, sent })))
  },
  every(ms, action) {
    const timer = setInterval(action, ms)
    return () => clearInterval(timer)
  },
})

export function armTogether(hosts: Device[], on: boolean, code: string) {
  // What an earlier run ended with is over.
  if (!left) notes.clear()
  for (const { dev_id } of hosts) notes.delete(dev_id)
  last.value = queue.start(hosts, on, code)
}

// Nothing is sent in the name of whoever logs in next.
onChange('logout', () => {
  queue.drop()
  notes.clear()
  left = 0
  last.value = undefined
})
