/*
 * Checks how commands to arm or disarm are sent, proved by later reads, and remembered, on a fake
 * clock that moves only when a test advances it. `single` builds a run for one host and `several`
 * a queue for many, both fed with scripted answers in place of a server. The later tests call the
 * shared store of states and commands directly, with moments passed as plain numbers. That store
 * lives in a module, so it is emptied before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Answer, Taken } from '@/components/arming/armingCalls'
import { armMoment, beginCommand, commandTo, doubtArm, endCommand, forgetArms, forgetOld, hearArm, knownArm, learnArm, learnDevice, sendCommand } from '@/components/arming/armStates'
import { singleRun } from '@/components/arming/singleRun'
import { memoryStorage } from '@/common/kept/memoryStorage'
import { updateAccount } from '@/common/server/session'
import { accountTarget, deviceTarget, hostTarget, type ArmTarget } from '@/domain/arming'
import { severalRun, type Entry } from './severalRun'

// One storage is put in place after the imports have been evaluated, and it serves all tests of
// the file.
vi.stubGlobal('localStorage', memoryStorage())
// The fake clock replaces `Date` as well as the timers, which lets a test move the hour without
// letting any tick run.
beforeEach(() => {
  vi.useFakeTimers()
  forgetArms()
})
afterEach(() => void vi.useRealTimers())

/**
 * Keeps the contract of the `every` that the app hands to its queue: what it returns stops the
 * ticks. `setInterval` is looked up at the call, so it is the fake one.
 */
const every = (ms: number, action: () => void) => {
  const timer = setInterval(action, ms)
  return () => clearInterval(timer)
}
const lost = async () => 'lost' as const
const taken = async () => ({ taken: true, msg: '' })

/** What the reads find in turn; the last goes on. */
type Found = number | 'lost' | 'refused'
/**
 * Uses up the array it is given: [0, 1] answers 0 once and then 1 for good. The words go out as
 * they are, the numbers as a record.
 */
const reader = (finds: Found[]) => vi.fn(async () => {
  const found = finds.length > 1 ? finds.shift()! : finds[0]
  return typeof found === 'string' ? found : { arm: found }
})

/**
 * Spreading the run keeps `run` the same reactive object, so a test can take it out once and still
 * see later changes.
 */
function single(answers: Found[], command: () => Promise<Answer<Taken>> = taken) {
  const line = { command: vi.fn(command), read: reader(answers), polled: vi.fn(), ranOut: vi.fn(), began: vi.fn(), ended: vi.fn(), every }
  return { ...singleRun(deviceTarget('1'), line), line }
}

// The first find answers the refresh before the command, the others the looks at 3, 6, 9, 12 and
// 15 seconds; the tick at 18 gives up. So "done at the last look" needs six finds, the sixth read
// at 15 seconds. In the last row the 1 is never read, because the refusal at 3 seconds already
// ended the run.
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
  // A run that is over must have let go of its clock: 30 more seconds would be ten ticks, and none
  // of them may read again. The row that is still at it skips this.
  if (!run.doing) {
    expect(line.ended).toHaveBeenCalledTimes(1)
    const looks = line.read.mock.calls.length
    await vi.advanceTimersByTimeAsync(30_000)
    expect(line.read).toHaveBeenCalledTimes(looks)
  }
})

test('a later command on the same visit looks one time fewer, and a state that comes late still counts', async () => {
  // The host stays armed at each look, so the command to disarm it can't succeed and uses up its
  // looks.
  const { run, refresh, command, line } = single([1])
  await refresh()
  await command(false, '1')
  await vi.advanceTimersByTimeAsync(18_000)
  expect(line.polled).toHaveBeenCalledTimes(5)
  expect(line.ranOut).toHaveBeenCalledWith(false)

  let answer: (record: { arm: number }) => void = () => {}
  await command(false, '1')
  await vi.advanceTimersByTimeAsync(9000)
  // Looks at 3, 6 and 9 seconds have been answered by now. The one at 12 hangs until the test
  // resolves it.
  line.read.mockImplementation(() => new Promise((resolve) => (answer = resolve)))
  await vi.advanceTimersByTimeAsync(3000)
  // Kept apart, since another read would overwrite `answer`.
  const late = answer
  await vi.advanceTimersByTimeAsync(3000)
  // Five looks of the first command and four of the second, which gives up at 15 seconds instead
  // of 18. Its last look is still open, so the state is unknown rather than the old one.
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
  // From here on no look is answered by itself; the run to arm ends at 18 seconds with its
  // questions still open.
  line.read.mockImplementation(() => new Promise((resolve) => late.push(resolve)))
  await command(true, '1')
  await vi.advanceTimersByTimeAsync(18_000)
  expect(run.doing).toBeUndefined()
  await command(false, '1')
  // The host is disarmed, just what the second command wants, but the question went out before
  // that command, so the run must go on.
  late.at(-1)!({ arm: 0 })
  await vi.advanceTimersByTimeAsync(0)
  expect(run.doing).toBe('disarm')
})

test('an older answer never undoes a newer one', async () => {
  const answers: ((record: { arm: number }) => void)[] = []
  const { run, refresh, line } = single([0])
  line.read.mockImplementation(() => new Promise((resolve) => answers.push(resolve)))
  const both = [refresh(), refresh()]
  // Works only because `refresh` calls `read` before it first waits: both resolvers exist already.
  // The second question is answered first, and the 0 that follows belongs to the older one.
  answers[1]({ arm: 1 })
  answers[0]({ arm: 0 })
  await Promise.all(both)
  expect(run.state).toBe('armed')
})

/** Hosts that are armed together, each with what it finds at its looks. */
function several(answers: Record<string, Found[]>, refusals: Record<string, string> = {}) {
  // The order of the keys is the order in which the hosts get their commands.
  const hosts = Object.keys(answers).map((dev_id) => ({ dev_id, dev_name: '', dev_platid: '' }))
  // All begin as disarmed at moment 0, so a host whose command was never sent still has a state to
  // show.
  for (const { dev_id } of hosts) learnArm(deviceTarget(dev_id), 0, 0)
  const reads = Object.fromEntries(Object.entries(answers).map(([id, list]) => [id, reader(list)]))
  const log: [number, string][] = []
  const notes: Record<string, string | undefined> = {}
  const start = Date.now()
  const note = (text: string) => log.push([(Date.now() - start) / 1000, text])
  // Refusals are looked up by action and host, such as "arm b". A host named "silent" gets no
  // answer to its command, whatever its reads find.
  const queue = severalRun({
    command: async ({ host: { dev_id }, on }: Entry) => {
      note(`${on ? 'arm' : 'disarm'} ${dev_id}`)
      const refusal = refusals[`${on ? 'arm' : 'disarm'} ${dev_id}`]
      return refusal ? { taken: false, msg: refusal } : dev_id === 'silent' ? lost() : taken()
    },
    read: ({ host: { dev_id } }) => {
      note(dev_id)
      return reads[dev_id]()
    },
    ended: ({ host: { dev_id } }, text) => void (notes[dev_id] = text),
    taken: () => {}, tell: () => {}, over: () => {}, changed: () => {},
    every,
  })
  // Leaves out a missing state or note, so a host that did as told shows its state alone.
  return { queue, hosts, reads, log, outcome: () => hosts.map(({ dev_id }) => [knownArm(deviceTarget(dev_id))?.state, notes[dev_id]].filter(Boolean)) }
}

test('several hosts: one command after the other, then each until it has done it', async () => {
  const { queue, hosts, reads, log, outcome } = several({ quick: [1], offline: [0], silent: ['lost'], 'cut off': ['refused'], slow: [0, 0, 0, 0, 1] }, { 'arm offline': '设备离线' })
  queue.start(hosts, true, '123456')
  await vi.advanceTimersByTimeAsync(120_000)
  // One command goes out per tick from 3 to 15 seconds, the tick at 18 rests, and the looks begin
  // at 21. The refused host has left the queue by then, so "silent" follows "quick".
  expect(log.slice(0, 7)).toEqual([
    [3, 'arm quick'], [6, 'arm offline'], [9, 'arm silent'], [12, 'arm cut off'], [15, 'arm slow'],
    [21, 'quick'], [24, 'silent'],
  ])
  // The reads of "silent" run from 24 to 36 seconds, five in all. "cut off" is given up at its
  // first refusal, and "slow" is armed at its fifth look.
  expect(Object.values(reads).map((read) => read.mock.calls.length)).toEqual([1, 0, 5, 1, 5])
  expect(outcome()).toEqual([
    ['armed'], ['disarmed', '未布防：设备离线'], ['unknown', '未能确认，请刷新'], ['unknown', '未能确认，请刷新'], ['armed'],
  ])
})

test('a wrong code ends the run at once, and one host is disarmed while the others are still being armed', async () => {
  // The text of the refusal speaks of the code, which ends the hosts of the same run that haven't
  // been sent theirs.
  const wrong = several({ a: [0], b: [0], c: [0] }, { 'arm a': '回控码错误' })
  wrong.queue.start(wrong.hosts, true, '1')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(wrong.log).toEqual([[3, 'arm a']])
  expect(wrong.outcome().map(([, note]) => note)).toEqual(['未布防：回控码错误', '未布防：指令未发出', '未布防：指令未发出'])

  const { queue, hosts, log, outcome } = several({ a: [1], b: [0], c: [1] })
  queue.start(hosts, true, '1')
  await vi.advanceTimersByTimeAsync(7000)
  // Commands to a and b went out at 3 and 6 seconds. The new one joins the end of the queue, so c
  // is armed at 9 and b disarmed at 12, before any host is looked at.
  queue.start([hosts[1]], false, '1')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(log.map(([, text]) => text)).toEqual(['arm a', 'arm b', 'arm c', 'disarm b', 'a', 'c', 'b'])
  expect(outcome()).toEqual([['armed'], ['disarmed'], ['armed']])
})

test('a phone that was put away half way sends nothing hours later', async () => {
  const { queue, hosts, log, outcome } = several({ a: [1], b: [0] })
  queue.start(hosts, true, '1')
  await vi.advanceTimersByTimeAsync(4000)
  // Moves the date but fires no timer. The next tick finds more than two minutes gone and ends b
  // unsent, while a, whose command is out, is still asked.
  vi.setSystemTime(Date.now() + 8 * 3600_000)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(log.map(([, text]) => text)).toEqual(['arm a', 'a'])
  expect(outcome()).toEqual([['armed'], ['disarmed', '未布防：指令未发出']])
})

test('of two answers the one that was asked for last counts, and a host is armed only when none of its devices is known to differ', () => {
  const [device, other, host] = [deviceTarget('1'), deviceTarget('2'), hostTarget('9')]
  // The last argument is the moment of the question. The 0 asked at 3 arrives later than this 1
  // asked at 5, and must not replace it.
  learnDevice({ dev_id: '1', user_id: '9', dev_arm: 1, operation_date: 'evening' }, 5)
  learnArm(device, 0, 3)
  expect(knownArm(device)).toMatchObject({ state: 'armed', date: 'evening' })
  // A device's state alone says nothing about its host until the host itself has been told of.
  expect(knownArm(host)).toBeUndefined()
  learnArm(host, 0, 6)
  expect(knownArm(device)?.state).toBe('disarmed')
  learnArm(device, 1, 7)
  expect(knownArm(host)?.state).toBe('unknown')
  learnArm(host, 1, 8)
  learnDevice({ dev_id: '2', user_id: '9', dev_arm: 0 }, 10)
  expect([host, device, other].map((target) => knownArm(target)?.state)).toEqual(['unknown', 'armed', 'disarmed'])
  // Asked at 9, before the news of 10 that the second device is disarmed, so it can't settle the
  // doubt.
  learnArm(host, 1, 9)
  expect(knownArm(host)?.state).toBe('unknown')
  // Its entry in a list may speak of one device; asked for, the server speaks of all.
  learnArm(host, 1, 11)
  expect(knownArm(other)?.state).toBe('disarmed')
  // With a record the answer counts for all devices, so the second one, disarmed since 10, becomes
  // armed.
  learnArm(host, 1, 12, undefined, { arm: 1 })
  expect(knownArm(other)?.state).toBe('armed')
  learnArm(host, 0, 13)
  learnArm(other, 0, 15)
  // Comes after the news of 15 but was asked before it, so the host stays as 13 told.
  learnArm(host, 1, 14)
  expect(knownArm(host)?.state).toBe('disarmed')
})

test("the account's state is that of a customer's hosts, also where lists don't name them; staff see those of others", () => {
  for (const [accType, state] of [[1, 'disarmed'], [4, 'disarmed'], [2, 'armed']] as const) {
    // The loop uses the same ids each time, so what the last account type left behind must go.
    forgetArms()
    updateAccount({ accType, accId: '1001' })
    // This entry names no user, so only the type of the account decides whether the account's
    // state reaches the device.
    learnDevice({ dev_id: '1', dev_arm: 1 }, 1)
    learnArm(accountTarget('1001'), 0, 2)
    expect(knownArm(deviceTarget('1'))?.state).toBe(state)
    // One of them was disarmed: nobody may read that all are armed.
    learnArm(accountTarget('1001'), 1, 3)
    learnArm(deviceTarget('1'), 0, 4)
    expect(knownArm(accountTarget('1001'))?.state).toBe(accType === 2 ? 'armed' : 'unknown')
  }
})

test('a newer command takes the place of an older one only once it may have been taken; refused, it leaves that one to go on', async () => {
  const order = (on: boolean) => ({ target: deviceTarget('1'), on, percent: 0, leave: vi.fn() })
  const [older, refused, newer] = [order(false), order(true), order(true)]
  beginCommand(older)
  beginCommand(refused)
  await sendCommand(refused, async () => ({ taken: false, msg: '回控码错误' }))
  expect(older.leave).not.toHaveBeenCalled()
  beginCommand(newer)
  // A lost answer leaves open whether the server took the command, which is enough to make the
  // older one leave.
  await sendCommand(newer, lost)
  expect(older.leave).toHaveBeenCalledTimes(1)
  expect(commandTo(deviceTarget('1'))).toBe(newer)

  // What all hosts were told before holds no more for the one that was told something else since.
  forgetArms()
  updateAccount({ accType: 1, accId: '1001' })
  learnDevice({ dev_id: '1' }, 1)
  learnDevice({ dev_id: '2' }, 1)
  const [all, one] = [{ ...order(true), target: accountTarget('1001') }, order(false)]
  for (const command of [all, one]) {
    beginCommand(command)
    await sendCommand(command, taken)
  }
  // With its own command over, the first device must not fall back to the one for all hosts, which
  // it was sent earlier; the second still follows that.
  endCommand(one)
  expect([commandTo(deviceTarget('1')), commandTo(deviceTarget('2'))]).toEqual([undefined, all])

  // Of hosts that are disarmed together the one that the user wrongly tried to arm goes on, too.
  forgetArms()
  const { queue, hosts, log } = several({ a: [0], b: [0] }, { 'arm b': '回控码错误' })
  queue.start(hosts, false, '1')
  // The arming of b goes first because it is the newest command to b. Refused for its code, it
  // ends only its own run, so the waiting command to disarm b goes out after it.
  queue.start([hosts[1]], true, '2')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(log.map(([, text]) => text)).toEqual(['disarm a', 'arm b', 'disarm b', 'a', 'b'])
})

test('what nobody has confirmed for a while is asked for, and unknown without an answer; so is the whole account once one of its hosts differs', async () => {
  const [device, all] = [deviceTarget('1'), accountTarget('1001')]
  updateAccount({ accType: 1, accId: '1001' })
  learnDevice({ dev_id: '1', dev_arm: 1 }, 1)
  doubtArm(device)
  // After 40 seconds the doubted state still holds; at 50 in all it is forgotten.
  for (const [ms, state] of [[40_000, 'armed'], [10_000, undefined]] as const) {
    vi.advanceTimersByTime(ms)
    forgetOld([device])
    expect(knownArm(device)?.state).toBe(state)
  }
  await hearArm(device, lost())
  expect(knownArm(device)).toMatchObject({ state: 'unknown', lost: true })
  await hearArm(device, Promise.resolve({ arm: 1 }))
  // The state was confirmed just before, so one lost answer neither clears it nor marks it as
  // lost.
  await hearArm(device, lost())
  expect(knownArm(device)).toMatchObject({ state: 'armed', lost: false })

  learnArm(all, 1, armMoment())
  learnArm(device, 0, armMoment())
  expect(knownArm(all)?.state).toBe('unknown')
})

test('a command goes out only when none before it can reach the server later, and not at all once its user has gone', async () => {
  const answers: ((answer: Answer<Taken>) => void)[] = []
  const sent: string[] = []
  const order = (name: string, target: ArmTarget) => {
    const command = { target, on: true, percent: 0, leave: () => endCommand(command) }
    beginCommand(command)
    // Not awaited, since a command may wait for the ones before it, and these are answered only
    // further down.
    void sendCommand(command, () => {
      sent.push(name)
      return new Promise((resolve) => answers.push(resolve))
    })
  }
  updateAccount({ accType: 1, accId: '1001' })
  learnDevice({ dev_id: '1', dev_arm: 1 }, 1)
  order('device', deviceTarget('1'))
  order('account', accountTarget('1001'))
  order('device again', deviceTarget('1'))
  order('other', deviceTarget('2'))
  await vi.advanceTimersByTimeAsync(0)
  // The account's command covers the first device and waits for that device's answer, and "device
  // again" waits behind it. The second device was never learned here, and its command goes out at
  // once.
  expect(sent).toEqual(['device', 'other'])
  answers[0]('lost')
  await vi.advanceTimersByTimeAsync(0)
  expect(sent).toEqual(['device', 'other', 'account'])
  forgetArms()
  // Answers are numbered in the order of sending, so this is the account's. It would let "device
  // again" go, had the store not been emptied in between.
  answers[2]('lost')
  await vi.advanceTimersByTimeAsync(0)
  expect(sent).toHaveLength(3)
})
