import ScanCard from './ScanCard.vue'
import { openCard } from '@/platform/overlays/dialogs'

export type Scanned =
  /** what the code says, perhaps nothing */
  | { text: string }
  /** the user would rather type it */
  | { typing: true }

/** Reads a QR code with the camera; ends with nothing when the user leaves. */
export const scanCode = () => openCard<Scanned>(ScanCard, {}, { place: 'bottom' })
