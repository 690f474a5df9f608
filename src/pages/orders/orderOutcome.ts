import type { OrderRecord } from './orderDescription'

export type Texts = Record<string, string>

/** An entry in `Texts`: a worker by the account, photos by where they are. */
export const textOf = (entry: unknown): string =>
  Array.isArray(entry) ? entry.map(textOf).join() : String((entry as { accId?: string } | undefined)?.accId ?? (entry as { path?: string } | undefined)?.path ?? entry ?? '')

export interface SentToOrder {
  /** at which the order stood */
  step?: unknown
  /** ids of those who are to have the order next; without them it ends */
  to?: string
  /** what was entered, as `textsOf` tells it */
  texts: Texts
}

/** whether all that was entered stands in the record */
export const shows = (now: Texts, texts: Texts) => Object.entries(texts).every(([key, text]) => (now[key] ?? '') === text)

const idsOf = (text: unknown) => String(text ?? '').split(',').filter(Boolean)

/**
 * What became of a sending, as the order now tells: nothing yet while it still waits for this account at the
 * same step.
 */
export function outcomeOf(order: OrderRecord, { step, to, texts }: SentToOrder, { prefix, accId, now }: { prefix: string; accId: string; now: Texts }) {
  const workers = idsOf(order[`${prefix}currentrole`])
  const [over, voided] = [2, 3].map((end) => Number(order[`${prefix}formStat`]) === end)
  if (!over && !voided && String(order[`${prefix}currentstep`]) === String(step) && workers.includes(String(accId))) return undefined
  const arrived = !voided && (to === undefined ? over : idsOf(to).every((id) => workers.includes(id)))
  return { ours: arrived && shows(now, texts) }
}
