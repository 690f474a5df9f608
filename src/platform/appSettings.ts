import { registerPlugin } from '@capacitor/core'
import { toast } from './dialogs'

const module = registerPlugin<{ gotoAppPermissionSetting(): Promise<void> }>('PermissionUtil', {
  web: { gotoAppPermissionSetting: async () => toast('请在浏览器的网站设置中更改权限') },
})

/** The app's own page in the phone's settings, where its permissions are changed. */
export const openAppSettings = () =>
  void module.gotoAppPermissionSetting().catch((error) => console.warn('settings did not open', error))
