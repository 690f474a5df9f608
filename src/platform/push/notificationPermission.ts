import { registerPlugin } from '@capacitor/core'

interface NotifyPermission {
  requestNotificationPermission(): Promise<{ code: number }>
  isotificationPermission(): Promise<{ code: number }>
}

// A browser's messages slide in within the app, which nobody has to allow.
const allowed = async () => ({ code: 1 })
const module = registerPlugin<NotifyPermission>('NotifyPermission', {
  web: { requestNotificationPermission: allowed, isotificationPermission: allowed },
})

const codeOf = (answer: Promise<{ code: number }>) => answer.then(({ code }) => code, () => 0)

export const requestNotificationPermission = () => codeOf(module.requestNotificationPermission())

/** 0 when the app may not post notifications. */
export const notificationState = () => codeOf(module.isotificationPermission())
