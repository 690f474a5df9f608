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
