import { videoLogin, type VideoModule } from './videoModule'

export type { Camera, CameraState, Player, PlayerState, Recording, Shown, Source, VideoModule } from './videoModule'

/** The video module takes the account's video key before it can show a camera. */
export function startVideo(account?: { servicespYS7AppKey2?: string }) {
  videoLogin.key = account?.servicespYS7AppKey2 ?? ''
  videoLogin.token = ''
  return !!videoLogin.key
}

export const setAccessToken = (token: string) => void (videoLogin.token = token)

/** The module of this phone. Phones without a native one play what a browser plays. */
export const videoModule = (): Promise<VideoModule> => import('./videoBrowser').then((module) => module.videoBrowser)
