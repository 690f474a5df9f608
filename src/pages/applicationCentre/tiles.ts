/** An application of the application centre, as the server keeps it. */
export interface Tile {
  id: string
  name: string
  icon: string
  appisshow: number | string
  /** 0 or empty for a screen of the app, anything else for a web page */
  ishtml5: number | string
  url: string
  pageUrl: string
  index: number | string
  appshowindex: number | string
  appgroupid: number | string
  appgroupindex: number | string
}

export interface TileConfiguration {
  frameId: unknown
  frameParam1: unknown
  frameType: unknown
  frameWorkid: unknown
  frameXml?: { myapp?: Tile[][] }
}

export const groupsOf = ({ frameXml }: TileConfiguration) => frameXml?.myapp ?? []

/** Whether the server has told groups of tiles, rather than something else. */
export function hasGroups(configuration: TileConfiguration) {
  const groups: unknown = groupsOf(configuration)
  return Array.isArray(groups) && groups.every(Array.isArray)
}

export const isShown = ({ appisshow }: Tile) => Number(appisshow) === 1

export const shownGroups = (groups: Tile[][]) => groups.map((group) => group.filter(isShown)).filter((group) => group.length)

const customerScreens: Record<string, string> = {
  回控应用: '/pages/index/defence',
  视频应用: '/pages/applicationCenter/videoDetailList?playback=1&preview=1&pushType=1',
  设备管理: '/pages/applicationCenter/devManagement/devManagement',
  报警历史: '/pages/applicationCenter/eventhistory/eventhistory',
}
const usingPosition = ['工程工单', '巡检工单', '维修工单', '业务工单', '处警工单', '联防圈']

/** Where a tap leads, and whether the user is first asked for the phone's position. */
export function tileTarget({ id, name, ishtml5, url, pageUrl }: Tile, customer: boolean) {
  if (customer) return { address: customerScreens[name] ?? pageUrl, asksPosition: false }
  const isScreen = ['0', ''].includes(String(ishtml5))
  return {
    address: isScreen ? `/pages/applicationCenter/${id}/${id}` : `/pages/myInfo/h5?url=${encodeURIComponent(url)}`,
    asksPosition: usingPosition.includes(name),
  }
}

/** Tiles of one name are shown and hidden together, whatever group they stand in. */
export const withTile = (configuration: TileConfiguration, name: string, shown: boolean): TileConfiguration => ({
  ...configuration,
  frameXml: {
    myapp: groupsOf(configuration).map((group) => group.map((tile) => (tile.name === name ? { ...tile, appisshow: shown ? 1 : 0 } : tile))),
  },
})

/**
 * The form in which the server takes a configuration: Base64 of its JSON text, all tiles in one list. It replaces
 * the stored one, so a field without a value is named as well.
 */
export function frameJson(configuration: TileConfiguration) {
  const { frameId, frameParam1, frameType, frameWorkid } = configuration
  const myapp = groupsOf(configuration).flat().map(({ index, id, appisshow, appshowindex, appgroupid, appgroupindex }) =>
    ({ index, id, appisshow, appshowindex, appgroupid, appgroupindex }))
  const whole = { frameId, frameParam1, frameType, frameWorkid, frameXml: { myapp } }
  const bytes = new TextEncoder().encode(JSON.stringify(whole, (_, value: unknown) => value ?? null))
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
}
