/*
 * Runs one player at a time for a layer and hands its state to the template as refs. A change of
 * place or source restarts it: `stop` ends the old player, `start` waits for the video pass and
 * opens the next. Talking, pictures and films ask for permission first, so each checks afterwards
 * that the player is still there.
 */
import { onBeforeUnmount, ref, shallowRef, watch } from 'vue'
import { oneAtATime } from '@/common/oneAtATime'
import { account } from '@/common/server/session'
import { toast } from '@/platform/overlays/dialogs'
import { topPage } from '@/platform/pages/pages'
import type { Player, PlayerState, Source } from '@/platform/media/video'
import { keepInAlbum } from '@/platform/media/videoAlbum'
import { mayUse } from './consent'
import type { Opener } from './consentRules'
import { grantedVideo, refreshVideoToken } from './refreshVideoToken'

/** The running picture of a camera layer: it follows its source, and ends with the layer or the page beneath. */
export function usePlayer(name: string, opener: Opener, source: () => Source | undefined, close: () => void) {
  /** where the picture goes */
  const place = shallowRef<HTMLElement>()
  const state = ref<PlayerState>('loading')
  const time = ref(0)
  const sound = ref(false)
  const talking = ref(false)
  // The playing time at which the film began, 0 while none runs; it also becomes the film's time
  // in the album.
  const filming = ref(0)
  const flash = ref(0)
  /** over the whole screen */
  const wide = ref(false)
  let player: Player | undefined
  // Raised by each `stop`, so that a `start` still waiting, or a callback of a closed player, can
  // tell that it is outdated.
  let round = 0
  let endFilm: (() => Promise<Blob>) | undefined

  function stop() {
    round++
    // Must come before the player closes: `film` calls `ended` before its first await, so the
    // recording is finished while the player still exists.
    if (endFilm) void film()
    talking.value = false
    player?.close()
    player = undefined
  }

  async function start() {
    stop()
    const mine = round
    const wanted = source()
    state.value = 'loading'
    if (!wanted || !place.value) return
    const module = await grantedVideo()
    // The source may have changed or the layer gone during the wait; going on would leave a second
    // player running.
    if (mine !== round) return
    player = module.play(place.value, wanted, {
      onState: (next) => mine === round && (state.value = next),
      onTime: (moment) => mine === round && (time.value = moment),
    })
    // The user's choice of sound outlasts the player, so a new one has to be told.
    player.setSound(sound.value)
  }
  // Runs after the DOM update, when `place` holds its element; mounting the element is what causes
  // the first start.
  watch([place, source], start, { flush: 'post' })
  onBeforeUnmount(stop)
  /** Ends the questions that the layer has asked. */
  const life = new AbortController()

  function hushWhenAway() {
    if (!document.hidden || !talking.value) return
    talking.value = false
    void player?.talk(false)
  }
  document.addEventListener('visibilitychange', hushWhenAway)
  onBeforeUnmount(() => document.removeEventListener('visibilitychange', hushWhenAway))

  // A tapped notice leads elsewhere; no picture may lie over it. At once: a layer first hidden, then closed would stay in the document.
  watch(topPage, () => {
    // Aborting takes back an open permission question, which would otherwise outlive the layer.
    life.abort()
    close()
  }, { flush: 'sync' })

  /** A second tap while the first still asks would open the microphone or film twice. */
  const runAlone = oneAtATime((action: () => Promise<unknown>) => action())
  // Talking, pictures and films share this one gate, so they also exclude one another.
  const alone = (action: () => Promise<unknown>) => () => runAlone(action)

  async function keep(content: Blob, moment: number) {
    await keepInAlbum({ owner: account().accId, name, time: moment, content })
  }

  async function film() {
    const ended = endFilm
    const from = filming.value
    // Cleared before anything is awaited, so a `stop` during the saving doesn't end the same film
    // again.
    endFilm = undefined
    filming.value = 0
    if (!ended) return
    try {
      await keep(await ended(), from)
      toast('录像已保存到相册')
    } catch {
      toast('录像保存失败')
    }
  }

  return {
    place, state, time, sound, talking, filming, flash, wide,

    async retry() {
      state.value = 'loading'
      await refreshVideoToken().catch(() => {})
      await start()
    },
    toggleSound() {
      sound.value = !sound.value
      player?.setSound(sound.value)
    },
    togglePlay() {
      if (state.value === 'playing') player?.pause()
      else if (state.value === 'ended') void start()
      else player?.resume()
    },
    toggleTalk: alone(async () => {
      const running = player
      const on = !talking.value
      // Turning off needs no permission. After the question the player may be another one, which
      // the user did not mean to talk through.
      if (!running || (on && !(await mayUse('microphone', opener, life.signal))) || running !== player) return
      try {
        await running.talk(on)
        talking.value = on && running === player
      } catch {
        toast('麦克风无法使用')
      }
    }),
    savePicture: alone(async () => {
      if (!player || !(await mayUse('storage', opener, life.signal)) || !player) return
      try {
        // Read before the picture is awaited, as the time moves on meanwhile.
        const moment = time.value
        await keep(await player.picture(), moment)
        flash.value++
        toast('截图已保存到相册')
      } catch {
        toast('截图保存失败')
      }
    }),
    toggleFilm: alone(async () => {
      if (endFilm) return film()
      if (!player?.film) return toast('此手机不支持录像')
      // `player` is checked anew because a restart during the question may have replaced or
      // removed it.
      if (!(await mayUse('storage', opener, life.signal)) || !player?.film) return
      endFilm = player.film()
      filming.value = time.value
    }),
  }
}

export type RunningPlayer = ReturnType<typeof usePlayer>
