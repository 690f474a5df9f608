import { shallowReactive } from 'vue'
import { onChange } from '@/common/changes'
import { account } from '@/common/server/session'
import { armOf, deviceTarget, hostTarget, stateAfter, type ArmState, type ArmTarget } from '@/domain/arming'

/**
 * The one memory of whether hosts are armed. Whoever reads a state tells it here, whoever shows one takes it
 * from here, so no two pages contradict one another. What was asked last counts, whichever answer comes last.
 */
interface Known {
  state: ArmState
  /** of the last arming or disarming */
  date?: string
}
const states = shallowReactive(new Map<string, Known>())
/** the moment of the question that each state answers */
const asked = new Map<string, number>()

/** A host that has one device only is the same as that device. */
const hosts = new Map<string, string>()
const devices = new Map<string, Set<string>>()
/** what lists have named; a customer's are all their own */
const listed = new Set<string>()

export const keyOf = ({ idtype, id }: ArmTarget) => `${idtype}/${id}`

function twinsOf({ idtype, id }: ArmTarget): ArmTarget[] {
  if (idtype === '0') return Number(account().accType) === 1 ? [...[...listed].map(deviceTarget), ...[...devices.keys()].map(hostTarget)] : []
  const host = idtype === '1' ? id : hosts.get(id) ?? ''
  const [device, ...others] = devices.get(host) ?? []
  if (!device || others.length) return []
  return [idtype === '1' ? deviceTarget(device) : hostTarget(host)]
}

let moments = 0
/** Taken when a question is sent, and given back with its answer. */
export const armMoment = () => ++moments

function put(target: ArmTarget, state: ArmState, moment: number, date?: string) {
  const key = keyOf(target)
  if (moment < (asked.get(key) ?? 0)) return
  asked.set(key, moment)
  const last = states.get(key)
  const same = last?.state === state
  if (same && (!date || last.date === date)) return
  states.set(key, { state, date })
}

/** Takes the server's code; without one the state is unknown, whatever it was before. */
export function learnArm(target: ArmTarget, arm: unknown, moment: number, date?: string) {
  const state = armOf(arm)
  put(target, state, moment, date)
  const whole = target.idtype === '0'
  if (whole && state === 'unknown') return
  for (const twin of twinsOf(target)) put(twin, state, moment, whole ? undefined : date)
}

/** A device as lists send it; some name its host. */
export function learnDevice({ dev_id, dev_arm, operation_date, user_id }: { dev_id: string; dev_arm?: unknown; operation_date?: string; user_id?: string }, moment: number) {
  listed.add(String(dev_id))
  if (user_id) {
    hosts.set(String(dev_id), String(user_id))
    devices.set(String(user_id), (devices.get(String(user_id)) ?? new Set()).add(String(dev_id)))
  }
  learnArm(deviceTarget(dev_id), dev_arm, moment, operation_date)
}

/** Nothing as long as nobody has told it. */
export const knownArm = (target: ArmTarget): Known | undefined => states.get(keyOf(target))

/** A command that is under way, to one target or to one of several. */
export interface Command {
  target: ArmTarget
  on: boolean
  /** a newer command takes its place: it ends without a word, at the latest when its call is back */
  leave(): unknown
}
const commands = shallowReactive(new Set<Command>())

const covers = (wide: ArmTarget, narrow: ArmTarget) =>
  [wide, ...twinsOf(wide)].some((target) => keyOf(target) === keyOf(narrow))

/** What is being done to a target, by itself or with others. */
export const commandTo = (target: ArmTarget) => [...commands].findLast((command) => covers(command.target, target))

/** Answers that were asked for earlier prove nothing from now on. Ends once nothing older can reach the server after it. */
export async function beginCommand(command: Command) {
  const older = [...commands].filter(({ target }) => covers(command.target, target))
  commands.add(command)
  for (const target of [command.target, ...twinsOf(command.target)]) asked.set(keyOf(target), armMoment())
  await Promise.all(older.map(({ leave }) => leave()))
}
export const endCommand = (command: Command) => void commands.delete(command)

export const isDone = (target: ArmTarget, on: boolean) => knownArm(target)?.state === stateAfter(on)

/** For show: a host that is known to have done it waits for nothing, though its run may have to ask yet. */
export function awaited(target: ArmTarget) {
  const command = commandTo(target)
  return command && !isDone(target, command.on) ? command : undefined
}

export function forgetArms() {
  for (const memory of [states, asked, hosts, devices, listed, commands]) memory.clear()
}
onChange('logout', forgetArms)
