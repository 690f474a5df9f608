import { computed, reactive, shallowRef } from 'vue'
import { actOf, type ArmRecord, type ArmState, type ArmTarget } from '@/domain/arming'
import type { Answer, Taken } from './armingCalls'
import { armMoment, doubtArm, hearArm, isDone, knownArm, learnArm } from './armStates'

/** What a run needs of the world around it. */
interface Line {
  /** nothing when another command took its place before it could go */
  command(on: boolean, code: string): Promise<Answer<Taken> | undefined>
  read(): Promise<Answer<ArmRecord>>
  /** a poll goes out */
  polled(on: boolean): void
  /** the host did not do it in time */
  ranOut(on: boolean): void
  began(on: boolean): void
  /** however it went; `run` tells it. Not when a newer command took its place. */
  ended(on: boolean): void
  every(ms: number, action: () => void): () => void
}

type Act = 'arm' | 'disarm'
/** What the user should know beside the state. */
interface Outcome {
  note?: string
  /** what could not be done */
  failed?: Act
  /** the server did not take the last command */
  refused?: boolean
  /** the state that it speaks of */
  state?: ArmState
}

export const pollEvery = 3000

/** One target, from the command to the state that proves it. The state on show is always what `armStates` knows. */
export function singleRun(target: ArmTarget, line: Line) {
  const state = computed(() => knownArm(target)?.state)
  const outcome = shallowRef<Outcome>({})
  const told = computed((): Outcome => (run.doing || outcome.value.state === state.value ? outcome.value : {}))
  const run = reactive({
    state,
    record: computed(() => knownArm(target)?.record),
    /** the last question brought no answer, so the state is anyone's guess */
    lost: computed(() => !!knownArm(target)?.lost),
    note: computed((): string => told.value.note ?? ''),
    failed: computed((): Act | undefined => told.value.failed),
    refused: computed((): boolean => !!told.value.refused),
    /** the server has nothing to tell of this target */
    none: false,
    /** what is being done, while it is */
    doing: undefined as Act | undefined,
    percent: 100,
  })
  let on = false
  let count = 0
  /** of the last poll */
  let asked = 0
  let stop: (() => void) | undefined
  let commands = 0

  function leave() {
    stop?.()
    stop = undefined
    count = 1
    outcome.value = {}
    Object.assign(run, { percent: 100, doing: undefined })
  }
  function end(how: Outcome = {}) {
    leave()
    outcome.value = { ...how, state: state.value }
    line.ended(on)
  }
  /** No one knows its state any more, unless the last answer still comes. */
  function loseRun() {
    learnArm(target, 'lost', asked)
    end({ note: `没有收到结果，请刷新确认是否已${actOf(on)}` })
  }

  async function poll() {
    asked = armMoment()
    line.polled(on)
    const answer = await hearArm(target, line.read())
    if (!answer || answer === 'lost' || !run.doing) return
    if (answer === 'refused') return loseRun()
    if (isDone(target, on)) end()
  }

  function tick() {
    if (count > 4) {
      const known = knownArm(target)
      if (!known || known.lost || known.moment < asked) return loseRun()
      if (isDone(target, on)) return end()
      end({ note: `${actOf(on)}失败,请重试`, failed: on ? 'arm' : 'disarm' })
      return line.ranOut(on)
    }
    run.percent = 20 * Math.max(1, count)
    count++
    void poll()
  }

  function begin(wanted: boolean) {
    on = wanted
    outcome.value = {}
    // What was asked before can't prove what is done now.
    doubtArm(target)
    Object.assign(run, { doing: on ? 'arm' : 'disarm', percent: 5 })
    line.began(on)
  }
  function follow(note?: string) {
    run.percent = 20
    outcome.value = { note }
    stop = line.every(pollEvery, tick)
  }

  return {
    run,
    leave,

    /** What the server says now, asked for by the user or by the page. */
    async refresh() {
      const moment = armMoment()
      const answer = await hearArm(target, line.read())
      if (!answer) return
      run.none = answer === 'refused' && !run.record
      if (run.doing) return
      if (typeof answer === 'string') learnArm(target, 'lost', moment)
      outcome.value = typeof answer === 'string' ? { note: '没有读到状态，请刷新', state: state.value } : {}
    },

    /** `wanted` is what the user saw on the button, whatever the state has become since. */
    async command(wanted: boolean, code: string) {
      if (run.doing) return
      begin(wanted)
      const mine = ++commands
      const answer = await line.command(on, code)
      if (!answer || !run.doing || mine !== commands) return
      // Lost on the way, it may have arrived all the same: the state will tell.
      if (answer === 'lost') follow(`没有收到回应，正在确认是否已${actOf(on)}`)
      else if (answer === 'refused') end()
      else if (answer.taken) follow()
      else end({ note: `未${actOf(on)}：${answer.msg}`, refused: true })
    },

    /** Goes on watching a command that was sent before the app ended. */
    resume(wanted: boolean) {
      begin(wanted)
      follow()
    },
  }
}
