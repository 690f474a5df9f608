/** Plays a packaged sound once; ends as "ended", "paused" by the phone, or "failed". */
export function playSound(file: string): Promise<'ended' | 'paused' | 'failed'> {
  return new Promise((resolve) => {
    const player = new Audio(`/${file}`)
    player.onended = () => resolve('ended')
    player.onerror = () => resolve('failed')
    // The end of a sound pauses its player too.
    player.onpause = () => player.ended || resolve('paused')
    player.play().catch(() => resolve('failed'))
  })
}
