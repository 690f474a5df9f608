import { accountMethods, seedAccounts } from './accounts'
import { applicationCentreMethods, applicationCentrePages, seedApplicationCentre } from './applicationCentre'
import { dictionaryMethods, dictionaryQueries } from './dictionary'
import { seedFiles } from './files'
import { flowMethods, seedFlows } from './flowRecords'
import { homeMethods, homePages, seedHome } from './home'
import { hostMethods, seedHosts } from './hosts'
import type { Methods, Queries } from './methods'
import { orderMethods, orderQueries, seedOrders } from './orders'
import { agreementPages, type Pages } from './pages'
import { placePages } from './places'
import { searchMethods, searchQueries, seedSearches } from './searches'
import { seedSettings, settingsMethods } from './settings'
import { seedSignUp, signUpMethods } from './signUp'
import { seedVideo, videoMethods, videoPages } from './video'

/** A new area adds its seed here; the type of the state follows. */
export const createState = () => ({
  ...seedAccounts(),
  ...seedFiles(),
  ...seedFlows(),
  ...seedSettings(),
  ...seedHosts(),
  ...seedOrders(),
  ...seedSearches(),
  ...seedApplicationCentre(),
  ...seedHome(),
  ...seedSignUp(),
  ...seedVideo(),
})

export type State = ReturnType<typeof createState>

export const methods: Methods = joined<Methods>(
  accountMethods,
  settingsMethods,
  signUpMethods,
  dictionaryMethods,
  flowMethods,
  hostMethods,
  orderMethods,
  searchMethods,
  applicationCentreMethods,
  homeMethods,
  videoMethods,
)

export const queries: Queries = joined<Queries>(
  dictionaryQueries,
  orderQueries,
  searchQueries,
)

export const pages: Pages = joined<Pages>(
  agreementPages,
  applicationCentrePages,
  placePages,
  homePages,
  videoPages,
)

function joined<T extends Record<string, unknown>>(...parts: T[]): T {
  const all: Record<string, unknown> = {}
  for (const [name, entry] of parts.flatMap(part => Object.entries(part))) {
    if (name in all) throw new Error(`Two areas answer ${name}`)
    all[name] = entry
  }
  return all as T
}
