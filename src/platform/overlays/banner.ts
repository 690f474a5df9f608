import { shallowRef } from 'vue'

interface Banner {
  title: string
  text: string
  /** the message's type as its sender names it */
  kind?: string
  onTap: () => void
}

let urgentRule = (_kind: string) => false
/** Which kinds arrive in red. */
export const tellUrgent = (rule: typeof urgentRule) => void (urgentRule = rule)
let wanted = () => true
/** Whether anybody may see them now. */
export const showBannersIf = (rule: typeof wanted) => void (wanted = rule)
export const isUrgent = ({ kind = '' }: Banner) => urgentRule(kind)

/** The notification that slides in from the top, as a phone's tray shows it. */
export const banner = shallowRef<Banner>()
let timer = 0

export function showBanner(next: Banner) {
  if (!wanted()) return
  clearTimeout(timer)
  banner.value = next
  timer = window.setTimeout(hideBanner, 6000)
}

export function hideBanner() {
  banner.value = undefined
}
