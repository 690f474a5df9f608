import { sha256_digest } from '@/common/server/envelope'
import { callServer, postServer, Refusal, type CallOptions } from '@/common/server/server'
import { account } from '@/common/server/session'
import type { ArmRecord, ArmTarget } from '@/domain/arming'
import { armMoment, hearArm, learnArm } from './armStates'

/** "lost" when no answer came, "refused" when the server would not say; the user has been told of it. */
export type Answer<Value> = Value | 'lost' | 'refused'

async function answerOf<Value>(call: Promise<Value>): Promise<Answer<Value>> {
  try {
    return await call
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return error.failure ? 'lost' : 'refused'
  }
}

/** An empty id would reach more than was meant. */
function params({ idtype, id }: ArmTarget) {
  if (!id) throw new Error('arming without a target')
  return { idtype, id }
}

/** The bare question: who sends it lets `hearArm` have the answer. */
export const readArm = (target: ArmTarget, options: CallOptions = {}) =>
  answerOf(callServer<ArmRecord>('getArmStatus_Api', params(target), { id: '006', needsData: true, ...options }))

/** Looks whether something has changed. */
export const lookAt = (target: ArmTarget) => hearArm(target, readArm(target, { quiet: true }))

/** Asks for what `knownArm` then tells; without an answer the state is unknown. */
export async function askArm(target: ArmTarget, options?: CallOptions) {
  const moment = armMoment()
  const answer = await hearArm(target, readArm(target, options))
  if (typeof answer !== 'string') return answer
  learnArm(target, 'lost', moment)
  return undefined
}

export interface Taken {
  taken: boolean
  msg: string
}

/** Taken over by the server, not yet done by the host: that shows in the state. */
export async function commandArm(target: ArmTarget, on: boolean, code: string): Promise<Answer<Taken>> {
  const controlcode = code && sha256_digest(code)
  const command = { ...params(target), armstatus: on ? 1 : 0, accid: account().accId, controlcode }
  const reply = await answerOf(postServer('setArmStatus_Api', command, { id: '006' }))
  if (typeof reply === 'string') return reply
  return { taken: [200, 13028].includes(Number(reply.code)), msg: reply.msg || '操作失败' }
}

/** Makes the server look after a command that is under way; nobody waits for its answer. */
export const followArm = (target: ArmTarget, on: boolean) =>
  void postServer('setUpdateArmStatus_Api', { ...params(target), armstatus: on ? 1 : 0, accid: account().accId }, { id: '006', quiet: true }).catch(() => {})
