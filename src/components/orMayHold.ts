import { Refusal } from '@/common/server/server'
import { showInfo } from './ask/showInfo'

/** Sends a new password or code. Without an answer it may hold already, which a mere network message would hide. */
export async function orMayHold<T>(what: string, sent: Promise<T>) {
  try {
    return await sent
  } catch (error) {
    if (error instanceof Refusal && error.failure) {
      void showInfo('没有收到答复', `${what}可能已经生效。请先试新的，不行再用原来的。`)
    }
    throw error
  }
}
