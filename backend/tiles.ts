/** Scatters 0 to 1 evenly and always alike for the same numbers. */
function scatter(one: number, two: number, salt: number) {
  let mixed = Math.imul(one ^ 0x9e3779b9, 0x85ebca6b) ^ Math.imul(two + salt, 0xc2b2ae35)
  mixed = Math.imul(mixed ^ (mixed >>> 15), 0x2c1b3ce1)
  return ((mixed ^ (mixed >>> 13)) >>> 0) / 2 ** 32
}

/** Down to this depth the roads lie evenly; the finer ones in between wander a little. */
const evenDepth = 14

/** Where road `line` of 2^depth lies, 0 to 1 over the world. */
function roadAt(line: number, depth: number, axis: number): number {
  if (depth <= evenDepth) return line / 2 ** depth
  if (line % 2 === 0) return roadAt(line / 2, depth - 1, axis)
  const before = roadAt((line - 1) / 2, depth - 1, axis)
  const after = roadAt((line + 1) / 2, depth - 1, axis)
  return before + (after - before) * (0.38 + 0.24 * scatter(line, depth, axis))
}

/** The roads from the last one before the tile to the first one behind it, in its pixels. */
function roadsOf(zoom: number, tile: number, axis: number) {
  const depth = zoom + 2
  const even = Math.min(depth, evenDepth)
  let line = Math.floor((tile / 2 ** zoom) * 2 ** even)
  for (let finer = even + 1; finer <= depth; finer++) {
    line *= 2
    if (roadAt(line + 1, finer, axis) * 2 ** zoom <= tile) line++
  }
  const roads: { line: number; at: number }[] = []
  do {
    roads.push({ line, at: Math.round((roadAt(line, depth, axis) * 2 ** zoom - tile) * 2560) / 10 })
    line++
  } while (roads.at(-1)!.at <= 256)
  return roads
}

/** A quiet town without names. Roads meet at the tile edges and keep their place at every zoom. */
export function mapTile(zoom: number, x: number, y: number) {
  const columns = roadsOf(zoom, x, 1)
  const rows = roadsOf(zoom, y, 2)

  let blocks = ''
  for (let across = 0; across < columns.length - 1; across++) {
    for (let down = 0; down < rows.length - 1; down++) {
      const left = columns[across]!
      const top = rows[down]!
      const kind = scatter(left.line, top.line, zoom)
      const colour = kind < 0.1 ? '#d5e8cf' : kind < 0.14 ? '#c6dff0' : kind < 0.6 ? '#ebe9e4' : ''
      const width = columns[across + 1]!.at - left.at - 12
      const height = rows[down + 1]!.at - top.at - 12
      if (colour && width > 0 && height > 0) {
        blocks += `<rect x="${left.at + 6}" y="${top.at + 6}" width="${width.toFixed(1)}" height="${height.toFixed(1)}" rx="3" fill="${colour}"/>`
      }
    }
  }

  const road = (line: number) => (line % 8 === 0 ? { width: 9, colour: '#fbe3ae' } : { width: line % 2 ? 3 : 5, colour: '#ffffff' })
  const drawn = [
    ...columns.map(({ line, at }) => ({ ...road(line), path: `M${at} 0V256` })),
    ...rows.map(({ line, at }) => ({ ...road(line), path: `M0 ${at}H256` })),
  ].sort((one, other) => one.width - other.width)
  const roads = drawn.map(({ width, colour, path }) => `<path d="${path}" stroke="${colour}" stroke-width="${width}"/>`).join('')
  return `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256"><rect width="256" height="256" fill="#f4f2ed"/>${blocks}${roads}</svg>`
}
