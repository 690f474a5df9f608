import type { StateTone } from './stateTone'

/** A site as the server sends it. */
export interface SiteRecord {
  id?: string
  storeNo: string
  storeName?: string
  contractType?: string
  processNode?: string | number
  /** days until the contract ends, negative once it has ended */
  chargeStartTime?: string | number
  openTime?: string
  workspaceName?: string
  workspaceId?: string
  storeAddress?: string
  storeGpsx?: string | number
  storeGpsy?: string | number
  storeTel?: string
  storeContacts?: string
  storeType?: string
}

const opening: [string, StateTone] = ['开通中', 'underWay']
const nodes: Record<string, [string, StateTone]> = {
  201: opening, 301: opening, 302: opening, 303: opening, 401: opening, 501: opening, 502: opening,
  601: ['服务中', 'done'],
  602: ['暂停服务', 'waiting'],
  999: ['停止服务', 'over'],
}

/** How a site stands, by its process node; nothing for a node that the app doesn't know. */
export function siteState(node: unknown) {
  const found = nodes[String(node)]
  return found && { text: found[0], tone: found[1] }
}

/** The days of a contract in words: what comes before the number, and the number; `tone` once somebody has to act. */
export function contractDays(left: unknown): { lead: string; days: string; tone?: 'danger' | 'warn' } {
  const days = Number(left || 0)
  if (days < 0) return { lead: '合同已到期', days: String(-days), tone: 'danger' }
  return { lead: '距离合同到期还有', days: days ? String(days) : ' - ', tone: days && days <= 30 ? 'warn' : undefined }
}

const summaryKeys = ['storeNo', 'storeTel', 'storeContacts', 'storeAddress', 'storeName', 'workspaceName', 'id', 'processNode', 'storeGpsy', 'storeGpsx', 'workspaceId']

/** What a new information maintenance of the site begins with, as its page takes it. */
export const siteSummary = (site: object) => JSON.stringify(site, summaryKeys)
