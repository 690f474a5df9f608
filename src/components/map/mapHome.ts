import type { Point } from '@/common/distance'

const [longitude = 0, latitude = 0] = import.meta.env.VITE_MAP_CENTRE.split(',').map(Number)

/** Where a map begins while nobody knows where the phone is. */
export const mapHome: Point = { longitude, latitude }
