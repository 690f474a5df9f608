export interface Point {
  longitude: number
  latitude: number
}

/** A stored position; one that is missing or zero says nothing. */
export function pointOf(longitude: unknown, latitude: unknown): Point | undefined {
  const point = { longitude: Number(longitude), latitude: Number(latitude) }
  return point.longitude && point.latitude ? point : undefined
}

const earthRadius = 6378.137
const radians = (degrees: number) => (degrees * Math.PI) / 180

/** The way as the crow flies, to four decimals. */
export function kilometres(from: Point, to: Point) {
  const [one, other] = [radians(from.latitude), radians(to.latitude)]
  const across = Math.sin((one - other) / 2) ** 2
    + Math.cos(one) * Math.cos(other) * Math.sin(radians(from.longitude - to.longitude) / 2) ** 2
  return Math.round(2 * Math.asin(Math.sqrt(across)) * earthRadius * 10_000) / 10_000
}

export const distanceText = (from: Point, to: Point) => `${kilometres(from, to).toFixed(2)}km`
