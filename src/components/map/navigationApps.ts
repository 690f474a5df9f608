/**
 * Turns a destination into links that open it in a map app. Coordinates go in unconverted, so they
 * have to be in GCJ-02 already, while an address is escaped first wherever a link carries one.
 */
export interface Destination {
  longitude: number | string
  latitude: number | string
  address: string
}

/** Building numbers such as "3#" would otherwise cut the address short in the map app. */
const within = (address: string) => encodeURI(address).replaceAll('#', '%23').replaceAll('&', '%26')

/**
 * The test compares the links by position, so a new or moved entry changes its expectations too.
 */
export const navigationApps = [
  {
    name: '腾讯地图',
    tone: 'primary',
    link: ({ latitude, longitude }: Destination) => `qqmap://map/geocoder?coord=${latitude},${longitude}&referer=xxx`,
  },
  {
    name: '百度地图',
    tone: 'danger',
    // Baidu takes coordinates for its own BD-09 unless coord_type says otherwise; without it the
    // marker would be shifted.
    link: ({ latitude, longitude, address }: Destination) =>
      `baidumap://map/marker?location=${latitude},${longitude}&title=${within(address)}&coord_type=gcj02&src=andr.baidu.openAPIdemo`,
  },
  {
    name: '高德地图',
    tone: 'good',
    link: ({ latitude, longitude, address }: Destination) =>
      `androidamap://viewMap?sourceApplication=appname&poiname=${within(address)}&lat=${latitude}&lon=${longitude}&dev=0`,
  },
] as const

/** The map of the iPhone itself. */
export const systemMapLink = ({ latitude, longitude, address }: Destination) =>
  `maps://?ll=${latitude},${longitude}&q=${within(address)}`
