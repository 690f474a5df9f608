const edge = 10
/** room for the tab bar, on pages without one as well */
const tabBar = 100

export interface Size {
  width: number
  height: number
}

export interface Place {
  left: number
  top: number
}

/** Where a floating button may stand in its window. */
export function dragArea(window: Size, button: Size) {
  const right = window.width - button.width - edge
  const bottom = window.height - tabBar - button.height - edge
  return {
    start: { left: right, top: bottom },
    /** The finger holds the button by its centre; sideways it may leave the window. */
    under: (x: number, y: number): Place => ({
      left: x - button.width / 2,
      top: Math.max(edge, Math.min(bottom, y - button.height / 2)),
    }),
    dock: ({ left, top }: Place): Place => ({ left: left < (window.width - button.width) / 2 ? edge : right, top }),
  }
}
