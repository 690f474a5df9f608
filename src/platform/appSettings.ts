import { registerPlugin } from '@capacitor/core'
import { toast } from '@/platform/overlays/dialogs'
import { isNative, os } from './os'

const module = registerPlugin<{ gotoAppPermissionSetting(): Promise<void> }>('PermissionUtil', {
  web: { gotoAppPermissionSetting: async () => toast('请在浏览器的网站设置中更改权限') },
})

/** The app's own page in the phone's settings, where its permissions are changed. Only Android needs the module for it. */
export function openAppSettings() {
  if (isNative && os === 'ios') location.href = 'app-settings:'
  else module.gotoAppPermissionSetting().catch(() => toast('请打开手机的【设置】-【应用】-【汐棠云】更改权限', { ms: 4000 }))
}
