import { Refusal } from '@/common/server'
import type { Answer } from './singleRun'

/** The way a call failed, in place of its error; the user has been told of it. */
export const answerOf = <Value>(call: Promise<Value>): Promise<Answer<Value>> =>
  call.catch((error) => {
    if (!(error instanceof Refusal)) throw error
    return error.failure ? 'lost' : 'refused'
  })
