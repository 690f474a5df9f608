import { App } from '@capacitor/app'
import { Device } from '@capacitor/device'
import { Network } from '@capacitor/network'
import { isNative } from './os'

declare const __APP_VERSION__: string

export const appVersion = __APP_VERSION__

export const networkType = async () => (await Network.getStatus()).connectionType

/** Brand, model and system version, as in "HUAWEI_P50_12". */
export async function phoneModel() {
  const { manufacturer, model, osVersion } = await Device.getInfo()
  return [manufacturer, model, osVersion].join('_')
}

export const lockPortrait = () =>
  (screen.orientation as ScreenOrientation & { lock?: (way: string) => Promise<void> }).lock?.('portrait-primary').catch(() => {})

/** Runs when the app comes back to the foreground. */
export function onForeground(action: () => void) {
  document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && action())
}

export const restartApp = () => location.reload()

export const quitApp = () => (isNative ? App.exitApp() : Promise.resolve())

/** The phone's own back key or gesture; in a browser its back button. */
export function onSystemBack(action: () => void) {
  if (isNative) {
    void App.addListener('backButton', action)
    return
  }
  const hold = () => history.pushState('app', '')
  if (history.state !== 'app') hold()
  addEventListener('popstate', () => {
    hold()
    action()
  })
}

/** Leaving by the back key: a phone puts the app away, a browser page stays. */
export const leaveApp = () => void (isNative && App.minimizeApp())
