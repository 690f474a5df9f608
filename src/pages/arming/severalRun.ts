import { actOf, armOf, deviceTarget, stateAfter, type ArmRecord, type ArmState } from '@/domain/arming'
import type { Answer, Taken } from '@/components/arming/armingCalls'
import { armMoment, knownArm, learnArm } from '@/components/arming/armStates'
import { pollEvery } from '@/components/arming/singleRun'

/** A device as the server lists it; what else it holds travels along. */
export interface Device {
  dev_id: string
  dev_name: string
  dev_platid: string
  /** as it was when the device was chosen; how it is now, `knownArm` tells */
  dev_arm?: number | string
  /** ticked for the next run */
  devChange?: boolean
}

export interface Row extends Device {
  /** of the ring, while the device is being armed or disarmed */
  percent?: number
  /** why its state is not what was asked for */
  note?: string
  /** the state that the note speaks of */
  noted?: ArmState
}

/** A device on its way to another state. */
export interface Entry {
  row: Row
  on: boolean
  code: string
  /** its command has gone out */
  sent: boolean
  /** how many answers about its state have come */
  asked: number
  /** what became of its command, if that wasn't taken */
  reason?: string
  run: symbol
}

interface Lines {
  command(entry: Entry): Promise<Answer<Taken>>
  read(entry: Entry): Promise<Answer<ArmRecord>>
  /** the server has taken the command */
  taken(entry: Entry): void
  tell(text: string): void
  /** the device needs nothing more; `reached` is undefined when its command was never taken */
  ended(entry: Entry, reached?: boolean): void
  /** somebody joined, was sent a command, or ended */
  changed(entries: Entry[]): void
  every(ms: number, action: () => void): () => void
}

const mostReads = 5

/** A phone that slept longer wakes to another day: what was to be armed last night must not be armed now. */
const longestSleep = 120_000

/** The server has no number of its own for a wrong control code. Most likely it is mistyped, and wrong for the other hosts too. */
const isWrongCode = (text: string) => /(回控|控制|验证|密)码/.test(text)

/**
 * One queue and one clock for all hosts that are armed or disarmed together: at each tick one call, which may hold
 * the next tick back. First every device gets its command, then each is asked until it has done it.
 */
export function severalRun(lines: Lines) {
  let entries: Entry[] = []
  let stop: (() => void) | undefined
  let out: { entry: Entry; call: Promise<unknown> } | undefined
  /** between the last command and the first question one tick passes */
  let rested = false
  let ticked = 0

  function remove(gone: Entry[]) {
    for (const { row } of gone) row.percent = undefined
    entries = entries.filter((entry) => !gone.includes(entry))
    if (!entries.length) {
      stop?.()
      stop = undefined
    }
    lines.changed(entries)
  }

  function end(entry: Entry, note?: string, reached?: boolean) {
    remove([entry])
    Object.assign(entry.row, { note, noted: knownArm(deviceTarget(entry.row.dev_id))?.state })
    lines.ended(entry, reached)
  }

  const endUnsent = (entry: Entry) => end(entry, `未${actOf(entry.on)}：指令未发出`)

  async function command(entry: Entry) {
    entry.sent = true
    lines.changed(entries)
    const answer = await lines.command(entry)
    if (!entries.includes(entry)) return
    // Lost on the way, it may have arrived all the same: the state will tell.
    if (typeof answer === 'string') entry.reason = '没有收到回应'
    else if (answer.taken) lines.taken(entry)
    else {
      lines.tell(answer.msg)
      const others = isWrongCode(answer.msg) ? entries.filter(({ run, sent }) => run === entry.run && !sent) : []
      end(entry, `未${actOf(entry.on)}：${answer.msg}`)
      others.forEach(endUnsent)
    }
  }

  async function look(entry: Entry) {
    const { row, on } = entry
    const target = deviceTarget(row.dev_id)
    row.percent = 70
    const moment = armMoment()
    const answer = await lines.read(entry)
    if (typeof answer !== 'string') learnArm(target, answer.arm, moment, answer.deviceOperationLog?.operationDate)
    if (!entries.includes(entry)) return
    entry.asked++
    const state = typeof answer === 'string' ? 'unknown' : armOf(answer.arm)
    if (state === stateAfter(on)) return end(entry, undefined, true)
    if (entry.asked < mostReads && answer !== 'refused') return
    if (state === 'unknown') {
      learnArm(target, undefined, moment)
      return end(entry, '未能确认，请刷新', false)
    }
    lines.tell(`${actOf(on)}失败`)
    end(entry, `${actOf(on)}失败${entry.reason ? `：${entry.reason}` : ''}`, false)
  }

  async function tick() {
    const slept = Date.now() - ticked > longestSleep
    ticked = Date.now()
    if (slept) entries.filter(({ sent }) => !sent).forEach(endUnsent)
    if (out) return
    const next = entries.find(({ sent }) => !sent)
    const rests = !next && !rested
    rested = !next
    if (rests) return
    const entry = next ?? entries[0]
    if (!entry) return
    out = { entry, call: next ? command(entry) : look(entry) }
    await out.call.finally(() => (out = undefined))
  }

  return {
    start(rows: Row[], on: boolean, code: string) {
      const run = Symbol()
      for (const row of rows) Object.assign(row, { percent: 30, note: undefined })
      entries = [...entries, ...rows.map((row) => ({ row, on, code, sent: false, asked: 0, run }))]
      lines.changed(entries)
      if (!stop) ticked = Date.now()
      stop ??= lines.every(pollEvery, tick)
    },

    /** Ends at the latest when the call that is out for this device is back. */
    takeOut(row: Row) {
      remove(entries.filter((entry) => entry.row === row))
      return out?.entry.row === row ? out.call : undefined
    },

    /** Nothing more is sent, nor told. */
    drop() {
      stop?.()
      stop = undefined
      entries = []
    },
  }
}
