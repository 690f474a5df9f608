import { shallowReactive } from 'vue'
import { onChange } from '@/common/changes'
import { account, isCustomer } from '@/common/server/session'
import { accountTarget, armOf, deviceTarget, hostTarget, stateAfter, type ArmRecord, type ArmState, type ArmTarget } from '@/domain/arming'
import type { Answer, Taken } from './armingCalls'

/**
 * The one memory of whether hosts are armed, and of what is being done to them. Whoever reads a state tells it here,
 * whoever shows one takes it from here. What was asked last counts, whichever answer comes last.
 */
interface Known {
  /** nothing once it is too old, until somebody has asked again */
  state?: ArmState
  /** nobody could read it */
  lost: boolean
  /** of the last arming or disarming */
  date?: string
  /** the last that the server told of this very target */
  record?: ArmRecord
  /** of the question */
  moment: number
  /** of the answer */
  time: number
}
const states = shallowReactive(new Map<string, Known>())
/** An answer to what was asked before this moment says nothing any more. */
const overtaken = new Map<string, number>()
/** Of the devices that lists name, with their host if that is known. A customer's are all their own; cameras stand apart. */
const hosts = new Map<string, string>()

export const keyOf = ({ idtype, id }: ArmTarget) => `${idtype}/${id}`

/** A host stands for its devices, a customer's account for all that there is. */
function wholesOf({ idtype, id }: ArmTarget): ArmTarget[] {
  if (idtype === '0') return []
  const host = idtype === '2' ? hosts.get(String(id)) : id
  if (host === undefined) return []
  return [...(host && idtype === '2' ? [hostTarget(host)] : []), ...(isCustomer() ? [accountTarget(account().accId)] : [])]
}
function partsOf({ idtype, id }: ArmTarget) {
  const devices = (ofIt: [string, string][]) => ofIt.map(([device]) => keyOf(deviceTarget(device)))
  if (idtype === '1') return devices([...hosts].filter(([, host]) => host === String(id)))
  if (idtype === '2' || !isCustomer()) return []
  return [...devices([...hosts]), ...[...states.keys()].filter((key) => key.startsWith('1/'))]
}

let moments = 0
/** Taken when a question is sent, and given back with its answer. */
export const armMoment = () => ++moments
const isOvertaken = (key: string, moment: number) => moment < (overtaken.get(key) ?? 0)

/** Answers to earlier questions prove nothing from now on. */
export const doubtArm = (target: ArmTarget) => void overtaken.set(keyOf(target), armMoment())

function put(key: string, arm: unknown, moment: number, date?: string, record?: ArmRecord) {
  if (isOvertaken(key, moment)) return false
  overtaken.set(key, moment)
  const last = states.get(key)
  const state = armOf(arm)
  states.set(key, {
    state, lost: arm === 'lost', moment, time: arm === 'lost' ? 0 : Date.now(),
    date: date ?? (last?.state === state ? last.date : undefined), record: record ?? last?.record,
  })
  return true
}

/** Takes the server's code; "lost" when it could not be read: then the state is unknown, whatever it was before. */
export function learnArm(target: ArmTarget, arm: unknown, moment: number, date?: string, record?: ArmRecord) {
  if (!put(keyOf(target), arm, moment, date, record) || arm === 'lost') return
  const state = armOf(arm)
  // What holds for all of them holds for each; but a host's entry in a list doesn't prove that every device of it is armed.
  if (state === 'disarmed' || (state === 'armed' && record)) for (const part of partsOf(target)) put(part, arm, moment)
  // One that differs, and nobody knows any more how all of them are.
  for (const whole of wholesOf(target).map(keyOf)) {
    const known = states.get(whole)?.state ?? 'unknown'
    if (isOvertaken(whole, moment)) continue
    if (known === state || known === 'unknown') overtaken.set(whole, moment)
    else put(whole, 'lost', moment)
  }
}

/** A device as lists send it; some name its host. */
export function learnDevice({ dev_id, dev_arm, operation_date, user_id }: { dev_id: string; dev_arm?: unknown; operation_date?: string; user_id?: string }, moment: number) {
  hosts.set(String(dev_id), String(user_id || hosts.get(String(dev_id)) || ''))
  learnArm(deviceTarget(dev_id), dev_arm, moment, operation_date)
}

/**
 * Learns the answer to a question that has just been sent. Nothing when a later one, or a command, has overtaken it.
 * Without an answer what was known holds until it is too old.
 */
export async function hearArm(target: ArmTarget, question: Promise<Answer<ArmRecord>>) {
  const moment = armMoment()
  const answer = await question
  if (isOvertaken(keyOf(target), moment)) return undefined
  if (typeof answer !== 'string') learnArm(target, answer.arm, moment, answer.deviceOperationLog?.operationDate, answer)
  else if (!knownArm(target)?.state) learnArm(target, 'lost', moment)
  return answer
}

/** Nothing as long as nobody has told it. Pages that tell how a host is now name it to `useArms`. */
export const knownArm = (target: ArmTarget): Known | undefined => states.get(keyOf(target))
export const isDone = (target: ArmTarget, on: boolean) => knownArm(target)?.state === stateAfter(on)

/** What nobody could confirm for a while says nothing any more: gives those that have to be asked for. The phone's clock may be set back. */
export function forgetOld(targets: ArmTarget[]) {
  return targets.filter((target) => {
    const known = knownArm(target)
    if (!known?.state || known.lost || Math.abs(Date.now() - known.time) <= 45_000) return false
    states.set(keyOf(target), { ...known, state: undefined })
    return true
  })
}

/** From the user's word until its end is known, to one target or to one of several. */
export interface Command {
  target: ArmTarget
  on: boolean
  percent: number
  /** the moment of its sending */
  sentAt?: number
  /** the server has taken a newer one: it ends without a word */
  leave(): void
}
const commands = shallowReactive(new Set<Command>())
const sendings = new Map<Command, Promise<unknown>>()
/** When a target was last sent a command that may have been taken: what was sent to all hosts before holds for it no more. */
const takenAt = new Map<string, number>()

const covers = (wide: ArmTarget, narrow: ArmTarget) => [narrow, ...wholesOf(narrow)].some((target) => keyOf(target) === keyOf(wide))

/** What is being done to a target, by itself or with others: the newest counts. */
export const commandTo = (target: ArmTarget) =>
  [...commands].findLast(({ target: wide, sentAt = Infinity }) => covers(wide, target) && sentAt >= (takenAt.get(keyOf(target)) ?? 0))
export const beginCommand = (command: Command) => void commands.add(command)
export const endCommand = (command: Command) => void commands.delete(command)

/**
 * Sends it once no other can reach the server after it. Only when it may have been taken do older ones end; refused,
 * it leaves them to go on. Nothing when it has ended before it could go.
 */
export async function sendCommand(command: Command, send: () => Promise<Answer<Taken>>) {
  const { target } = command
  const before = [...sendings].flatMap(([other, sending]) => (covers(other.target, target) || covers(target, other.target) ? sending : []))
  const sending = Promise.allSettled(before).then(() => {
    if (!commands.has(command)) return undefined
    command.sentAt = armMoment()
    return send()
  })
  sendings.set(command, sending)
  const answer = await sending.finally(() => sendings.delete(command))
  if (answer === 'lost' || (typeof answer === 'object' && answer.taken)) {
    takenAt.set(keyOf(target), command.sentAt!)
    const all = [...commands]
    for (const older of all.slice(0, Math.max(0, all.indexOf(command)))) if (covers(target, older.target)) older.leave()
  }
  return answer
}

/** For show: a host that was seen to have done it waits for nothing, though its run may have to ask yet. */
export function awaited(target: ArmTarget) {
  const command = commandTo(target)
  const isProved = command?.sentAt && (knownArm(target)?.moment ?? 0) > command.sentAt && isDone(target, command.on)
  return isProved ? undefined : command
}

export function forgetArms() {
  for (const memory of [states, overtaken, hosts, commands, takenAt]) memory.clear()
}
onChange('logout', forgetArms)
