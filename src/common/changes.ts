import { onScopeDispose } from 'vue'

/** The kinds of documents that the operations centre keeps. */
export type DocumentKind = 'opening' | 'resumption' | 'maintenance' | 'addition' | 'reduction' | 'pause' | 'dismantling' | 'design' | 'contract' | 'payment'

/** What pages tell one another, by subject. */
export interface Changes {
  /** "reload": the order has left its place, begin at the top; "refresh": read the same rows again; `tab`: of a list, where the order now is */
  orders: { formtype: string; how: 'reload' | 'refresh'; tab?: number }
  /** a work order as the server has just told it */
  order: { formtype: string; record: Record<string, any> }
  shortcuts: undefined
  /** a push message has come in */
  messages: undefined
  /** the signed-in account's own record */
  account: undefined
  /** somebody has logged out, or was logged out */
  logout: undefined
  /** what the home screen shows of the hosts is to be read again; whether they are armed is known to `armStates` */
  arming: undefined
  /** the device that the home screen shows first */
  firstDevice: { id: string; on: boolean }
  /** a device, or one of its channels, has another name */
  deviceNames: { devId: string; channel?: number; name: string }
  /** a document of the operations centre was sent, voided, decided or handed to somebody else; what is known of it */
  documents: { kind?: DocumentKind; number?: string; storeNo?: string }
  /** of service providers */
  evaluations: undefined
}

type Follower = (detail: never) => unknown
const followers = new Map<keyof Changes, Set<Follower>>()

export function tellChange<Subject extends keyof Changes>(subject: Subject, ...[detail]: Changes[Subject] extends undefined ? [] : [Changes[Subject]]) {
  for (const follower of followers.get(subject) ?? []) follower(detail as never)
}

/** Follows a subject as long as the page lives, wherever it lies in the stack; outside of pages, as long as the app. */
export function onChange<Subject extends keyof Changes>(subject: Subject, follower: (detail: Changes[Subject]) => unknown) {
  const all = followers.get(subject) ?? new Set()
  followers.set(subject, all.add(follower))
  onScopeDispose(() => all.delete(follower), true)
}
