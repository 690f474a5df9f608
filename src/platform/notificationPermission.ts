import { registerPlugin } from '@capacitor/core'

interface NotificationPermission {
  request(): Promise<{ granted: boolean }>
  read(): Promise<{ granted: boolean }>
}

/** A browser needs no permission: the app draws its banners itself there. */
const allowed = { request: async () => ({ granted: true }), read: async () => ({ granted: true }) }

const system = registerPlugin<NotificationPermission>('NotificationPermission', { web: allowed })

export const requestNotificationPermission = async () => (await system.request().catch(() => ({ granted: false }))).granted

/** Whether the app may post notifications. */
export const readNotificationPermission = async () => (await system.read().catch(() => ({ granted: false }))).granted
