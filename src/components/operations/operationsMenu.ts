import type { Component } from 'vue'
import IconSites from '~icons/tabler/building-store'
import IconApprovals from '~icons/tabler/checklist'
import IconPayments from '~icons/tabler/cash'
import IconSingle from '~icons/tabler/receipt'
import IconContracts from '~icons/tabler/file-search'
import IconOpen from '~icons/tabler/home-plus'
import IconMaintain from '~icons/tabler/edit'
import IconResume from '~icons/tabler/player-play'
import IconStop from '~icons/tabler/player-pause'
import IconChange from '~icons/tabler/device-cctv'
import IconParts from '~icons/tabler/package'
import { hasRight } from '@/common/server/session'
import { toast } from '@/platform/overlays/dialogs'
import { storage } from '@/platform/storage/storage'

export interface MenuTile {
  title: string
  icon: Component
  /** under `/pages/` */
  page: string
  /** the count of waiting documents that marks it */
  count?: string
  /** opens only with this right */
  right?: string
}

export interface MenuSection {
  name: string
  tone: 'primary' | 'warn' | 'good'
  tiles: MenuTile[]
}

const centre = 'operateCenter/'

export const operationsMenu: MenuSection[] = [
  {
    name: '流程信息',
    tone: 'primary',
    tiles: [
      { title: '网点列表', icon: IconSites, page: 'applicationCenter/user/networkList', count: 'storeList', right: '250411' },
      { title: '审批列表', icon: IconApprovals, page: `${centre}approveList`, count: 'orderApprove' },
    ],
  },
  {
    name: '合同相关',
    tone: 'warn',
    tiles: [
      { title: '合同付款', icon: IconPayments, page: `${centre}toBePaidList`, count: 'contractPay' },
      { title: '零星收款', icon: IconSingle, page: `${centre}toBePaidListQVFK` },
      { title: '合同查询', icon: IconContracts, page: `${centre}contractSearchList` },
    ],
  },
  {
    name: '运营服务',
    tone: 'good',
    tiles: [
      { title: '网点开通', icon: IconOpen, page: `${centre}outletsOpened`, count: 'storeOpen' },
      { title: '信息维护', icon: IconMaintain, page: `${centre}infoMaintenance` },
      { title: '重服申请', icon: IconResume, page: `${centre}RepeatApplication/RepeatList`, count: 'reServiceApply' },
      { title: '停服申请', icon: IconStop, page: `${centre}pauseSevrice/pauseSevrice`, count: 'stopServiceApply' },
      { title: '设备变更', icon: IconChange, page: `${centre}devChange/addChangeList`, count: 'deviceChange' },
      { title: '辅料申请', icon: IconParts, page: `${centre}accessoriesApplyList`, count: 'auxApply' },
    ],
  },
]

/** The menu as it slides over other tab pages: two titles differ, and sites are not maintained from there. */
const otherTitles: Record<string, string> = { 审批列表: '主管审批', 零星收款: '零星付款' }
export const quickMenu: MenuSection[] = operationsMenu.map((section) => ({
  ...section,
  tiles: section.tiles.filter(({ title }) => title !== '信息维护').map((tile) => ({ ...tile, title: otherTitles[tile.title] ?? tile.title })),
}))

export const customerOrders = { title: '客户开单', page: `${centre}userBillList`, count: 'orderCreate' }

export type Counts = Record<string, unknown>

/** What the home configuration said last. Operating services are offered only to some. */
export function storedMenu(menu: MenuSection[]) {
  let counts: Counts = {}
  try {
    counts = JSON.parse(storage.get<string>('todoCounts') || '{}') || {}
  } catch {
    // Unreadable counts are as good as none.
  }
  return { counts, sections: storage.get('isShowOperateCenter') === true ? menu : menu.slice(0, 2) }
}

/** Only a count that equals nothing (0, "0" or "") takes the mark away; an unknown one leaves it. */
export function isMarked(count: string | undefined, counts: Counts) {
  if (!count) return false
  const value = counts[count]
  return value === undefined || value === null || Number(value) !== 0
}

/** The page of a tile, unless the account may not open it, which the user is told. */
export function pageOfTile({ page, right }: Pick<MenuTile, 'page' | 'right'>) {
  if (!right || hasRight(right)) return `/pages/${page}`
  toast('抱歉，您没有访问权限！')
  return undefined
}
