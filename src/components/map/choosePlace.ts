import { openCard } from '@/platform/overlays/dialogs'
import PlacePicker from './PlacePicker.vue'

export interface ChosenPlace {
  address: string
  longitude: number
  latitude: number
}

/** Lets the user point at a place on the map, beginning at `start` or where the phone is. */
export const choosePlace = (start?: { longitude: number | string; latitude: number | string }) =>
  openCard<ChosenPlace>(PlacePicker, { longitude: Number(start?.longitude) || 0, latitude: Number(start?.latitude) || 0 }, { place: 'bottom' })
