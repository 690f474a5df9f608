import { roads as streets, type Spot } from './areas/map/roads'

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

/** Where a place lies, in pixels of the whole map at a zoom. */
function pixelOf([longitude, latitude]: Spot, zoom: number): Spot {
  const sine = Math.sin((latitude * Math.PI) / 180)
  const size = 256 * 2 ** zoom
  return [((longitude + 180) / 360) * size, (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) * size]
}

const nameEvery = 420

/** The streets that the sample addresses name and the sample workers drive along. */
function streetsOf(zoom: number, x: number, y: number) {
  const drawn = { cases: '', ways: '', names: '' }
  if (zoom < 11) return drawn
  const width = Math.max(2, 2 ** (zoom - 16) * 13)
  for (const { name, line } of streets) {
    const [from, to] = line.map((spot) => pixelOf(spot, zoom)).map(([left, top]): Spot => [left - x * 256, top - y * 256]) as [Spot, Spot]
    const near = [0, 1].every((axis) => Math.min(from[axis], to[axis]) < 300 && Math.max(from[axis], to[axis]) > -44)
    if (!near) continue
    const path = `M${from.map(Math.round).join(' ')}L${to.map(Math.round).join(' ')}`
    drawn.cases += `<path d="${path}" stroke="#e6c98a" stroke-width="${(width + 2).toFixed(1)}" stroke-linecap="round"/>`
    drawn.ways += `<path d="${path}" stroke="#fdebc2" stroke-width="${width.toFixed(1)}" stroke-linecap="round"/>`
    if (!name || zoom < 14) continue
    const long = Math.hypot(to[0] - from[0], to[1] - from[1])
    const upright = Math.abs(to[1] - from[1]) > Math.abs(to[0] - from[0])
    for (let at = nameEvery / 2.6; at < long; at += nameEvery) {
      const [left, top] = [0, 1].map((axis) => Math.round(from[axis] + ((to[axis] - from[axis]) * at) / long)) as Spot
      if (left < -60 || left > 316 || top < -60 || top > 316) continue
      const signs = upright ? [...name].map((sign, place) => `<tspan x="${left}" y="${top + place * 13}">${sign}</tspan>`).join('') : name
      drawn.names += `<text x="${left}" y="${top + 4}">${signs}</text>`
    }
  }
  return drawn
}

/** A quiet town. Roads meet at the tile edges and keep their place at every zoom. */
export function mapTile(zoom: number, x: number, y: number) {
  const columns = roadsOf(zoom, x, 1)
  const rows = roadsOf(zoom, y, 2)

  let blocks = ''
  for (let across = 0; across < columns.length - 1; across++) {
    for (let down = 0; down < rows.length - 1; down++) {
      const left = columns[across]
      const top = rows[down]
      const kind = scatter(left.line, top.line, zoom)
      const colour = kind < 0.1 ? '#d5e8cf' : kind < 0.14 ? '#c6dff0' : kind < 0.6 ? '#ebe9e4' : ''
      const width = columns[across + 1].at - left.at - 12
      const height = rows[down + 1].at - top.at - 12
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
  const { cases, ways, names } = streetsOf(zoom, x, y)
  return '<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256"><rect width="256" height="256" fill="#f4f2ed"/>'
    + `${blocks}${roads}${cases}${ways}`
    + `<g font-family="sans-serif" font-size="11" text-anchor="middle" fill="#6d5f45" stroke="#fffaf0" stroke-width="3" paint-order="stroke">${names}</g></svg>`
}
