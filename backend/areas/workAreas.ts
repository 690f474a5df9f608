/** A patch of the city that a team looks after. Positions are GCJ-02 throughout. */
export interface WorkArea {
  spaceId: string
  spaceName: string
  /**
   * Corner points in order around the patch, as named fields; the table below keeps the same
   * points as pairs with the longitude first.
   */
  area: { lat: number; lng: number }[]
}

// Name, east-west or north-south, its latitude or longitude, where it begins and ends on the other axis
type Street = [name: string, runs: 'ew' | 'ns', at: number, from: number, to: number]

/**
 * The compact form in which the table is written. Corners are [longitude, latitude] and follow the
 * outline without repeating the first one at the end; `district` becomes part of every address
 * made in the patch.
 */
interface Patch {
  id: string
  name: string
  district: string
  corners: [number, number][]
  streets: Street[]
}

/**
 * Order carries meaning here: `addressIn` takes a position in this list, not an id, so 0 is '501'
 * and 4 is '505'. Streets too are picked by position, so adding or moving one changes the
 * addresses that come out for the same turn.
 */
const patches: Patch[] = [
  {
    id: '501', name: '武林工作区', district: '下城区',
    corners: [[120.147, 30.264], [120.168, 30.262], [120.178, 30.272], [120.175, 30.289], [120.149, 30.290]],
    streets: [
      ['体育场路', 'ew', 30.2734, 120.151, 120.175], ['朝晖路', 'ew', 30.2828, 120.153, 120.174], ['文晖路', 'ew', 30.2871, 120.151, 120.174],
      ['环城北路', 'ew', 30.2772, 120.151, 120.174], ['武林路', 'ns', 120.1572, 30.265, 30.276], ['中山北路', 'ns', 120.1664, 30.2645, 30.287],
      ['河东路', 'ns', 120.1701, 30.269, 30.288], ['凤起路', 'ew', 30.2668, 120.150, 120.170],
    ],
  },
  {
    id: '502', name: '西湖工作区', district: '西湖区',
    corners: [[120.106, 30.250], [120.145, 30.246], [120.147, 30.264], [120.149, 30.290], [120.110, 30.288]],
    streets: [
      ['文三路', 'ew', 30.2765, 120.111, 120.146], ['文二路', 'ew', 30.2826, 120.111, 120.146], ['天目山路', 'ew', 30.2691, 120.110, 120.145],
      ['教工路', 'ns', 120.1389, 30.268, 30.287], ['学院路', 'ns', 120.1318, 30.269, 30.287], ['古翠路', 'ns', 120.1254, 30.266, 30.287],
      ['万塘路', 'ns', 120.1192, 30.268, 30.286], ['丰潭路', 'ns', 120.1125, 30.266, 30.286], ['曙光路', 'ew', 30.2602, 120.122, 120.143],
    ],
  },
  {
    id: '503', name: '拱墅工作区', district: '拱墅区',
    corners: [[120.112, 30.291], [120.149, 30.291], [120.175, 30.290], [120.172, 30.330], [120.120, 30.334]],
    streets: [
      ['莫干山路', 'ns', 120.1302, 30.293, 30.330], ['湖墅南路', 'ns', 120.1451, 30.293, 30.305], ['上塘路', 'ns', 120.1556, 30.293, 30.328],
      ['大关路', 'ew', 30.3052, 120.141, 120.166], ['登云路', 'ew', 30.3149, 120.123, 120.151], ['和睦路', 'ew', 30.2991, 120.121, 120.138],
      ['石祥路', 'ew', 30.3271, 120.124, 120.169], ['金华路', 'ns', 120.1383, 30.306, 30.327], ['沈半路', 'ns', 120.1624, 30.308, 30.329],
    ],
  },
  {
    id: '504', name: '上城工作区', district: '上城区',
    corners: [[120.150, 30.228], [120.196, 30.234], [120.201, 30.258], [120.168, 30.261], [120.148, 30.262]],
    streets: [
      ['延安路', 'ns', 120.1617, 30.240, 30.259], ['解放路', 'ew', 30.2490, 120.160, 120.193], ['庆春路', 'ew', 30.2562, 120.160, 120.195],
      ['中山中路', 'ns', 120.1681, 30.238, 30.258], ['河坊街', 'ew', 30.2409, 120.158, 120.175], ['平海路', 'ew', 30.2524, 120.159, 120.170],
      ['望江路', 'ew', 30.2378, 120.172, 120.193], ['秋涛路', 'ns', 120.1899, 30.236, 30.256], ['清泰街', 'ew', 30.2454, 120.166, 120.193],
      ['江城路', 'ns', 120.1768, 30.236, 30.254],
    ],
  },
  {
    id: '505', name: '滨江工作区', district: '滨江区',
    corners: [[120.154, 30.182], [120.214, 30.178], [120.222, 30.212], [120.190, 30.224], [120.158, 30.214]],
    streets: [
      ['江南大道', 'ew', 30.2052, 120.163, 120.214], ['滨安路', 'ew', 30.1873, 120.162, 120.211], ['滨盛路', 'ew', 30.2121, 120.166, 120.207],
      ['长河路', 'ns', 120.1812, 30.184, 30.213], ['江汉路', 'ns', 120.2062, 30.184, 30.210], ['网商路', 'ew', 30.1924, 120.170, 120.201],
      ['火炬大道', 'ns', 120.1948, 30.184, 30.212], ['滨康路', 'ew', 30.1833, 120.166, 120.208],
    ],
  },
]

/** Where a street runs, from its western or southern end. */
export const streets = patches.flatMap(({ id, streets: all }) => all.map(([name, runs, at, from, to]) => ({
  area: id,
  name,
  runs,
  ends: [from, to].map((along): [number, number] => (runs === 'ew' ? [along, at] : [at, along])) as [[number, number], [number, number]],
})))

/**
 * Builds new objects on every call, so a caller that changes its areas leaves the table as it is.
 */
export const workAreas = (): WorkArea[] => patches.map(({ id, name, corners }) => ({
  spaceId: id,
  spaceName: name,
  area: corners.map(([lng, lat]) => ({ lat, lng })),
}))

/** Scatters 0 to 1 evenly, and always alike for the same numbers. */
export function scatter(turn: number, salt = 0) {
  // `Math.imul` keeps the products within 32 bits. The offsets keep turn 0 and salt 0 from
  // multiplying to plain zeros.
  let mixed = Math.imul(turn + 1, 0x9e3779b1) ^ Math.imul(salt + 7, 0x85ebca6b)
  // A product carries bits only upwards, so each shift folds the high bits back onto the low ones
  // before the next multiplication.
  mixed = Math.imul(mixed ^ (mixed >>> 15), 0x2c1b3ce1)
  mixed = Math.imul(mixed ^ (mixed >>> 12), 0x297a2d39)
  // `>>> 0` drops the sign, and the division by 2 ** 32 gives at least 0 and always less than 1.
  // `pickBy` relies on that upper bound.
  return ((mixed ^ (mixed >>> 15)) >>> 0) / 2 ** 32
}

/**
 * With 8 items and a scatter of 0.5 the index is 4; it never reaches the length. An empty list
 * gives undefined, which the type does not show.
 */
export const pickBy = <Item>(items: readonly Item[], turn: number, salt: number) => items[Math.floor(scatter(turn, salt) * items.length)]

/** An address in a work area, and where it lies: house numbers grow along the street. */
export function addressIn(area: number, turn: number) {
  const { district, streets } = patches[area]
  // Salt 1 draws the street and salt 2 the house number, so the two vary separately although both
  // come from the same turn.
  const [street, runs, at, from, to] = pickBy(streets, turn, 1)
  const number = 1 + Math.floor(scatter(turn, 2) * 680)
  // Number 340 is half of 680: on 体育场路, from 120.151 to 120.175, it lies at 120.163.
  const along = from + (to - from) * (number / 680)
  // Odd numbers lie north of an 'ew' street or east of an 'ns' one, even numbers on the opposite
  // side: 340 at 30.2734 moves to 30.2731.
  const beside = at + (number % 2 ? 0.0003 : -0.0003)
  const [x, y] = runs === 'ew' ? [along, beside] : [beside, along]
  return { street, address: `浙江省杭州市${district}${street}${number}号`, x: x.toFixed(6), y: y.toFixed(6) }
}
