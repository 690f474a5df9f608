/*
 * Makes up the sample sites and the devices installed at them. `sampleSites` turns the
 * hand-written `namedSites` into records first and then fills up with invented ones; both go
 * through `siteWith`. A site's position in that sequence, its `turn`, drives its number, phone,
 * dates and equipment. `devicesOf` therefore has to be given the same overall `turn` as the site,
 * since it tells named sites from invented ones by it. Dates are set relative to today, which
 * keeps contracts near their end whenever the data is made.
 */
import { daysFromNow } from './days'
import { businessName, personName } from './names'
import { addressIn, scatter, type WorkArea } from './workAreas'

/** A shop or office under contract. */
export interface Site {
  id: string
  storeNo: string
  storeName: string
  /** '1' a shop of a chain */
  contractType: string
  /** 201, 301 … 502 opening, 601 in service, 602 paused, 999 stopped */
  processNode: string
  /**
   * One of the `storeType` values in `businessTypes`.
   */
  storeType: string
  storeAddress: string
  /**
   * Longitude in degrees, as text with six decimals; `storeGpsy` is the latitude.
   */
  storeGpsx: string
  storeGpsy: string
  storeTel: string
  storeContacts: string
  workspaceId: string
  workspaceName: string
  /**
   * Empty, like `contractEndTime`, until the site has gone into service.
   */
  openTime: string
  contractEndTime: string
  companyName: string
  companyCode: string
  warehouseId: string
  warehouseName: string
  isRent: number
  /** The customer's account, if it has one. */
  accId: string
}

/** What was installed at a site. */
export interface SiteDevice {
  deviceId: string
  /**
   * The `storeNo` of the site, which is how its devices are found.
   */
  storeNo: string
  model: string
  deviceModel: string
  category: string
  warehouseCategoryName: string[]
  productName: string
  productNo: string
  quantity: number
  /**
   * '新' for new or '旧' for used; the grouped device list keeps the two apart.
   */
  newOrOld: string
  isRent: number
  /** 1 host, 2 recorder, 3 camera, 4 cloud camera, 0 other */
  isMain: number
  /**
   * The number of the alarm host on the host's own row, empty on the others.
   */
  devPlantId: string
  serialNo: string
}

/** `enableRentDevice` 0: only the customer's own devices; `enableVirtualHost` "1": a design may do without a host of its own. */
export const businessTypes = [
  { storeType: 'storefront', storeTypeName: '报警运营', enableRentDevice: 1, enableVirtualHost: '0', leadingWords: '安装报警主机与探测器，由中心全天值守并派员处警。' },
  { storeType: 'isc', storeTypeName: 'ISC视频接入', enableRentDevice: 1, enableVirtualHost: '1', leadingWords: '客户已有的监控平台接入中心，按需复核画面。' },
  { storeType: 'ezviz', storeTypeName: '萤石值守', enableRentDevice: 0, enableVirtualHost: '1', leadingWords: '客户自己的萤石摄像机，由中心看护并通知。' },
  { storeType: 'cloudVisual', storeTypeName: '云眸值守', enableRentDevice: 1, enableVirtualHost: '0', leadingWords: '多门店云端视频，由中心定时巡检。' },
]

/** Offices and warehouses have their own cameras watched, everybody else has an alarm host. */
const serviceFor = (trade: number) => businessTypes[{ 6: 1, 7: 3 }[trade] ?? 0].storeType

// Name, street, work area, trade, process node, customer's account, contact
export const namedSites: [string, string, number, number, string, string, string][] = [
  ['锦绣便利店（武林店）', '下城区体育场路288号', 0, 1, '601', '1001', '陈美玲'],
  ['林记茶餐厅（延安路店）', '上城区延安路236号', 0, 2, '601', '1006', '林国栋'],
  ['林记茶餐厅（文三路店）', '西湖区文三路478号', 1, 2, '601', '1006', '林晓燕'],
  ['林记茶餐厅（江南大道店）', '滨江区江南大道588号', 4, 2, '601', '1006', '黄志明'],
  ['林记茶餐厅（大关店）', '拱墅区大关路96号', 2, 2, '602', '1006', '林晓燕'],
  ['周福珠宝（湖滨店）', '上城区平海路124号', 3, 3, '601', '', '周福生'],
  ['翠缘玉器行', '上城区河坊街171号', 3, 3, '601', '', '许翠兰'],
  ['康宁大药房（莫干山路店）', '拱墅区莫干山路789号', 2, 5, '601', '', '方卫东'],
  ['康宁大药房（教工路店）', '西湖区教工路155号', 1, 5, '601', '', '方卫东'],
  ['云杉服饰工作室', '下城区凤起路398号', 0, 4, '601', '', '何云杉'],
  ['老街口面馆', '上城区中山中路215号', 3, 2, '601', '', '沈长根'],
  ['每日鲜生活超市（古墩路店）', '西湖区古墩路701号', 1, 1, '601', '', '邵佳'],
  ['每日鲜生活超市（长河店）', '滨江区长河路351号', 4, 1, '601', '', '邵佳'],
  ['钱江律师事务所', '上城区庆春路118号嘉德广场12楼', 3, 6, '601', '', '蒋文博'],
  ['启明星少儿美术中心', '西湖区天目山路226号', 1, 6, '502', '', '俞静'],
  ['速达物流拱墅仓', '拱墅区石祥路59号3号库', 2, 7, '601', '', '鲁大勇'],
  ['西溪书房', '西湖区文二西路683号', 1, 4, '601', '', '叶书涵'],
  ['金禾烟酒商行', '拱墅区湖墅南路186号', 2, 1, '601', '', '金永康'],
  ['星光眼镜（西城店）', '西湖区丰潭路380号银泰城负一层B1-26号铺', 1, 4, '601', '', '徐莉'],
  ['滨江智造产业园一号门岗及配电房', '滨江区滨安路1180号', 4, 6, '601', '', '童建军'],
  ['阿强数码维修', '下城区教场路29号', 0, 4, '999', '', '吕强'],
  ['花间集花店', '上城区解放路85号', 3, 4, '601', '', '夏雨荷'],
  ['和睦社区卫生服务站', '拱墅区和睦路26号', 2, 5, '501', '', '杜海燕'],
  ['江边咖啡', '滨江区闻涛路1299号', 4, 2, '601', '', '顾晨'],
  ['锦绣便利店（朝晖店）', '下城区朝晖路179号', 0, 1, '401', '1001', '陈美玲'],
]

/** The one site whose order has no devices to check. */
const siteWithoutDevices = 23

/**
 * Named and invented sites together: with 25 named ones, 275 are invented.
 */
const siteCount = 300

/** The made-up sites begin with a dozen that are built and wait for their opening. */
function nodeOf(turn: number) {
  // `turn` counts the invented sites from 0 here. Even ones get '501' and odd ones '502', both of
  // which satisfy `awaitsOpening`.
  if (turn < 12) return turn % 2 ? '502' : '501'
  // Turns 12 to 25 run through the earlier stages: turn 12 leaves remainder 2 and gets '302', turn
  // 14 gets '401'.
  if (turn < 26) return ['201', '301', '302', '303', '401'][turn % 5]
  const chance = scatter(turn, 41)
  // The order of the tests matters: 0.03 is paused, 0.08 is stopped, and from 0.12 up the site is
  // in service.
  return chance < 0.05 ? '602' : chance < 0.12 ? '999' : '601'
}

/** Before that there is a design, but nothing on site. */
export const isBuilt = ({ processNode }: Site) => Number(processNode) > 400
/** Equipped, and not in service yet. */
export const awaitsOpening = ({ processNode }: Site) => Number(processNode) > 400 && Number(processNode) < 600

/**
 * Spreads points around the middle of a work area, taken as the mean of its corners. Each turn
 * moves on by 2.4 radians, and the distance steps through six values from 0.003 to 0.010 degrees,
 * so neighbours in the list do not land on one spot. Turn 7 has remainder 1 and a reach of 0.0044.
 * Nothing keeps a point inside the outline of a very small area.
 */
export function placeIn({ area }: WorkArea, turn: number) {
  const middle = (key: 'lat' | 'lng') => area.reduce((sum, corner) => sum + corner[key], 0) / area.length
  const angle = turn * 2.4
  const reach = 0.003 + (turn % 6) * 0.0014
  return {
    x: (middle('lng') + Math.cos(angle) * reach * 1.15).toFixed(6),
    y: (middle('lat') + Math.sin(angle) * reach).toFixed(6),
  }
}

/**
 * Eleven digits: '13', a digit from 5 to 9, and eight more. From turn 31 on the sum has nine
 * digits, and `slice` keeps the last eight so that the length stays the same.
 */
export const phone = (turn: number) => `13${5 + (turn % 5)}${String(58127031 + turn * 1370417).slice(-8)}`

// Number, category, model, pieces, kind as in `isMain`; the last two only at the made-up sites
const equipment: [string, string, string, number, number][] = [
  ['AP-H32', '报警主机', '网络报警主机 32防区', 1, 1],
  ['AP-IR2', '红外探测器', '双鉴红外探测器', 3, 0],
  ['AP-MC1', '门磁', '卷帘门门磁', 2, 0],
  ['AP-D400', '摄像机', '400万半球摄像机', 2, 3],
  ['AP-EB1', '紧急按钮', '有线紧急按钮', 1, 0],
  ['AP-S1', '声光警号', '室内声光警号', 1, 0],
  ['AP-R8', '硬盘录像机', '8路网络硬盘录像机', 1, 2],
  ['AP-PT2', '云摄像机', '云台摄像机', 1, 4],
]
/**
 * Named sites choose among this many entries from the top of `equipment`, so the order of that
 * table matters.
 */
const usualEquipment = 6

function siteWith(turn: number, own: Pick<Site, 'storeName' | 'processNode' | 'storeType' | 'storeAddress' | 'storeGpsx' | 'storeGpsy' | 'storeContacts' | 'accId'>, area: WorkArea, opened: number, ends: number): Site {
  // Paused and stopped sites count as well, as they were in service once and keep their opening
  // and contract dates.
  const isOpen = Number(own.processNode) > 600
  // `id` and `storeNo` both grow with `turn`, so a repeated `turn` would give two sites the same
  // number. `contractType` is read from the name: full-width brackets ending in 店, as in
  // 林记茶餐厅（大关店）, mark a shop of a chain.
  return {
    id: String(3001 + turn),
    storeNo: `HZ${2024001 + turn}`,
    ...own,
    contractType: /（.+店）/.test(own.storeName) ? '1' : '0',
    storeTel: phone(turn),
    workspaceId: area.spaceId,
    workspaceName: area.spaceName,
    openTime: isOpen ? daysFromNow(opened, 10, turn % 60) : '',
    contractEndTime: isOpen ? daysFromNow(ends, 23, 59) : '',
    companyName: '安平安防服务有限公司',
    companyCode: '301',
    warehouseId: '801',
    warehouseName: '杭州中心仓',
    isRent: turn % 3 === 1 ? 1 : 0,
  }
}

export function sampleSites(areas: WorkArea[]) {
  const named = namedSites.map(([storeName, street, area, type, processNode, accId, storeContacts], turn) => {
    const { x, y } = placeIn(areas[area], turn)
    // The last two arguments are days from today. Site 0 opened 700 days ago and site 24 opened
    // 148 days ago. Turns 7, 15 and 23 have a contract that ran out 12 days ago; the others end 30
    // + 17 × turn days ahead, so turn 3 has 81 days left.
    return siteWith(turn, {
      storeName, processNode, storeContacts, accId, storeType: serviceFor(type), storeAddress: `浙江省杭州市${street}`, storeGpsx: x, storeGpsy: y,
    }, areas[area], -700 + turn * 23, turn % 8 === 7 ? -12 : 30 + turn * 17)
  })
  const made = Array.from({ length: siteCount - named.length }, (_, turn) => {
    const area = Math.floor(scatter(turn, 42) * areas.length)
    // Trades run from 1 to 7, as in `namedSites`. `serviceFor` gives 'isc' for 6, 'cloudVisual'
    // for 7 and 'storefront' for the rest, so no sample site gets 'ezviz'.
    const type = 1 + Math.floor(scatter(turn, 43) * 7)
    const { street, address, x, y } = addressIn(area, turn)
    // Goes on counting after the named sites, which keeps the numbers unique, while stage, name
    // and contact use the count from 0. With `scatter` between 0 and 1, a site opened at least 40
    // days ago, and its contract may have ended up to 25 days ago.
    return siteWith(named.length + turn, {
      storeName: businessName(type, street, turn), processNode: nodeOf(turn), storeContacts: personName(turn), accId: '', storeType: serviceFor(type),
      storeAddress: address, storeGpsx: x, storeGpsy: y,
    }, areas[area], -40 - Math.floor(scatter(turn, 44) * 1100), Math.floor(scatter(turn, 45) * 420) - 25)
  })
  return { named, made }
}

/** What was installed at a site whose first alarm host has this number. */
export function devicesOf(site: Site, turn: number, hostNumber: string): SiteDevice[] {
  // The position is counted from 0, so this is the 24th entry of `namedSites`.
  if (turn === siteWithoutDevices) return []
  const isNamed = turn < namedSites.length
  // A named site has the host and the infrared detectors for certain and lacks exactly one of the
  // next four kinds: turn 0 has no panic button (place 4), turn 1 no camera (place 3). Invented
  // sites get the whole table. The `place` in `map` is counted after the filter, so device ids run
  // on without gaps: site 3001 has 30011, 30012 and so on.
  return equipment
    .filter((_, place) => !isNamed || (place < usualEquipment && (place < 2 || (turn + place) % 4 !== 0)))
    .map(([productNo, category, model, quantity, isMain], place) => ({
      deviceId: `${site.id}${place + 1}`,
      storeNo: site.storeNo,
      model,
      deviceModel: model,
      category,
      warehouseCategoryName: ['安防设备', category],
      productName: model,
      productNo,
      quantity,
      newOrOld: (turn + place) % 5 === 4 ? '旧' : '新',
      isRent: site.isRent,
      isMain,
      devPlantId: isMain === 1 ? hostNumber : '',
      serialNo: `SN${site.id}${place + 1}08`,
    }))
}
