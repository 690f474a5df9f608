/*
 * Builds a graph of street crossings once, when the module loads, and finds ways through it. Every
 * east-west street is matched with every north-south one, neighbours along a street are linked,
 * and the joints tie streets of different areas together. Callers pick crossings by area and ask
 * for the way between two of them; the drawn roads come from the same data.
 */
import { streets } from '../workAreas'

/** Longitude and latitude. */
export type Spot = [number, number]

/** Where one street goes on as another of the next work area; the last one is the bridge over the river. */
const joints = [['文三路', '环城北路'], ['文二路', '朝晖路'], ['中山中路', '中山北路'], ['教工路', '湖墅南路'], ['长河路', '江城路']]

/** A street runs on this far to meet another one. */
const reach = 0.0015

interface Crossing { spot: Spot; area: string; next: Set<Crossing> }

/**
 * Treats the ground as flat with fixed metres per degree, so 0.001 degrees of latitude are 111.2
 * m.
 */
export const metres = ([x, y]: Spot, [otherX, otherY]: Spot) => Math.hypot((x - otherX) * 96_200, (y - otherY) * 111_200)

const join = (one: Crossing, other: Crossing) => {
  if (one === other) return
  one.next.add(other)
  other.next.add(one)
}

function build() {
  const crossings: Crossing[] = []
  const along = new Map(streets.map(({ name }) => [name, [] as Crossing[]]))
  for (const east of streets) {
    for (const north of streets) {
      if (east.runs !== 'ew' || north.runs !== 'ns') continue
      // Longitude comes from the north-south street and latitude from the other, which takes each
      // street to be straight along its axis.
      const spot: Spot = [north.ends[0][0], east.ends[0][1]]
      const meets = [0, 1].every((axis) => {
        const [from, to] = (axis ? north : east).ends
        return spot[axis] > from[axis] - reach && spot[axis] < to[axis] + reach
      })
      if (!meets) continue
      const crossing: Crossing = { spot, area: east.area, next: new Set() }
      crossings.push(crossing)
      along.get(east.name)!.push(crossing)
      along.get(north.name)!.push(crossing)
    }
  }
  for (const { name, runs } of streets) {
    // Sorts the stored array in place; the joints and the drawn roads rely on that order for the
    // first and last crossing.
    const row = along.get(name)!.sort((one, other) => (runs === 'ew' ? one.spot[0] - other.spot[0] : one.spot[1] - other.spot[1]))
    row.forEach((crossing, place) => place && join(row[place - 1], crossing))
  }
  for (const [from, to] of joints) join(along.get(from!)!.at(-1)!, along.get(to!)![0])
  // Crossings without a neighbour are dropped, as no way leads to them.
  return { crossings: crossings.filter(({ next }) => next.size), along }
}

const { crossings, along } = build()

export const crossingsIn = (areas: string[], inside = true) => crossings.filter(({ area }) => areas.includes(area) === inside)

/** The streets as they are drawn, and the ways between them without a name. */
export const roads: { name: string; line: Spot[] }[] = [
  ...streets.map(({ name, ends }) => {
    const spots = [...ends, ...along.get(name)!.map(({ spot }) => spot)].sort((one, other) => one[0] - other[0] || one[1] - other[1])
    return { name, line: [spots[0], spots.at(-1)!] }
  }),
  ...joints.map(([from, to]) => ({ name: '', line: [along.get(from!)!.at(-1)!.spot, along.get(to!)![0].spot] })),
]

/** The shortest way between two crossings, both included. */
export function wayBetween(from: Crossing, to: Crossing): Spot[] {
  const reached = new Map([[from, { far: 0, before: undefined as Crossing | undefined }]])
  const open = new Set([from])
  while (open.size) {
    const nearest = [...open].reduce((best, other) => (reached.get(other)!.far < reached.get(best)!.far ? other : best))
    // The nearest open crossing can't be reached any shorter, so the search may end here.
    if (nearest === to) break
    open.delete(nearest)
    for (const next of nearest.next) {
      const far = reached.get(nearest)!.far + metres(nearest.spot, next.spot)
      if (far >= (reached.get(next)?.far ?? Infinity)) continue
      reached.set(next, { far, before: nearest })
      open.add(next)
    }
  }
  const way: Spot[] = []
  // Follows the links back from the goal. Equal ends give a single spot.
  for (let step: Crossing | undefined = to; step; step = reached.get(step)?.before) way.unshift(step.spot)
  return way
}
