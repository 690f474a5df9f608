/** What the video cloud knows the service provider by, and the pass for the logged-in account. */
export const videoLogin = { key: '', token: '' }

/** A camera of a device on the video cloud. */
export interface Camera {
  serial: string
  /** within its device, from 1 */
  number: number
}

export interface CameraState extends Camera {
  online: boolean
  /** address of its last picture */
  cover: string
}

export interface Recording {
  from: number
  until: number
  alarm: boolean
}

/** The live picture, or with `from` what was recorded then. */
export interface Source extends Camera {
  from?: number
  until?: number
}

export type PlayerState =
  | 'loading'
  | 'playing'
  | 'paused'
  /** the recording is at its end */
  | 'ended'
  /** the phone has no network; the picture comes back by itself */
  | 'lost'
  | 'offline'
  | 'failed'

export interface Shown {
  onState(state: PlayerState): void
  /** the moment that the picture shows */
  onTime(time: number): void
}

/** A running picture. Whoever opened it closes it. */
export interface Player {
  setSound(on: boolean): void
  pause(): void
  resume(): void
  /** Opens or closes the way from the phone's microphone to the camera's speaker. */
  talk(on: boolean): Promise<void>
  picture(): Promise<Blob>
  /** Films until the returned function is called; absent where the phone can't. */
  film?(): () => Promise<Blob>
  close(): void
}

/** What native players and the browser's stand behind. */
export interface VideoModule {
  /** Every camera of these devices. */
  cameras(serials: string[]): Promise<CameraState[]>
  recordings(camera: Camera, from: number, until: number): Promise<Recording[]>
  /** Shows the source inside the element, without sound at first. */
  play(place: HTMLElement, source: Source, shown: Shown): Player
}
