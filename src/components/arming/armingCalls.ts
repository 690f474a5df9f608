import { sha256_digest } from '@/common/envelope'
import { callServer, postServer, type CallOptions } from '@/common/server'
import { account } from '@/common/session'
import type { ArmRecord, ArmTarget } from '@/domain/arming'

/** An empty id would reach more than was meant. */
function params({ idtype, id }: ArmTarget) {
  if (!id) throw new Error('arming without a target')
  return { idtype, id }
}

export const readArm = async (target: ArmTarget, options: CallOptions = {}) =>
  callServer<ArmRecord>('getArmStatus_Api', params(target), { id: '006', needsData: true, ...options })

/** Taken over by the server, not yet done by the host: that shows in the state. Throws when no answer came. */
export async function commandArm(target: ArmTarget, on: boolean, code: string) {
  const controlcode = code && sha256_digest(code)
  const command = { ...params(target), armstatus: on ? 1 : 0, accid: account().accId, controlcode }
  const reply = await postServer('setArmStatus_Api', command, { id: '006' })
  return { taken: [200, 13028].includes(Number(reply.code)), msg: reply.msg || '操作失败' }
}

/** Makes the server look after a command that is under way; nobody waits for its answer. */
export const followArm = (target: ArmTarget, on: boolean) =>
  void postServer('setUpdateArmStatus_Api', { ...params(target), armstatus: on ? 1 : 0, accid: account().accId }, { id: '006' }).catch(() => {})
