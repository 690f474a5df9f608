/*
 * Looks up, filters and pages the sites under contract, and lists the hosts and devices of a site.
 * Single sites and list rows both pass through `siteRecord`, which works out the days left at the
 * time of the request, so they agree. Site numbers are compared as strings, because a request may
 * bring them as numbers.
 */
import { isCustomer } from './accounts'
import type { State } from '../areas'
import { day, holds, pageOf, refuse, type Methods, type Queries } from '../methods'
import { dayText } from './days'
import { hostsOfSite } from './hosts'
import { businessTypes, type Site } from './sitesSeed'

export { businessTypes } from './sitesSeed'
export type { Site, SiteDevice } from './sitesSeed'

/**
 * Needs no more of the state than `sites`, so a caller that has just this part can use it too.
 */
export const findSite = (state: Pick<State, 'sites'>, storeNo: unknown) => state.sites.find((site) => site.storeNo === String(storeNo))
export const siteDevicesOf = (state: Pick<State, 'siteDevices'>, storeNo: unknown) =>
  state.siteDevices.filter((device) => device.storeNo === String(storeNo))

/**
 * Midnight of the day in local time. Without the time behind it, a bare date would be read as UTC
 * and could fall on another day.
 */
const dayOf = (text: string) => new Date(`${text.slice(0, 10)} 00:00:00`).getTime()

/** A site as the app gets it: with the days that are left of its contract. */
export function siteRecord(site: Site, now: Date) {
  // Both sides are local midnights, so the time of day plays no part: a contract ending on the
  // 10th at 23:59, asked for on the 7th, gives 3. Rounding evens out a day of 23 or 25 hours. Past
  // contracts give negative numbers, and an empty end date is passed on as it is.
  const left = site.contractEndTime && Math.round((dayOf(site.contractEndTime) - new Date(now).setHours(0, 0, 0, 0)) / day)
  return { ...site, chargeStartTime: left }
}

/**
 * Filter value of the app to the `processNode` values it covers.
 */
const stateClasses: Record<string, string[]> = {
  0: ['201', '301', '302', '303', '401', '501', '502'],
  1: ['601'],
  2: ['602'],
  3: ['999'],
}

export const methods: Methods = {
  storefront_query_app_queryMyStoreList: {
    answer({ desc, page, pageSize, keyWord, type, startTime, endTime, storefrontType }, { state, account, now }) {
      // A value that is not in `stateClasses` also gives undefined, and so filters nothing.
      const nodes = type === '' || type === undefined ? undefined : stateClasses[String(type)]
      const types = String(storefrontType ?? '').split(',').filter(Boolean)
      // An absent bound is infinite, so one date alone works. Both days are included, and once
      // either is given, sites without an end date drop out.
      const from = startTime ? dayOf(dayText(startTime)) : -Infinity
      const until = endTime ? dayOf(dayText(endTime)) : Infinity
      const found = state.sites.filter((site) => holds(keyWord, site.storeNo, site.storeName)
        && (!isCustomer(account) || site.accId === account.accId)
        && (!nodes || nodes.includes(site.processNode))
        && (!types.length || types.includes(site.storeType))
        && (!(startTime || endTime) || (!!site.contractEndTime && dayOf(site.contractEndTime) >= from && dayOf(site.contractEndTime) <= until)))
      // The contract that ends first, those without one last; else the site that was opened last.
      const rows = found.toSorted(desc === 'startTime'
        ? (one, other) => (one.contractEndTime || '9').localeCompare(other.contractEndTime || '9')
        : (one, other) => other.openTime.localeCompare(one.openTime))
      // `count` is the number of matches before paging. The days left are worked out just for the
      // rows of this page.
      return { list: pageOf(rows, page, pageSize).map((site) => siteRecord(site, now)), count: rows.length }
    },
  },

  storefront_query_app_storeInfo: {
    answer: ({ storeNo }, { state, now }) => siteRecord(findSite(state, storeNo) ?? refuse(404, '网点不存在'), now),
  },

  storefront_query_app_queryStoreDetail: {
    answer: ({ storeNo }, { state }) => ({
      storeDeviceList: hostsOfSite(state, storeNo).map(({ userId, userName, userPlatid }) =>
        ({ userId, mainDevName: userName, mainDevPlanId: userPlatid })),
    }),
  },

  storefront_device_list: {
    answer({ storeNo, groupType }, { state }) {
      const devices = siteDevicesOf(state, storeNo)
      if (String(groupType) !== '1') return devices
      const groups = new Map<string, { model: string; category: string; quantity: number; newOrOld: string }>()
      for (const { model, category, quantity, newOrOld } of devices) {
        // Adds up rows that agree in model, category and condition: quantities 3 and 2 become one
        // row of 5. The map keeps the order in which the groups first appeared.
        const key = [model, category, newOrOld].join()
        groups.set(key, { model, category, newOrOld, quantity: quantity + (groups.get(key)?.quantity ?? 0) })
      }
      return [...groups.values()]
    },
  },
}

export const queries: Queries = {
  storefront_type_config: () => businessTypes,
  storefront_info: ({ storeNo }, { state, now }) => siteRecord(findSite(state, storeNo) ?? refuse(404, '网点不存在'), now),
}
