/*
 * Joins the families of documents into one set of methods, queries, samples and waiting counts for
 * the rest of the backend. Each family gives only the parts it has, and the order in `families`
 * decides how they are merged and seeded.
 */
import type { State } from '../../areas'
import { seed as seedAccounts } from '../accounts'
import type { Account } from '../accounts'
import { seed as seedCatalogue } from '../catalogue'
import { seed as seedHosts } from '../hosts'
import { seed as seedSearches } from '../searches'
import type { Methods, Queries } from '../../methods'
import { seed as seedAccessories, type Accessory } from './accessories'
import { families } from './families'
import { flowMethods, type Document } from './life'

export { decide } from './life'

/**
 * Families without methods add nothing here. Two that used the same call name would not clash: the
 * later one would silently win.
 */
export const methods: Methods = Object.assign({}, flowMethods, ...families.map((family) => family.methods))
export const queries: Queries = Object.assign({}, ...families.map((family) => family.queries))

/** Documents in every state. */
export function seed(): { documents: Document[]; accessories: Accessory[] } {
  const state = { ...seedAccounts(), ...seedCatalogue(), ...seedHosts(), ...seedSearches(), documents: [] } as unknown as State
  // The order matters, as begin makes numbers and ids from the count of documents so far: the
  // first gets id 90001.
  for (const family of families) family.samples?.(state)
  return { documents: state.documents, ...seedAccessories() }
}

// The app marks a tile whose count is missing.
const markers = ['storeList', 'orderCreate', 'orderApprove', 'contractPay', 'storeOpen', 'deviceChange', 'stopServiceApply', 'reServiceApply', 'auxApply']

/** What waits for an account, by the markers of the operations centre. */
export const waitingCounts = (state: State, account: Account): Record<string, number> => Object.fromEntries(
  markers.map((name) => [name, families.reduce((sum, { counts }) => sum + (counts?.[name]?.(state, account) ?? 0), 0)]))
