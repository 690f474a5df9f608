import { enteredIn, groupsOfBoth, withEntries } from './detail/acceptanceCheck'
import type { HandlingForm, Photo } from './orderDescription'
import { textOf, type Texts } from './orderOutcome'

type Entries = Record<string, unknown>

/** A sign-in reaches the server by itself, so what it knows of one since then is newer. */
const arrival = ['turnUp', 'turnUpState', 'gpsx', 'gpsy', 'address']

export const arrivalOf = (form: HandlingForm): Partial<HandlingForm> => Object.fromEntries(arrival.map((field) => [field, form[field]]))

/** Saves without an answer, by their order: they may still turn up in it, and are nobody else's. */
export const unanswered = new Map<string, Texts>()

/** How the acceptance has judged the photos is no entry, nor when the server got them. */
function told(field: string, value: unknown) {
  if (field === 'photos' || field === 'zone') return textOf(value)
  return JSON.stringify(field === 'groups' ? enteredIn(value as HandlingForm['groups']) : value)
}

/** Whether more than a sign-in differs. */
export const differs = (form: Entries, other: Entries) =>
  Object.keys(form).some((field) => !arrival.includes(field) && told(field, form[field]) !== told(field, other[field]))

/** Earlier entries over the order as it is now; `theirs` are the fields that others have changed since. */
export function entriesFor(form: Entries, changes: Entries, before: Entries, sent: Texts = {}) {
  const moved = Object.keys(changes).filter((field) =>
    ![before[field], changes[field]].some((value) => told(field, value) === told(field, form[field])) && sent[field] !== textOf(form[field]))
  const signedIn = moved.some((field) => arrival.includes(field))
  const theirs = moved.filter((field) => !arrival.includes(field))
  const entries = Object.fromEntries(Object.entries(changes).filter(([field]) => !theirs.includes(field) && !(signedIn && arrival.includes(field))))
  return { entries, theirs }
}

export const layEntries = (form: Entries & { groups?: HandlingForm['groups'] }, entries: Entries & { groups?: HandlingForm['groups'] }) =>
  Object.assign(form, entries, form.groups && { groups: withEntries(form.groups, entries.groups) })

/** What the worker has added and taken away since, beside what others have; nothing when there is no room for all. */
export function photosOfBoth(now: Photo[], mine: Photo[], before: Photo[]) {
  const has = (photos: Photo[], { path }: Photo) => photos.some((photo) => photo.path === path)
  const free = { path: '', time: '' }
  const photos = [0, 1, 2, 3].map((place) => (now[place] && (has(mine, now[place]) || !has(before, now[place])) ? now[place] : free))
  for (const [place, photo] of mine.entries()) {
    if (!photo.path || has(before, photo) || has(now, photo)) continue
    const room = photos[place].path ? photos.findIndex(({ path }) => !path) : place
    if (room < 0) return undefined
    photos[room] = photo
  }
  // One form has fixed places, the other a list.
  return [...now, ...mine].some(({ path }) => !path) ? photos : photos.filter(({ path }) => path)
}

/** Where two workers add to the same. */
const ofBoth: Record<string, (now: any, mine: any, before: any) => unknown> = { photos: photosOfBoth, groups: groupsOfBoth }

/** For a user who wants the entries that waited: photos of others stay where there is room for both. */
export const takeEntries = <Form extends { photos: Photo[]; groups?: HandlingForm['groups'] }>(form: Form, { photos, groups, ...entries }: Partial<Form>, before: Partial<Form>) =>
  Object.assign(form, entries,
    photos && { photos: photosOfBoth(form.photos, photos, before.photos ?? []) ?? photos },
    groups && { groups: groupsOfBoth(form.groups!, groups, before.groups, true) })

/** For `useDraft`: what others have changed waits for the user's word. */
export function layOverOrder(form: Entries, changes: Entries, before: Entries, sent?: Texts) {
  const { entries, theirs } = entriesFor(form, changes, before, sent)
  const merged = Object.fromEntries(theirs.flatMap((field) => {
    const both = ofBoth[field]?.(form[field], changes[field], before[field])
    return both ? [[field, both]] : []
  }))
  layEntries(form, entries)
  Object.assign(form, merged)
  return theirs.filter((field) => !(field in merged))
}
