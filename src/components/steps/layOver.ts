import { isGiven } from '@/components/form/rows'
import { siteValues } from '@/components/sites/siteFields'
import { changedByBoth } from '@/common/changesOf'
import type { Step } from './flow'

type Fields = Record<string, any>

const ofSite = [...Object.keys(siteValues()), 'isRent', 'storeType']

/**
 * Earlier entries of a step over what the server says now. Those that others have changed since wait for the user's
 * word, but never the site: gives their names. A draft that doesn't know what was there `before` is laid whole,
 * and so is what the user wants after all.
 */
export function layOver(step: Pick<Step, 'read' | 'lay'>, now: Fields, entered: Fields, before: Fields = {}, isWanted = false): string[] {
  if (step.lay) return step.lay(now, entered, before, isWanted) ?? []
  const isKnown = Object.keys(before).length > 0
  const changes = Object.fromEntries(Object.entries(step.read(entered)).filter(([key]) => key in (isKnown ? before : entered)))
  const waits = isWanted ? [] : changedByBoth(now, changes, before).filter((key) => !ofSite.includes(key))
  for (const [key, value] of Object.entries(changes)) if (!waits.includes(key)) now[key] = value
  return waits
}

/** The site's facts, for the fields that a step has of them. */
export function takeSite(now: Fields, site: Fields) {
  for (const key of ofSite) if (key in now && isGiven(site[key])) now[key] = site[key]
}
