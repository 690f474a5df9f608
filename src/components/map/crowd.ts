interface Spot {
  x: number
  y: number
}

/**
 * Which of them are drawn in full: one after the other, whoever would cover an earlier one becomes a dot. It
 * depends on their order and the zoom alone, so nothing changes its look while the map is dragged.
 */
export function standingOut(spots: Spot[], room: number): boolean[] {
  const taken = new Map<number, Spot[]>()
  const keyOf = (column: number, row: number) => column * 2 ** 24 + row
  return spots.map((spot) => {
    const [column, row] = [Math.floor(spot.x / room), Math.floor(spot.y / room)]
    for (let across = column - 1; across <= column + 1; across++) {
      for (let down = row - 1; down <= row + 1; down++) {
        const covers = taken.get(keyOf(across, down))?.some(({ x, y }) => Math.abs(x - spot.x) < room && Math.abs(y - spot.y) < room)
        if (covers) return false
      }
    }
    const cell = keyOf(column, row)
    taken.set(cell, [...(taken.get(cell) ?? []), spot])
    return true
  })
}
