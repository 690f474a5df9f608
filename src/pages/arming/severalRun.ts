import { reactive } from 'vue'
import { actOf, armOf, stateAfter, type ArmRecord } from '@/domain/arming'
import { pollEvery, type Answer, type Taken } from './singleRun'

/** A device as the server lists it; what else it holds travels along. */
export interface Device {
  dev_id: string
  dev_name: string
  dev_platid: string
  dev_arm: number | string
  /** ticked for the next run */
  devChange?: boolean
}

export interface Row extends Device {
  /** of the ring, while the device is being armed or disarmed */
  percent?: number
  /** why its state is not what was asked for */
  note?: string
}

interface Lines {
  command(device: Row, on: boolean, code: string): Promise<Answer<Taken>>
  read(device: Row): Promise<Answer<ArmRecord>>
  /** the server has taken the command */
  taken(device: Row, on: boolean): void
  tell(text: string): void
  /** the host did or didn't do it; `asked` counts the answers that it took */
  ended?(device: Row, on: boolean, reached: boolean, asked: number): void
  every(ms: number, action: () => void): () => void
}

const mostReads = 5

/** First every device gets its command, one at a time; then each is asked until it has done it. */
export function severalRun(lines: Lines) {
  const run = reactive({ doing: undefined as 'arm' | 'disarm' | undefined, left: 0 })

  /** One step at a time, at the ticks of one clock; a step that is still out holds the next back. */
  function walk(step: () => Promise<unknown> | undefined) {
    return new Promise<void>((resolve) => {
      let busy = false
      const stop = lines.every(pollEvery, async () => {
        if (busy) return
        const started = step()
        if (!started) {
          stop()
          return resolve()
        }
        busy = true
        await started.finally(() => (busy = false))
      })
    })
  }

  async function command(device: Row, on: boolean, code: string) {
    const answer = await lines.command(device, on, code)
    // Lost on the way, it may have arrived all the same: the state will tell.
    if (answer === 'lost' || answer === 'refused') device.note = '没有收到回应'
    else if (answer.taken) lines.taken(device, on)
    else {
      device.note = answer.msg
      lines.tell(answer.msg)
    }
  }

  /** True once the device needs no further question. */
  async function look(device: Row, on: boolean, asked: number) {
    device.percent = 70
    const answer = await lines.read(device)
    const state = typeof answer === 'string' ? undefined : armOf(answer.arm)
    if (answer === 'refused') asked = mostReads
    const reached = state === stateAfter(on)
    if (!reached && asked < mostReads) return false
    device.percent = undefined
    device.dev_arm = typeof answer === 'string' ? '' : answer.arm
    if (reached) device.note = undefined
    else if (!state || state === 'unknown') device.note = '未能确认，请刷新'
    else {
      device.note = `${actOf(on)}失败${device.note ? `：${device.note}` : ''}`
      lines.tell(`${actOf(on)}失败`)
    }
    lines.ended?.(device, on, reached, asked)
    return true
  }

  return {
    run,
    async start(devices: Row[], on: boolean, code: string) {
      if (run.doing || !devices.length) return
      Object.assign(run, { doing: on ? 'arm' : 'disarm', left: devices.length })
      for (const device of devices) Object.assign(device, { percent: 30, note: undefined })

      const waiting = [...devices]
      await walk(() => {
        const device = waiting.shift()
        return device && command(device, on, code)
      })
      let place = 0
      let asked = 0
      await walk(() => {
        const device = devices[place]
        return device && look(device, on, ++asked).then((done) => {
          if (!done) return
          place++
          asked = 0
          run.left--
        })
      })
      run.doing = undefined
    },
  }
}
