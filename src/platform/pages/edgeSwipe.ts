/**
 * Listens on the whole window and runs the action once a single finger that landed near the left
 * edge has travelled far enough right.
 */
const edge = 24
const distance = 60

/** A swipe from the left edge, by which iOS goes back. */
export function onEdgeSwipe(action: () => void) {
  let start: Touch | undefined
  addEventListener('touchstart', ({ touches }) => {
    start = touches.length === 1 && touches[0].clientX < edge ? touches[0] : undefined
  }, { passive: true })
  addEventListener('touchmove', ({ touches }) => {
    if (!start) return
    const [across, along] = [touches[0].clientX - start.clientX, Math.abs(touches[0].clientY - start.clientY)]
    // 20 px down with 15 across gives up the touch.
    if (along > Math.max(across, 12)) start = undefined
    else if (across > distance) {
      start = undefined
      action()
    }
  }, { passive: true })
}
