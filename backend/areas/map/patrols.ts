import { pickBy, scatter, workAreas } from '../workAreas'
import { crossingsIn, metres, wayBetween, type Spot } from './roads'

/**
 * The round that somebody drives again and again, by the clock: where they are, and were at any time, follows
 * from the time alone, so a track needs no keeping and outlives a restart.
 */
export interface Patrol {
  /** milliseconds of one round */
  lasts: number
  stops: { at: number; spot: Spot }[]
  /** when in a round they leave their work areas */
  leaves: number[]
}

const stopCount = 14
const metresAMillisecond = 0.0042

export function isIn(areas: string[], [x, y]: Spot) {
  return workAreas().some(({ spaceId, area }) => areas.includes(spaceId) && area.reduce((inside, { lng, lat }, place) => {
    const { lng: nextLng, lat: nextLat } = area[(place + 1) % area.length]
    return lat > y !== nextLat > y && x < lng + ((nextLng - lng) * (y - lat)) / (nextLat - lat) ? !inside : inside
  }, false))
}

const patrols = new Map<string, Patrol>()

/** `turn` tells one person's round from another's; once in a round it leads into a foreign area. */
export function patrolOf(turn: number, areas: string[]): Patrol {
  const key = `${turn} ${areas.join()}`
  const known = patrols.get(key)
  if (known) return known

  const [own, foreign] = [crossingsIn(areas), crossingsIn(areas, false)]
  const visits = Array.from({ length: stopCount }, (_, place) => pickBy(place === 9 && foreign.length ? foreign : own, turn * 100 + place, 81))
  const stops: Patrol['stops'] = []
  let at = 0
  visits.forEach((visit, place) => {
    for (const spot of wayBetween(visit, visits[(place + 1) % stopCount])) {
      const before = stops.at(-1)
      if (before) at += metres(before.spot, spot) / metresAMillisecond
      stops.push({ at, spot })
    }
    // A look around before the next way.
    at += 60_000 * (1 + 4 * scatter(turn * 100 + place, 82))
    stops.push({ at, spot: stops.at(-1)!.spot })
  })

  const patrol: Patrol = { lasts: at, stops, leaves: [] }
  let inside = true
  for (let time = 0; time < at; time += 10_000) {
    const now = isIn(areas, spotAt(patrol, time))
    // Between two areas of one's own lies a street's width that is nobody's.
    if (inside && !now && [30, 60, 90].every((seconds) => !isIn(areas, spotAt(patrol, time + seconds * 1000)))) patrol.leaves.push(time)
    inside = now
  }
  patrols.set(key, patrol)
  return patrol
}

export function spotAt({ lasts, stops }: Patrol, time: number): Spot {
  const now = time % lasts
  const next = Math.max(1, stops.findIndex(({ at }) => at >= now))
  const [from, to] = [stops[next - 1], stops[next]]
  const part = to.at > from.at ? (now - from.at) / (to.at - from.at) : 0
  const between = (axis: 0 | 1) => Number((from.spot[axis] + (to.spot[axis] - from.spot[axis]) * part).toFixed(6))
  return [between(0), between(1)]
}
