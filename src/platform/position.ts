import { Geolocation } from '@capacitor/geolocation'
import gcoord from 'gcoord'
import { getText } from './http'

interface PlaceAddress {
  province: string
  city: string
  district: string
  poiName: string
  street: string
  streetNum: string
}

interface Position {
  longitude: number
  latitude: number
  /** metres that it may be beside the truth */
  accuracy: number
  address?: Partial<PlaceAddress>
}

/** The phone's place as satellites tell it, in WGS-84. Throws when there is none within ten seconds. */
export async function satellitePosition(): Promise<Position> {
  let timer = 0
  const late = new Promise<never>((_, reject) => {
    timer = window.setTimeout(() => reject(new Error('no position in time')), 10_000)
  })
  try {
    const { coords } = await Promise.race([Geolocation.getCurrentPosition({ enableHighAccuracy: true, timeout: 10_000 }), late])
    return { longitude: coords.longitude, latitude: coords.latitude, accuracy: coords.accuracy }
  } finally {
    clearTimeout(timer)
  }
}

/** The phone's place on Chinese maps, in GCJ-02. */
export async function mapPosition(): Promise<Position> {
  const { longitude, latitude, accuracy } = await satellitePosition()
  const [x, y] = gcoord.transform([longitude, latitude], gcoord.WGS84, gcoord.GCJ02)
  return { longitude: x, latitude: y, accuracy }
}

/** The same with its address, where the address service answers. */
export async function currentPosition(): Promise<Position> {
  const place = await mapPosition()
  return { ...place, address: await addressOf(place.longitude, place.latitude) }
}

/** Address of a place in GCJ-02. */
export async function addressOf(longitude: number, latitude: number): Promise<Partial<PlaceAddress> | undefined> {
  const service = import.meta.env.VITE_PLACE_ADDRESS
  if (!service) return undefined
  try {
    return JSON.parse(await getText(`${service}?longitude=${longitude}&latitude=${latitude}`, 3000))
  } catch {
    return undefined
  }
}

export const addressText = ({ province, city, district, poiName, street, streetNum }: Partial<PlaceAddress> = {}) =>
  [province, city, district, poiName, street, streetNum].join('')
