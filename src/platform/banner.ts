import { shallowRef } from 'vue'

export interface Banner {
  title: string
  text: string
  onTap: () => void
}

/** The notification that slides in from the top, as a phone's tray shows it. */
export const banner = shallowRef<Banner>()
let timer = 0

export function showBanner(next: Banner) {
  clearTimeout(timer)
  banner.value = next
  timer = window.setTimeout(hideBanner, 6000)
}

export function hideBanner() {
  banner.value = undefined
}
