import { isPhone } from '@/common/format/checks'

/** For `paste`: a mobile number copied with blanks, hyphens or its country code goes in as it is needed; anything else is pasted as usual. */
export function pastePhone(event: ClipboardEvent) {
  const text = event.clipboardData?.getData('text') ?? ''
  const phone = text.replace(/[^\d+]/g, '').replace(/^(\+|00)?86(?=1\d{10}$)/, '')
  if (!isPhone(phone)) return
  event.preventDefault()
  const field = event.target as HTMLInputElement
  field.value = phone
  field.dispatchEvent(new Event('input', { bubbles: true }))
}
