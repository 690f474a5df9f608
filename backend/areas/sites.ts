import { isCustomer } from './accounts'
import type { State } from '../areas'
import { day, holds, pageOf, refuse, timeText, type Methods, type Queries } from '../methods'
import { dayText } from './days'
import { hostsOfSite } from './hosts'
import { customerOfSite } from './payments/orders'
import { businessTypes, type Site } from './sitesSeed'

export { businessTypes } from './sitesSeed'
export type { Site, SiteDevice } from './sitesSeed'

export const findSite = (state: Pick<State, 'sites'>, storeNo: unknown) => state.sites.find(site => site.storeNo === String(storeNo))
export const siteDevicesOf = (state: Pick<State, 'siteDevices'>, storeNo: unknown) =>
  state.siteDevices.filter(device => device.storeNo === String(storeNo))

const dayOf = (text: string) => new Date(`${text.slice(0, 10)} 00:00:00`).getTime()

/** A site as the app gets it: with the days that are left of its contract. */
export function siteRecord(site: Site, now: Date) {
  const left = site.contractEndTime && Math.round((dayOf(site.contractEndTime) - new Date(now).setHours(0, 0, 0, 0)) / day)
  return { ...site, chargeStartTime: left }
}

const stateClasses: Record<string, string[]> = {
  0: ['201', '301', '302', '303', '401', '501', '502'],
  1: ['601'],
  2: ['602'],
  3: ['999'],
}

/** The running contract first, then those before it, a year each. */
function contractsOf(site: Site) {
  if (!site.contractEndTime) return []
  const end = new Date(dayOf(site.contractEndTime))
  const years = Math.min(3, Math.max(1, Math.ceil((end.getTime() - dayOf(site.openTime)) / (365 * day))))
  const dateOf = (back: number, days = 0) => timeText(new Date(end.getFullYear() - back, end.getMonth(), end.getDate() + days)).slice(0, 10)
  const now = { 602: '暂停服务', 999: '停止' }[site.processNode] ?? (end.getTime() < Date.now() ? '已到期' : '服务中')
  return Array.from({ length: years }, (_, back) => ({
    contractNo: `HT${site.storeNo.slice(2)}${back ? `-${years - back}` : ''}`,
    storeNo: site.storeNo,
    startTime: dateOf(back + 1, 1),
    endTime: dateOf(back),
    status: back ? '已结束' : now,
    createTime: `${dateOf(back + 1, -9)} 10:20:00`,
    unServiceDays: !back && site.processNode === '602' ? 16 : 0,
    unServiceAmount: !back && site.processNode === '602' ? 157.8 : 0,
  }))
}

export const methods: Methods = {
  storefront_query_app_queryMyStoreList: {
    answer({ desc, page, pageSize, keyWord, type, startTime, endTime, storefrontType }, { state, account, now }) {
      const nodes = type === '' || type === undefined ? undefined : stateClasses[String(type)]
      const types = String(storefrontType ?? '').split(',').filter(Boolean)
      const from = startTime ? dayOf(dayText(startTime)) : -Infinity
      const until = endTime ? dayOf(dayText(endTime)) : Infinity
      const found = state.sites.filter(site => holds(keyWord, site.storeNo, site.storeName)
        && (!isCustomer(account) || site.accId === account.accId)
        && (!nodes || nodes.includes(site.processNode))
        && (!types.length || types.includes(site.storeType))
        && (!(startTime || endTime) || (!!site.contractEndTime && dayOf(site.contractEndTime) >= from && dayOf(site.contractEndTime) <= until)))
      // The contract that ends first, those without one last; else the site that was opened last.
      const rows = found.toSorted(desc === 'startTime'
        ? (one, other) => (one.contractEndTime || '9').localeCompare(other.contractEndTime || '9')
        : (one, other) => other.openTime.localeCompare(one.openTime))
      return { list: pageOf(rows, page, pageSize).map(site => siteRecord(site, now)), count: rows.length }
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
        const key = [model, category, newOrOld].join()
        groups.set(key, { model, category, newOrOld, quantity: quantity + (groups.get(key)?.quantity ?? 0) })
      }
      return [...groups.values()]
    },
  },

  /** What the next contract of a site is designed from. */
  storefront_app_queryDesignInfo: {
    answer({ storeNo, contractNo }, { state }) {
      const site = state.sites.find(site => site.storeNo === String(storeNo) || (contractNo && contractsOf(site).some(contract => contract.contractNo === String(contractNo)))) ?? refuse(404, '网点不存在')
      const [contract] = contractsOf(site)
      const { taxKind, taxIdNo } = customerOfSite(state, site) ?? {}
      return { design: { ...contract, storeNo: site.storeNo, storeName: site.storeName, taxKind, taxIdNo }, info: site, device: siteDevicesOf(state, site.storeNo) }
    },
  },

  storefront_info_contract_list: {
    answer({ storeNo }, { state }) {
      const site = findSite(state, storeNo)
      return site ? contractsOf(site) : []
    },
  },
}

export const queries: Queries = {
  storefront_type_config: () => businessTypes,
  storefront_info: ({ storeNo }, { state, now }) => siteRecord(findSite(state, storeNo) ?? refuse(404, '网点不存在'), now),
}
