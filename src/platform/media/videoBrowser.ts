/*
 * Plays camera pictures in a plain `video` element and asks the video server for camera lists and
 * recordings. `play` fetches one clip, loops it, and turns browser events into the states and
 * times it passes to `onState` and `onTime`. The closures of one player share `state`, `wanted`
 * and `played`, and a single abort signal ends its request and its listeners together. Requests
 * carry the token from `videoLogin` as it stands when they are sent.
 */
import { videoLogin, type CameraState, type PlayerState, type Player, type Recording, type Shown, type Source, type VideoModule } from './videoModule'

const base = import.meta.env.VITE_VIDEO_ADDRESS

/**
 * Undefined values are dropped, so a live source sends no `from`. Status 409 becomes the message
 * "offline", which `load` compares literally. The ten-second limit applies only when the caller
 * brings no signal of its own.
 */
async function ask(path: string, query: Record<string, string | number | undefined>, signal?: AbortSignal) {
  const given = Object.entries({ ...query, token: videoLogin.token }).filter(([, value]) => value !== undefined)
  const reply = await fetch(`${base}/${path}?${new URLSearchParams(given as [string, string][])}`, { signal: signal ?? AbortSignal.timeout(10_000) })
  if (!reply.ok) throw new Error(reply.status === 409 ? 'offline' : `video ${reply.status}`)
  return reply
}

type Filmed = HTMLVideoElement & { captureStream?: () => MediaStream }

function play(place: HTMLElement, source: Source, { onState, onTime }: Shown): Player {
  const video: Filmed = document.createElement('video')
  Object.assign(video, { muted: true, playsInline: true, loop: true })
  place.prepend(video)

  const closing = new AbortController()
  const { signal } = closing
  let state: PlayerState = 'loading'
  // Tells a pause by `pause()` or by the recording's end from one forced by a hidden page or a
  // lost network; only the latter may resume by itself.
  let wanted = true
  let played = 0
  let last = 0
  let voice: MediaStream | undefined

  function enter(next: PlayerState) {
    if (signal.aborted) return
    state = next
    onState(next)
  }
  const now = () => (source.from === undefined ? Date.now() : source.from + played)

  async function load() {
    enter('loading')
    // This changes the state but doesn't stop the request, so a clip that comes later can still go
    // on to "playing".
    const tooLong = setTimeout(() => state === 'loading' && enter('failed'), 15_000)
    try {
      const { serial, number, from } = source
      const clip = await (await ask('stream', { serial, number, from }, signal)).blob()
      // A call from before the network went may still have come through.
      if (signal.aborted || video.src) return
      video.src = URL.createObjectURL(clip)
      // When the network went during loading, the clip is kept unplayed and the `online` listener
      // starts it.
      if (state !== 'lost') await video.play()
    } catch (error) {
      if (!signal.aborted) enter(!navigator.onLine ? 'lost' : (error as Error).message === 'offline' ? 'offline' : 'failed')
    } finally {
      clearTimeout(tooLong)
    }
  }

  // The clip starts over at its end; the moment shown goes on.
  video.addEventListener('timeupdate', () => {
    const step = video.currentTime - last
    // A negative step means the clip looped: from 9.5 to 0.5 in a 10-second clip gives -9 + 10 =
    // 1, so 1000 ms are added.
    played += (step < 0 ? step + video.duration : step) * 1000
    last = video.currentTime
    onTime(now())
    if (source.until !== undefined && now() >= source.until && state === 'playing') {
      wanted = false
      video.pause()
      enter('ended')
    }
  }, { signal })
  video.addEventListener('playing', () => enter('playing'), { signal })

  const resume = () => {
    wanted = true
    if (state !== 'lost') void video.play().catch(() => {})
  }
  addEventListener('offline', () => {
    if (state !== 'playing' && state !== 'loading') return
    video.pause()
    enter('lost')
  }, { signal })
  addEventListener('online', () => {
    if (state !== 'lost') return
    enter('loading')
    if (video.src) resume()
    else void load()
  }, { signal })
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) video.pause()
    else if (wanted && video.src) resume()
  }, { signal })

  const endTalk = () => {
    voice?.getTracks().forEach((track) => track.stop())
    voice = undefined
  }
  void load()

  return {
    setSound: (on) => void (video.muted = !on),
    pause() {
      wanted = false
      video.pause()
      enter('paused')
    },
    resume,
    async talk(on) {
      endTalk()
      if (!on) return
      const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
      voice = stream
      // The player may have been closed while the microphone was being granted; its tracks are
      // then stopped at once.
      if (signal.aborted) endTalk()
    },
    picture() {
      const canvas = Object.assign(document.createElement('canvas'), { width: video.videoWidth, height: video.videoHeight })
      canvas.getContext('2d')!.drawImage(video, 0, 0)
      return new Promise((resolve, reject) =>
        canvas.toBlob((blob) => (blob ? resolve(blob) : reject(new Error('no picture'))), 'image/jpeg', 0.88))
    },
    film: video.captureStream && (() => {
      const stream = video.captureStream!()
      const recorder = new MediaRecorder(stream)
      const parts: Blob[] = []
      recorder.ondataavailable = ({ data }) => parts.push(data)
      const ended = new Promise<Blob>((resolve) => (recorder.onstop = () => {
        stream.getTracks().forEach((track) => track.stop())
        resolve(new Blob(parts, { type: recorder.mimeType }))
      }))
      recorder.start()
      return () => {
        // The recorder may have stopped already, and a second `stop()` would throw; repeated calls
        // get the same film.
        if (recorder.state !== 'inactive') recorder.stop()
        return ended
      }
    }),
    close() {
      // Aborting comes first, so that nothing the teardown sets off reaches `onState`.
      closing.abort()
      endTalk()
      video.pause()
      if (video.src) URL.revokeObjectURL(video.src)
      video.removeAttribute('src')
      video.load()
      video.remove()
    },
  }
}

/** Plays the streams that the server gives. */
export const videoBrowser: VideoModule = {
  async cameras(serials) {
    const cameras = (await (await ask('cameras', { serials: serials.join() })).json()) as CameraState[]
    // An empty cover stays empty instead of becoming the bare server address.
    return cameras.map((camera) => ({ ...camera, cover: camera.cover && `${base}/${camera.cover}` }))
  },
  recordings: async ({ serial, number }, from, until) =>
    (await ask('recordings', { serial, number, from, until })).json() as Promise<Recording[]>,
  play,
}
