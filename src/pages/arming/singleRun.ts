import { reactive } from 'vue'
import { actOf, armOf, stateAfter, type ArmRecord, type ArmState } from '@/domain/arming'

/** "lost" when no answer came, "refused" when the server would not say. */
export type Answer<Value> = Value | 'lost' | 'refused'

export interface Taken {
  taken: boolean
  msg: string
}

/** What a run needs of the world around it. */
interface Line {
  command(on: boolean, code: string): Promise<Answer<Taken>>
  read(): Promise<Answer<ArmRecord>>
  /** a poll goes out */
  polled(on: boolean): void
  /** the host did not do it in time */
  ranOut(on: boolean): void
  every(ms: number, action: () => void): () => void
}

export const pollEvery = 3000

/**
 * One target, from the command to the state that proves it. The state on show is always one that the server
 * told; while none is known it is undefined, and after a loss half way it is unknown rather than the old one.
 */
export function singleRun(line: Line) {
  const run = reactive({
    state: undefined as ArmState | undefined,
    record: undefined as ArmRecord | undefined,
    /** the last question brought no answer, so the state is anyone's guess */
    lost: false,
    /** what is being done, while it is */
    doing: undefined as 'arm' | 'disarm' | undefined,
    /** what could not be done */
    failed: undefined as 'arm' | 'disarm' | undefined,
    percent: 100,
    /** what the user should know beside the state */
    note: '',
    /** the server did not take the last command */
    refused: false,
  })
  let on = false
  let count = 0
  /** What the last poll found; nothing when it brought no answer. */
  let seen: ArmState | undefined
  let asked = 0
  let newest = 0
  let stop: (() => void) | undefined

  function end(note = '', failed?: typeof run.failed) {
    stop?.()
    stop = undefined
    count = 1
    Object.assign(run, { failed, percent: 100, note, refused: false, doing: undefined })
  }

  function lose() {
    Object.assign(run, { state: 'unknown', lost: true })
    end(`没有收到结果，请刷新确认是否已${actOf(on)}`)
  }

  function show(record: ArmRecord) {
    run.record = record
    run.state = armOf(record.arm)
    run.lost = false
  }

  /** Nothing for an answer that was overtaken by a later one. */
  async function ask() {
    const mine = ++asked
    const answer = await line.read()
    if (mine < newest) return undefined
    if (answer !== 'lost') newest = mine
    return answer
  }

  async function poll() {
    seen = undefined
    line.polled(on)
    const answer = await ask()
    if (!answer || answer === 'lost') return
    if (answer === 'refused') return stop && lose()
    seen = armOf(answer.arm)
    // Late, it still is the truth, unless the next command is on its way.
    if (seen !== stateAfter(on) || (run.doing && !stop)) return
    show(answer)
    end()
  }

  function tick() {
    if (count > 4) {
      if (!seen) return lose()
      run.state = seen
      end(`${actOf(on)}失败,请重试`, on ? 'arm' : 'disarm')
      return line.ranOut(on)
    }
    run.percent = 20 * Math.max(1, count)
    count++
    void poll()
  }

  function follow(note = '') {
    run.percent = 20
    run.note = note
    stop = line.every(pollEvery, tick)
  }

  return {
    run,

    /** What the server says now, asked for by the user or by the page. */
    async refresh() {
      const answer = await ask()
      if (!answer) return
      if (answer !== 'lost' && answer !== 'refused') show(answer)
      else if (!run.doing) Object.assign(run, { state: 'unknown', lost: true })
      if (!run.doing) Object.assign(run, { failed: undefined, refused: false, note: typeof answer === 'string' ? '没有读到状态，请刷新' : '' })
    },

    /** Another phone may have changed it: a quiet look, whose failure says nothing new. */
    async look() {
      const answer = await ask()
      if (!answer || typeof answer === 'string' || run.doing) return
      if (armOf(answer.arm) !== run.state) Object.assign(run, { failed: undefined, refused: false, note: '' })
      show(answer)
    },

    /** `wanted` is what the user saw on the button, whatever the state has become since. */
    async command(wanted: boolean, code: string) {
      if (run.doing) return
      on = wanted
      // What was asked before can't prove what is done now.
      newest = ++asked
      Object.assign(run, { doing: on ? 'arm' : 'disarm', failed: undefined, refused: false, percent: 5, note: '' })
      const answer = await line.command(on, code)
      // Lost on the way, it may have arrived all the same: the state will tell.
      if (answer === 'lost') follow(`没有收到回应，正在确认是否已${actOf(on)}`)
      else if (answer === 'refused') end()
      else if (answer.taken) follow()
      else {
        end(`未${actOf(on)}：${answer.msg}`)
        run.refused = true
      }
    },

    /** Goes on watching a command that an earlier visit sent. */
    resume(wanted: boolean) {
      on = wanted
      run.doing = on ? 'arm' : 'disarm'
      follow()
    },
  }
}
