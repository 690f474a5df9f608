import { shallowReactive } from 'vue'
import { actOf, armOf, deviceTarget, stateAfter, type ArmRecord } from '@/domain/arming'
import type { Answer, Taken } from '@/components/arming/armingCalls'
import { armMoment, beginCommand, commandTo, endCommand, hearArm, learnArm, sendCommand, type Command } from '@/components/arming/armStates'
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

/** Hosts that were armed or disarmed with one code. */
export interface Together {
  on: boolean
  hosts: Device[]
}

/** A host on its way to another state, with others. */
export interface Entry extends Command {
  host: Device
  code: string
  /** its command has gone out */
  sent: boolean
  /** how many answers about its state have come */
  asked: number
  /** what became of its command, if that wasn't taken */
  reason?: string
  run: Together
}

interface Lines {
  command(entry: Entry): Promise<Answer<Taken>>
  read(entry: Entry): Promise<Answer<ArmRecord>>
  /** the server has taken the command */
  taken(entry: Entry): void
  tell(text: string): void
  /** the host needs nothing more; `note` says why it may not have done it, `reached` is undefined when its command was never taken */
  ended(entry: Entry, note?: string, reached?: boolean): void
  /** none of its hosts is under way any more */
  over(run: Together): void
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
 * the next tick back. First every host gets its command, then each is asked until it has done it.
 */
export function severalRun(lines: Lines) {
  let entries: Entry[] = []
  let stop: (() => void) | undefined
  let isOut = false
  /** between the last command and the first question one tick passes */
  let rested = false
  let ticked = 0

  function drop() {
    stop?.()
    stop = undefined
    entries = []
  }

  function remove(entry: Entry) {
    endCommand(entry)
    entries = entries.filter((other) => other !== entry)
    if (!entries.length) drop()
    lines.changed(entries)
    if (!entries.some(({ run }) => run === entry.run)) lines.over(entry.run)
  }

  function end(entry: Entry, note?: string, reached?: boolean) {
    lines.ended(entry, note, reached)
    remove(entry)
  }
  const endUnsent = (entry: Entry) => end(entry, `未${actOf(entry.on)}：指令未发出`)

  async function command(entry: Entry) {
    entry.sent = true
    lines.changed(entries)
    const answer = await sendCommand(entry, () => lines.command(entry))
    if (!answer || !entries.includes(entry)) return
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
    const { target, on } = entry
    entry.percent = 70
    const moment = armMoment()
    const answer = await hearArm(target, lines.read(entry))
    if (!answer || !entries.includes(entry)) return
    entry.asked++
    const state = typeof answer === 'string' ? 'unknown' : armOf(answer.arm)
    if (state === stateAfter(on)) return end(entry, undefined, true)
    if (entry.asked < mostReads && answer !== 'refused') return
    if (state === 'unknown') {
      learnArm(target, 'lost', moment)
      return end(entry, '未能确认，请刷新', false)
    }
    lines.tell(`${actOf(on)}失败`)
    end(entry, `${actOf(on)}失败${entry.reason ? `：${entry.reason}` : ''}`, false)
  }

  async function tick() {
    const slept = Date.now() - ticked > longestSleep
    ticked = Date.now()
    if (slept) entries.filter(({ sent }) => !sent).forEach(endUnsent)
    if (isOut) return
    // While a newer command is on its way to a host, the older one waits for what becomes of that.
    const next = entries.find((entry) => !entry.sent && commandTo(entry.target) === entry)
    const rests = !next && !rested
    rested = !next
    const entry = next ?? entries.find(({ sent }) => sent)
    if (rests || !entry) return
    isOut = true
    await (next ? command(entry) : look(entry)).finally(() => (isOut = false))
  }

  return {
    start(hosts: Device[], on: boolean, code: string) {
      const run = shallowReactive<Together>({ on, hosts })
      const added = hosts.map((host) => {
        const entry: Entry = shallowReactive({
          target: deviceTarget(host.dev_id), on, percent: 30, host, code, sent: false, asked: 0, run,
          leave() {
            run.hosts = run.hosts.filter((other) => other !== host)
            remove(entry)
          },
        })
        beginCommand(entry)
        return entry
      })
      entries = [...entries, ...added]
      lines.changed(entries)
      if (!stop) ticked = Date.now()
      stop ??= lines.every(pollEvery, tick)
      return run
    },

    /** Nothing more is sent, nor told. */
    drop,
  }
}
