import { enteredIn, withEntries } from './detail/acceptanceCheck'
import type { HandlingForm } from './orderDescription'

type Entries = Record<string, unknown>

/** A sign-in reaches the server by itself, so what it knows of one since then is newer. */
const arrival = ['turnUp', 'turnUpState', 'gpsx', 'gpsy', 'address']

export const arrivalOf = (form: HandlingForm): Partial<HandlingForm> => Object.fromEntries(arrival.map((field) => [field, form[field]]))

/** How the acceptance has judged the photos is no entry. */
const told = (field: string, value: unknown) => JSON.stringify(field === 'groups' ? enteredIn(value as HandlingForm['groups']) : value)

/** Earlier entries over the order as it is now; `theirs` are the fields that others have changed since. */
export function entriesFor(form: Entries, changes: Entries, before: Entries) {
  const moved = Object.keys(changes).filter((field) =>
    ![before[field], changes[field]].some((value) => told(field, value) === told(field, form[field])))
  const signedIn = moved.some((field) => arrival.includes(field))
  const theirs = moved.filter((field) => !arrival.includes(field))
  const entries = Object.fromEntries(Object.entries(changes).filter(([field]) => !theirs.includes(field) && !(signedIn && arrival.includes(field))))
  return { entries, theirs }
}

export const layEntries = (form: Entries & { groups?: HandlingForm['groups'] }, entries: Entries & { groups?: HandlingForm['groups'] }) =>
  Object.assign(form, entries, form.groups && { groups: withEntries(form.groups, entries.groups) })

/** For `useDraft`: what others have changed waits for the user's word. */
export function layOverOrder(form: Entries, changes: Entries, before: Entries) {
  const { entries, theirs } = entriesFor(form, changes, before)
  layEntries(form, entries)
  return theirs
}
