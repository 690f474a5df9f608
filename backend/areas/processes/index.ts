/*
 * Joins the method and query tables of openings, resumptions, maintenance and flow records into
 * one each, where a later table would win over an equal key.
 */
import type { Methods, Queries } from '../../methods'
import { maintenanceMethods, maintenanceQueries } from './maintenance'
import { openingMethods, openingQueries, resumptionMethods } from './openings'
import { flowMethods } from './table'

export { seed } from './seeds'
export { decide, waitingCounts } from './table'

export const methods: Methods = { ...flowMethods, ...openingMethods, ...resumptionMethods, ...maintenanceMethods }
export const queries: Queries = { ...openingQueries, ...maintenanceQueries }
