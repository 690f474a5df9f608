import { computed, reactive } from 'vue'
import { actOf, armOf, stateAfter, type ArmRecord, type ArmState, type ArmTarget } from '@/domain/arming'
import type { Answer, Taken } from './armingCalls'
import { armMoment, knownArm, learnArm } from './armStates'

/** What a run needs of the world around it. */
interface Line {
  command(on: boolean, code: string): Promise<Answer<Taken>>
  read(quiet: boolean): Promise<Answer<ArmRecord>>
  /** a poll goes out */
  polled(on: boolean): void
  /** the host did not do it in time */
  ranOut(on: boolean): void
  began(on: boolean): void
  /** however it went; `run` tells it. Not when a newer command took its place. */
  ended(on: boolean): void
  every(ms: number, action: () => void): () => void
}

export const pollEvery = 3000

/**
 * One target, from the command to the state that proves it. The state on show is always one that the server
 * told; while none is known it is undefined, and after a loss half way it is unknown rather than the old one.
 */
export function singleRun(target: ArmTarget, line: Line) {
  const run = reactive({
    state: computed(() => knownArm(target)?.state),
    record: undefined as ArmRecord | undefined,
    /** the last question brought no answer, so the state is anyone's guess */
    lost: false,
    /** the server has nothing to tell of this target */
    none: false,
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
  /** the moment of the newest answer or command */
  let newest = 0
  /** of the last question */
  let asked = 0
  /** the state that `failed` and `note` speak of */
  let noted: ArmState | undefined
  let stop: (() => void) | undefined
  let commands = 0

  function halt() {
    stop?.()
    stop = undefined
    count = 1
  }

  function end(note = '', failed?: typeof run.failed, refused = false) {
    const wasDoing = run.doing
    halt()
    noted = run.state
    Object.assign(run, { failed, percent: 100, note, refused, doing: undefined })
    if (wasDoing) line.ended(on)
  }

  /** No one knows its state any more, unless the last answer still comes. */
  function lose() {
    learnArm(target, undefined, asked)
    run.lost = true
  }
  function loseRun() {
    lose()
    end(`没有收到结果，请刷新确认是否已${actOf(on)}`)
  }

  /** Nothing for an answer that was overtaken by a later one. */
  async function ask(quiet = false) {
    const moment = asked = armMoment()
    const answer = await line.read(quiet)
    if (moment < newest) return undefined
    if (answer !== 'lost') newest = moment
    if (typeof answer !== 'string') {
      learnArm(target, answer.arm, moment, answer.deviceOperationLog?.operationDate)
      run.record = answer
      run.lost = false
    }
    run.none = answer === 'refused' && !run.record
    return answer
  }

  async function poll() {
    seen = undefined
    line.polled(on)
    const answer = await ask()
    if (!answer || answer === 'lost') return
    if (answer === 'refused') return stop && loseRun()
    seen = armOf(answer.arm)
    // Late, it still is the truth.
    if (seen === stateAfter(on)) end()
  }

  function tick() {
    if (count > 4) {
      if (!seen) return loseRun()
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
      if (!answer || run.doing) return
      if (typeof answer === 'string') lose()
      noted = run.state
      Object.assign(run, { failed: undefined, refused: false, note: typeof answer === 'string' ? '没有读到状态，请刷新' : '' })
    },

    /** Another phone may have changed it: a quiet look, whose failure says nothing new. */
    async look() {
      const answer = await ask(true)
      if (!answer || typeof answer === 'string' || run.doing) return
      if (run.state !== noted) Object.assign(run, { failed: undefined, refused: false, note: '' })
    },

    /** `wanted` is what the user saw on the button, whatever the state has become since. */
    async command(wanted: boolean, code: string) {
      if (run.doing) return
      on = wanted
      // What was asked before can't prove what is done now.
      newest = armMoment()
      const mine = ++commands
      Object.assign(run, { doing: on ? 'arm' : 'disarm', failed: undefined, refused: false, percent: 5, note: '' })
      line.began(on)
      const answer = await line.command(on, code)
      if (!run.doing || mine !== commands) return
      // Lost on the way, it may have arrived all the same: the state will tell.
      if (answer === 'lost') follow(`没有收到回应，正在确认是否已${actOf(on)}`)
      else if (answer === 'refused') end()
      else if (answer.taken) follow()
      else end(`未${actOf(on)}：${answer.msg}`, undefined, true)
    },

    /** Goes on watching a command that was sent before the app ended. */
    resume(wanted: boolean) {
      on = wanted
      run.doing = on ? 'arm' : 'disarm'
      line.began(on)
      follow()
    },

    /** A newer command has taken its place. */
    leave() {
      halt()
      Object.assign(run, { percent: 100, note: '', doing: undefined })
    },
  }
}
