import type { Account, Login } from './areas/accounts'
import type { State } from './areas'

export type Endpoint = 'uncheck' | 'unchecktoken' | 'check'
export type Params = Record<string, any>
export type PushMessage = { msgType?: string; [field: string]: unknown }

export interface Visit {
  state: State
  now: Date
  /** Where the app reaches this back-end, for replies that name whole addresses. */
  address: string
  /** Present when the envelope carries a living token. */
  login?: Login
  account?: Account
  push(accId: string, message: PushMessage): void
}

export interface SignedIn extends Visit {
  login: Login
  account: Account
}

/**
 * What a method returns becomes the reply's `data`; `refuse` and `wholeReply` say anything else.
 * Without an endpoint it wants a login; 'either' answers at check.do (with a login) and at uncheck.do.
 */
type Method =
  | { endpoint?: 'check'; answer(params: Params, visit: SignedIn): unknown }
  | { endpoint: 'uncheck' | 'unchecktoken' | 'either'; answer(params: Params, visit: Visit): unknown }

export type Methods = Record<string, Method>

/** Answers of `uniform_query` and `uniform_query2`, by the `code` that the app asks for. */
export type Queries = Record<string, (params: Params, visit: SignedIn) => unknown>

export class Refusal extends Error {
  constructor(readonly code: number, message: string) {
    super(message)
  }
}

export function refuse(code: number, msg: string): never {
  throw new Refusal(code, msg)
}

export class WholeReply {
  constructor(readonly fields: Record<string, unknown>) {}
}

/** For the replies that hold more than `data`, such as the token beside the account record. */
export const wholeReply = (fields: Record<string, unknown>) => new WholeReply(fields)

/** 2024-03-05 09:07:03, in local time. */
export function timeText(date: Date) {
  const two = (part: number) => String(part).padStart(2, '0')
  const ymd = [date.getFullYear(), two(date.getMonth() + 1), two(date.getDate())].join('-')
  return `${ymd} ${[date.getHours(), date.getMinutes(), date.getSeconds()].map(two).join(':')}`
}

/** Whether one of the texts holds what was searched for; an empty search fits all. */
export const holds = (keyword: unknown, ...texts: string[]) => texts.some((text) => text.includes(String(keyword ?? '').trim()))

/** One page of a list. The first page is 1; for lists that count `start` from 0, pass `start + 1`. */
export function pageOf<Row>(rows: Row[], page: unknown, size: unknown) {
  const count = Number(size) || 10
  const first = (Math.max(Number(page) || 1, 1) - 1) * count
  return rows.slice(first, first + count)
}

export const minute = 60_000
export const day = 24 * 60 * minute
