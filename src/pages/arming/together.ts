import { shallowReactive, shallowRef } from 'vue'
import { onChange, tellChange } from '@/common/changes'
import { plainTime } from '@/common/format/dates'
import { account } from '@/common/server/session'
import { commandArm, followArm, readArm } from '@/components/arming/armingCalls'
import { beginCommand, endCommand, isDone, type Command } from '@/components/arming/armStates'
import { keepUnfinished } from '@/components/arming/unfinished'
import { actOf, deviceTarget } from '@/domain/arming'
import { reportArmed, reportArmFailure } from '@/platform/armReport'
import { askUser } from '@/platform/overlays/ask'
import { toast } from '@/platform/overlays/dialogs'
import { openPage, topPage } from '@/platform/pages/pages'
import { severalRun, type Row } from './severalRun'

const path = '/pages/index/multipleDefense'
const isWatched = () => topPage.value?.path === path

/** Hosts that were armed or disarmed with one code. */
interface Together {
  on: boolean
  rows: Row[]
}
/** the last of them */
export const last = shallowRef<Together>()

interface Underway extends Command {
  run: Together
  row: Row
  /** what older commands to the same host keep it waiting for */
  mayGo: Promise<void>
}
const underWay = new Map<Row, Underway>()

/** A host that is being armed or disarmed shows it on every page. */
export const rowUnderWay = (dev_id: string) => [...underWay.keys()].find((row) => row.dev_id === dev_id)

function forget(row: Row) {
  const command = underWay.get(row)
  if (!command) return
  endCommand(command)
  underWay.delete(row)
  if (![...underWay.values()].some(({ run }) => run === command.run)) void tellEnd(command.run)
}

/** It goes on whatever page is opened or left, and is told there. */
async function tellEnd({ on, rows }: Together) {
  if (!rows.length) return
  const failed = rows.filter(({ note }) => note)
  if (!failed.length) navigator.vibrate?.(40)
  if (isWatched()) return
  if (!failed.length) return toast(`${rows.length > 1 ? `${rows.length}台设备已全部` : `${rows[0].dev_name}已`}${actOf(on)}`)
  const reasons = failed.map(({ dev_name, note }) => `${dev_name}：${note}`).join('\n')
  const looks = await askUser({ title: `${failed.length}台设备未能${actOf(on)}`, text: reasons, ok: '查看', cancel: '知道了' })
  if (looks) openPage(path, { devChoose: JSON.stringify(rows), toType: '1', id: failed[0].dev_id })
}

/** The one queue of the whole app. */
const queue = severalRun({
  async command({ row, on, code }) {
    await underWay.get(row)?.mayGo
    return commandArm(deviceTarget(row.dev_id), on, code)
  },
  read: ({ row }) => readArm(deviceTarget(row.dev_id)),
  taken: ({ row, on }) => followArm(deviceTarget(row.dev_id), on),
  tell: (text) => isWatched() && toast(text, { ms: 1000 }),
  ended({ row, on, asked }, reached) {
    forget(row)
    tellChange('arming')
    // Only hosts that are armed in the end go into the phone's record.
    if (reached === undefined || !isDone(deviceTarget(row.dev_id), true)) return
    const report = { accId: account().accId, armstatus: actOf(on), oprationTime: plainTime() }
    if (reached) reportArmed({ ...report, count: `循环的次数${asked + 1}` })
    else reportArmFailure({ ...report, idtype: '2', devid: row.dev_id, failMessage: '循环5次结束返回的状态比对失败', count: 6 })
  },
  changed: (entries) => keepUnfinished(entries.map(({ row: { dev_id, dev_name, dev_platid }, on, sent }) => ({ dev_id, dev_name, dev_platid, on, sent }))),
  every(ms, action) {
    const timer = setInterval(action, ms)
    return () => clearInterval(timer)
  },
})

export function armTogether(rows: Row[], on: boolean, code: string) {
  // What an earlier run ended with is over.
  if (!underWay.size) for (const row of last.value?.rows ?? []) row.note = undefined
  const run = shallowReactive<Together>({ on, rows })
  for (const row of rows) {
    const command: Underway = {
      target: deviceTarget(row.dev_id), on, run, row, mayGo: Promise.resolve(),
      leave() {
        const isOut = queue.takeOut(row)
        run.rows = run.rows.filter((other) => other !== row)
        forget(row)
        return isOut
      },
    }
    // First, as the row may be in an older run, which it leaves now.
    const mayGo = beginCommand(command)
    underWay.set(row, Object.assign(command, { mayGo }))
  }
  last.value = run
  queue.start(rows, on, code)
}

// Nothing is sent in the name of whoever logs in next.
onChange('logout', () => {
  queue.drop()
  underWay.clear()
  last.value = undefined
})
