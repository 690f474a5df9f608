import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { severalRun, type Row } from './severalRun'
import { singleRun, type Answer, type Taken } from './singleRun'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const every = (ms: number, action: () => void) => {
  const timer = setInterval(action, ms)
  return () => clearInterval(timer)
}
const lost = async () => 'lost' as const
const taken = async () => ({ taken: true, msg: '' })

/** What the reads find in turn; the last goes on. */
type Found = number | 'lost' | 'refused'
const reader = (finds: Found[]) => vi.fn(async () => {
  const found = finds.length > 1 ? finds.shift()! : finds[0]!
  return typeof found === 'string' ? found : { arm: found }
})

function single(answers: Found[], command: () => Promise<Answer<Taken>> = taken) {
  const line = { command: vi.fn(command), read: reader(answers), polled: vi.fn(), ranOut: vi.fn(), every }
  return { ...singleRun(line), line }
}

test.each<[string, Found[], () => Promise<Answer<Taken>>, number, object]>([
  ['done at the first look', [0, 1], taken, 3, { state: 'armed', doing: undefined, failed: undefined }],
  ['still at it after 15 seconds', [0], taken, 17, { doing: 'arm', percent: 80 }],
  ['run out after five looks', [0], taken, 18, { state: 'disarmed', failed: 'arm', note: '布防失败,请重试' }],
  ['done at the last look', [0, 0, 0, 0, 0, 1], taken, 15, { state: 'armed', doing: undefined }],
  ['refused', [0], async () => ({ taken: false, msg: '回控码错误' }), 0, { state: 'disarmed', doing: undefined, note: '未布防：回控码错误' }],
  ['the answer lost, the command taken', [0, 0, 1], lost, 6, { state: 'armed', doing: undefined, note: '' }],
  ['the network gone half way', [0, 'lost'], taken, 18, { state: 'unknown', doing: undefined, failed: undefined }],
  ['one look lost', [0, 'lost', 1], taken, 6, { state: 'armed' }],
  ['a look refused', [0, 'refused', 1], taken, 30, { state: 'unknown', doing: undefined }],
])('arming one host: %s', async (_, answers, command, seconds, outcome) => {
  const { run, refresh, command: send, line } = single(answers, command)
  await refresh()
  await send(true, '123456')
  await vi.advanceTimersByTimeAsync(seconds * 1000)
  expect(run).toMatchObject(outcome)
  if (!run.doing) {
    const looks = line.read.mock.calls.length
    await vi.advanceTimersByTimeAsync(30_000)
    expect(line.read).toHaveBeenCalledTimes(looks)
  }
})

test('a later command on the same visit looks one time fewer, and a state that comes late still counts', async () => {
  const { run, refresh, command, line } = single([1])
  await refresh()
  await command(false, '1')
  await vi.advanceTimersByTimeAsync(18_000)
  expect(line.polled).toHaveBeenCalledTimes(5)
  expect(line.ranOut).toHaveBeenCalledWith(false)

  let answer: (record: { arm: number }) => void = () => {}
  await command(false, '1')
  await vi.advanceTimersByTimeAsync(9000)
  line.read.mockImplementation(() => new Promise((resolve) => (answer = resolve)))
  await vi.advanceTimersByTimeAsync(3000)
  const late = answer
  await vi.advanceTimersByTimeAsync(3000)
  expect(line.polled).toHaveBeenCalledTimes(9)
  expect(run).toMatchObject({ state: 'unknown', doing: undefined })
  late({ arm: 0 })
  await vi.advanceTimersByTimeAsync(0)
  expect(run).toMatchObject({ state: 'disarmed', failed: undefined, note: '' })
})

test('what was asked before a command does not prove it', async () => {
  const { run, refresh, command, line } = single([0])
  await refresh()
  const late: ((record: { arm: number }) => void)[] = []
  line.read.mockImplementation(() => new Promise((resolve) => late.push(resolve)))
  await command(true, '1')
  await vi.advanceTimersByTimeAsync(18_000)
  expect(run.doing).toBeUndefined()
  await command(false, '1')
  late.at(-1)!({ arm: 0 })
  await vi.advanceTimersByTimeAsync(0)
  expect(run.doing).toBe('disarm')
})

test('an older answer never undoes a newer one', async () => {
  const answers: ((record: { arm: number }) => void)[] = []
  const { run, refresh, line } = single([0])
  line.read.mockImplementation(() => new Promise((resolve) => answers.push(resolve)))
  const both = [refresh(), refresh()]
  answers[1]!({ arm: 1 })
  answers[0]!({ arm: 0 })
  await Promise.all(both)
  expect(run.state).toBe('armed')
})

test('several hosts: one command after the other, then each until it has done it', async () => {
  const row = (dev_id: string, dev_arm: number): Row => ({ dev_id, dev_arm, dev_name: '', dev_platid: '' })
  const rows = [row('quick', 0), row('wrong code', 0), row('silent', 2), row('cut off', 0), row('slow', 0)]
  const answers: Record<string, Found[]> = { quick: [1], 'wrong code': [0], silent: ['lost'], 'cut off': ['refused'], slow: [0, 0, 0, 0, 1] }
  const reads = Object.fromEntries(Object.entries(answers).map(([id, list]) => [id, reader(list)]))
  const log: [number, string][] = []
  const start = Date.now()
  const note = (text: string) => log.push([(Date.now() - start) / 1000, text])
  const several = severalRun({
    command: async ({ dev_id }) => {
      note(`command ${dev_id}`)
      return dev_id === 'wrong code' ? { taken: false, msg: '回控码错误' } : dev_id === 'silent' ? lost() : taken()
    },
    read: ({ dev_id }) => {
      note(dev_id)
      return reads[dev_id]!()
    },
    taken: () => {},
    tell: () => {},
    every,
  })
  void several.start(rows, true, '123456')
  await vi.advanceTimersByTimeAsync(120_000)
  expect(log.slice(0, 7)).toEqual([
    [3, 'command quick'], [6, 'command wrong code'], [9, 'command silent'], [12, 'command cut off'], [15, 'command slow'],
    [21, 'quick'], [24, 'wrong code'],
  ])
  expect(Object.values(reads).map((read) => read.mock.calls.length)).toEqual([1, 5, 5, 1, 5])
  expect(rows.map(({ dev_arm, note, percent }) => [dev_arm, note, percent])).toEqual([
    [1, undefined, undefined], [0, '布防失败：回控码错误', undefined], ['', '未能确认，请刷新', undefined], ['', '未能确认，请刷新', undefined], [1, undefined, undefined],
  ])
  expect(several.run.doing).toBeUndefined()
})
