export interface TabItem {
  pagePath: string
  text: string
  icon: 'home' | 'circle' | 'apps' | 'mine' | 'map' | 'operations'
}

const home: TabItem = { pagePath: '/pages/index/index', text: '首页', icon: 'home' }
const circle: TabItem = { pagePath: '/pages/defenseCircle/defenseCircle', text: '联防圈', icon: 'circle' }
const map: TabItem = { pagePath: '/pages/defenseCircle/electronicMap', text: '电子地图', icon: 'map' }
const operations: TabItem = { pagePath: '/pages/operateCenter/operateCenter', text: '运营中心', icon: 'operations' }
const apps: TabItem = { pagePath: '/pages/applicationCenter/applicationCenter', text: '应用中心', icon: 'apps' }
const mine: TabItem = { pagePath: '/pages/myInfo/myInfo', text: '个人中心', icon: 'mine' }

export const tabBarLists = {
  listPerson: [home, circle, apps, mine],
  listService: [home, map, operations, apps, mine],
  listServiceOhter: [home, map, apps, mine],
  browseMode: [
    { ...home, pagePath: '/pages/browseMode/index/index' },
    { ...map, pagePath: '/pages/browseMode/map/map' },
    { ...operations, pagePath: '/pages/browseMode/operateCenter/operateCenter' },
    { ...apps, pagePath: '/pages/browseMode/applicationCenter/applicationCenter' },
    { ...mine, pagePath: '/pages/browseMode/mine/mine' },
  ],
} satisfies Record<string, TabItem[]>

const operationsRight = '250412'

/** The tabs of a signed-in account. Kinds 0 and 1 are customers, as is an account whose kind isn't known yet. */
export function tabsFor(kind: number | '', showOperate: boolean, right: string): TabItem[] {
  if (Number(kind) <= 1) return tabBarLists.listPerson
  return showOperate && right.includes(operationsRight) ? tabBarLists.listService : tabBarLists.listServiceOhter
}

/** The list that a tab page shows; the maps and the visitor pages have rules of their own. */
export function tabsOfPage(path: string, kind: number | '', showOperate: boolean, right: string): TabItem[] {
  if (path.startsWith('/pages/browseMode/')) return tabBarLists.browseMode
  if (path === circle.pagePath) return tabBarLists.listPerson
  if (path === operations.pagePath) {
    return Number(kind) <= 1 || showOperate ? tabBarLists.listService : tabBarLists.listServiceOhter
  }
  if (path === map.pagePath && Number(kind) <= 1) return tabBarLists.listService
  return tabsFor(kind, showOperate, right)
}

/** Staff give their consent before the map and the operations centre open for the first time. */
export const isGatedTab = (from: string, tab: TabItem, kind: number | '') =>
  Number(kind) > 1 && [home, apps, mine].some(({ pagePath }) => pagePath === from) && (tab.icon === 'map' || tab.icon === 'operations')
