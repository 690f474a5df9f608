import { toast } from '@/platform/overlays/dialogs'

/** A link of another app, followed as if the user had tapped it. */
function follow(address: string) {
  const link = Object.assign(document.createElement('a'), { href: address })
  document.body.append(link)
  link.click()
  link.remove()
}

/** Hands the number to the phone's own dialler; nothing but digits and dialling signs gets there. */
export function dial(number: string) {
  follow(`tel:${number.replace(/[^\d+*#,;]/g, '').replaceAll('#', '%23')}`)
}

export async function copyText(text: string, told = '复制成功') {
  try {
    await navigator.clipboard.writeText(text)
  } catch {
    const field = Object.assign(document.createElement('textarea'), { value: text })
    document.body.append(field)
    field.select()
    document.execCommand('copy')
    field.remove()
  }
  toast(told)
}

/** Opens the app that owns the address; false when no installed app took it. */
export function openApp(address: string) {
  return new Promise<boolean>((resolve) => {
    const settle = (opened: boolean) => {
      clearTimeout(timer)
      document.removeEventListener('visibilitychange', onHidden)
      resolve(opened)
    }
    const onHidden = () => document.hidden && settle(true)
    const timer = window.setTimeout(() => settle(false), 1500)
    document.addEventListener('visibilitychange', onHidden)
    follow(address)
  })
}
