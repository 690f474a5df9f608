import { Refusal } from './server'

/** A list as the server tells it; none is empty. Anything else is no answer, rather than nothing there. */
export function listOf<Row>(answer: Row[] | undefined): Row[] {
  if (answer === null || answer === undefined) return []
  if (Array.isArray(answer)) return answer
  console.warn('a list was expected, not', typeof answer)
  throw new Refusal()
}
