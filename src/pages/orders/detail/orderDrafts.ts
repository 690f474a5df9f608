import { useDraft } from '@/components/useDraft'
import { withEntries } from './acceptanceCheck'
import type { HandlingForm } from '../orderDescription'

type Entries = Partial<HandlingForm>

/** A sign-in reaches the server by itself, so what it knows of one since then is newer. */
const arrival = ['turnUp', 'turnUpState', 'gpsx', 'gpsy', 'address']

export const arrivalOf = (form: HandlingForm): Partial<HandlingForm> => Object.fromEntries(arrival.map((field) => [field, form[field]]))

const same = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/** What earlier entries still have to say about the order as it is now, and whether others have changed the same since. */
export function entriesFor(form: HandlingForm, changes: Entries, before: Entries) {
  const moved = Object.keys(changes).filter((field) => !same(before[field], form[field]))
  const signedIn = moved.some((field) => arrival.includes(field))
  return {
    entries: Object.fromEntries(Object.entries(changes).filter(([field]) => !(signedIn && arrival.includes(field)))) as Entries,
    outdated: moved.some((field) => !arrival.includes(field) && !same(changes[field], form[field])),
  }
}

const lay = (form: HandlingForm, entries: Entries) =>
  Object.assign(form, entries, { groups: withEntries(form.groups, entries.groups) })

/** What the worker has entered into an order. Over an order that has changed since it is laid only when asked for. */
export function useOrderDraft(name: string) {
  const { follow, drop, accepted } = useDraft<HandlingForm>('orderDrafts', name)
  let waiting: Entries | undefined

  return {
    drop,
    accepted,
    follow(form: HandlingForm) {
      waiting = undefined
      const restored = follow(form, (now, changes, before) => {
        const { entries, outdated } = entriesFor(now, changes, before)
        if (!outdated) return lay(now, entries)
        waiting = entries
        return false
      })
      return waiting ? 'outdated' : restored ? 'restored' : undefined
    },
    layWaiting: (form: HandlingForm) => void (waiting && lay(form, waiting)),
  }
}
