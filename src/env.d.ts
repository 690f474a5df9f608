/// <reference types="vite/client" />

interface ImportMetaEnv {
  /**
   * Vite writes these values into the built app as text, so a change takes effect only with a new
   * build, and numbers among them need parsing.
   */
  readonly VITE_APP_KEY: string
  readonly VITE_APP_SECRET: string
  readonly VITE_LOGIN_SECRET: string
  readonly VITE_PUSH_ADDRESS: string
  readonly VITE_STATISTICS_ADDRESS: string
  readonly VITE_VIDEO_ADDRESS: string
  readonly VITE_TRACK_ADDRESS: string
  readonly VITE_MAP_TILES: string
  readonly VITE_MAP_CENTRE: string
  readonly VITE_PLACE_ADDRESS: string
  readonly VITE_APP_STORE: string
  readonly VITE_HOTLINE: string
  readonly VITE_DEVICE_BUTTON_HIDDEN_SERVICESP_ID: string
}
