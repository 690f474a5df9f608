/*
 * Serves each account its grid of application tiles and stores which of them it shows. The grid is
 * chosen by account type, filtered by rights and then kept in state.tiles, where getConfig reads
 * it and saveConfig changes it. Saving touches the visibility of tiles the account already has, so
 * a client cannot add tiles.
 */
import { hasRight, type Account } from './accounts'
import type { State } from '../areas'
import { refuse, type Methods } from '../methods'

interface Tile {
  id: string
  name: string
  icon: string
  appisshow: number | string
  ishtml5: number | string
  url: string
  pageUrl: string
  index: number
  appshowindex: number
  appgroupid: string
  appgroupindex: number
}

// Id, name, icon, the right it needs or the address of its web page
type Entry = [id: string, name: string, icon: string, right?: string, url?: string]

const staffTiles: Entry[][] = [
  [
    ['busform', '业务工单', 'ywpd', '5104'],
    ['dealform', '处警工单', 'cjgd', '5304'],
    ['epcform', '工程工单', 'gcpd', '5204'],
    ['repairform', '维修工单', 'wxgd', '5404'],
    ['xjform', '巡检工单', 'xjpd', '5504'],
  ],
  [['formapplication', '派单应用', 'pdyy', '5104'], ['formhistory', '派单历史', 'pdls', '5104']],
  [
    ['user', '用户列表', 'yh'],
    ['eventhistory', '报警历史', 'bjls'],
    ['devManagement', '设备管理', 'sbgl'],
    ['defenseCircle', '联防圈', 'lfq', '', '/defenseCircleapp/homePage'],
  ],
]

const customerTiles: Entry[][] = [
  [['defence', '回控应用', 'hk'], ['videoDetailList', '视频应用', 'spyy']],
  [['eventhistory', '报警历史', 'bjls'], ['devManagement', '设备管理', 'sbgl']],
]

/**
 * Type 4 customers get the staff grid. Positions are numbered after the rights filter and so have
 * no gaps, but group numbers are taken before empty groups are dropped: an account with only
 * '2008,250411' gets a single group, with appgroupid '3'.
 */
function tilesOf(account: Account): Tile[][] {
  const groups = account.accType === 1 ? customerTiles : staffTiles
  return groups.map((group, place) => group
    .filter(([, , , right]) => !right || hasRight(account, right))
    .map(([id, name, icon, , url = ''], index) => ({
      id, name, icon: `/web/shortcuts/${icon}@3x.png`, url, pageUrl: '',
      appisshow: 1, ishtml5: url ? 1 : 0, index, appshowindex: index, appgroupid: String(place + 1), appgroupindex: place,
    }))).filter((group) => group.length)
}

export const seed = () => ({ tiles: new Map<string, Tile[][]>() })

/**
 * Builds the grid at the first request and keeps it, so that saved changes last. A right changed
 * after that does not alter the stored tiles.
 */
function tilesFor({ tiles }: State, account: Account) {
  const own = tiles.get(account.accId) ?? tilesOf(account)
  tiles.set(account.accId, own)
  return own
}

function readConfig(frameJson: unknown): { frameXml?: { myapp?: Partial<Tile>[] } } {
  try {
    // The configuration arrives as JSON text in base64; text that does not parse ends as a 400.
    return JSON.parse(Buffer.from(String(frameJson), 'base64').toString('utf8'))
  } catch {
    refuse(400, '配置格式错误')
  }
}

export const methods: Methods = {
  applicationmanagement_api_getConfig: {
    answer: (_, { state, account }) => ({
      myConfig: {
        frameId: `9${account.accId}`,
        frameParam1: '',
        frameType: '1',
        frameWorkid: account.accId,
        frameXml: { myapp: tilesFor(state, account) },
      },
    }),
  },

  applicationmanagement_api_saveConfig: {
    answer({ frameJson }, { state, account }) {
      const changed = readConfig(frameJson).frameXml?.myapp
      if (!Array.isArray(changed)) refuse(400, '配置格式错误')
      for (const tile of tilesFor(state, account).flat()) {
        // Compares the group as text, since a client may send it as a number. Tiles the client
        // leaves out stay as they are.
        const sent = changed.find(({ id, appgroupid }) => id === tile.id && String(appgroupid) === tile.appgroupid)
        if (sent?.appisshow !== undefined) tile.appisshow = sent.appisshow
      }
    },
  },

}
