import type { State } from '../../areas'
import type { Account } from '../accounts'
import type { Methods, Queries } from '../../methods'
import * as designs from './designs'
import { designSamples } from './designSamples'
import * as accessories from './accessories'
import * as deviceChanges from './deviceChanges'
import * as maintenance from './maintenance'
import * as openings from './openings'
import * as resumptions from './resumptions'
import * as stops from './stops'
import * as signing from './signing'

/** What a file of this folder may export, beside the kinds that it adds. */
interface Family {
  methods?: Methods
  queries?: Queries
  /** The markers of the operations centre: how many documents wait for an account, by the filter of the list they open. */
  counts?: Record<string, (state: State, account: Account) => number>
  /** Puts sample documents into `state.documents`. */
  samples?(state: State): void
}

/** One file for each family of kinds; the samples are made in this order. */
export const families: Family[] = [
  openings,
  resumptions,
  maintenance,
  { ...designs, samples: designSamples },
  signing,
  deviceChanges,
  accessories,
  stops,
]
