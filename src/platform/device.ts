import { App } from '@capacitor/app'
import { SystemBars, SystemBarsStyle, SystemBarType } from '@capacitor/core'
import { Device } from '@capacitor/device'
import { Network } from '@capacitor/network'
import { onEdgeSwipe } from '@/platform/pages/edgeSwipe'
import { isNative, os } from './os'

declare const __APP_VERSION__: string

export const appVersion = __APP_VERSION__

export const networkType = async () => (await Network.getStatus()).connectionType

/** Brand, model and system version, as in "HUAWEI_P50_12". */
export async function phoneModel() {
  const { manufacturer, model, osVersion } = await Device.getInfo()
  return [manufacturer, model, osVersion].join('_')
}

/** Old iPhones have no `screen.orientation` at all. */
export const lockPortrait = () =>
  (screen.orientation as ScreenOrientation & { lock?: (way: string) => Promise<void> } | undefined)?.lock?.('portrait-primary').catch(() => {})

/** Android's three keys lie on the white foot of the pages; the status bar's signs are white from the start. */
export const darkenSystemKeys = () =>
  isNative && os === 'android' && SystemBars.setStyle({ bar: SystemBarType.NavigationBar, style: SystemBarsStyle.Light }).catch(() => {})

/** The keyboard takes half of the window, and may rise over the very field that it writes into. */
export function keepFieldInSight() {
  addEventListener('resize', () => {
    const field = document.activeElement
    if (field?.matches('input, textarea')) field.scrollIntoView({ block: 'nearest' })
  })
}

/** Runs when the app comes back to the foreground. */
export function onForeground(action: () => void) {
  document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && action())
}

export const restartApp = () => location.reload()

/** The phone's own back key or gesture; in a browser its back button. */
export function onSystemBack(action: () => void) {
  if (os === 'ios') onEdgeSwipe(action)
  if (isNative) {
    void App.addListener('backButton', action)
    return
  }
  // A browser leaves out entries that were made without a touch, so a touch lays in a stock of them.
  const stock = () => {
    while (at < 8) history.pushState(++at, '')
  }
  let at = Number(history.state) || 0
  stock()
  addEventListener('click', stock, { capture: true })
  addEventListener('popstate', ({ state }) => {
    const back = Number(state) < at
    at = Number(state)
    if (!at) stock()
    if (back) action()
  })
}

/** Leaving by the back key: Android puts the app away; an iPhone or a browser stays. */
export const leaveApp = () => void (isNative && os === 'android' && App.minimizeApp())
