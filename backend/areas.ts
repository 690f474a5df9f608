/*
 * Combines the area modules into one backend: a single state object and one table each of methods,
 * queries and pages. An area supplies whichever of those four parts it has, and joined() copies
 * their entries into one flat object per part, so a name has to be unique across areas. The three
 * tables are built once when the module loads, while createState() runs the seeds again at each
 * call.
 */
import * as accounts from './areas/accounts'
import * as agreements from './areas/agreements'
import * as applicationCentre from './areas/applicationCentre'
import * as arming from './areas/arming'
import * as catalogue from './areas/catalogue'
import * as dictionary from './areas/dictionary'
import * as documents from './areas/documents'
import * as events from './areas/events'
import * as home from './areas/home'
import * as hosts from './areas/hosts'
import * as map from './areas/map'
import * as orders from './areas/orders'
import * as payments from './areas/payments'
import * as personalCentre from './areas/personalCentre'
import * as places from './areas/places'
import * as providers from './areas/providers'
import * as questions from './areas/questions'
import * as searches from './areas/searches'
import * as settings from './areas/settings'
import * as signUp from './areas/signUp'
import * as sites from './areas/sites'
import * as staff from './areas/staff'
import * as video from './areas/video'
import * as webApplications from './areas/webApplications'
import * as files from './files'
import type { Methods, Queries } from './methods'
import type { Pages } from './pages'

/** What an area may export: its part of the state, and what it answers. */
interface Area { seed?(): object; methods?: Methods; queries?: Queries; pages?: Pages }

const areas = {
  accounts,
  agreements,
  applicationCentre,
  arming,
  catalogue,
  dictionary,
  documents,
  events,
  files,
  home,
  hosts,
  map,
  orders,
  payments,
  personalCentre,
  places,
  providers,
  questions,
  searches,
  settings,
  signUp,
  sites,
  staff,
  video,
  webApplications,
}

/**
 * Turns the union of the areas' seed types into their intersection. Each part is placed in a
 * parameter position, where inference intersects the candidates, so { accounts } | { tiles }
 * becomes { accounts } & { tiles }.
 */
type Joined<Parts> = (Parts extends unknown ? (part: Parts) => void : never) extends (all: infer All) => void ? All : never
type SeedOf<Part> = Part extends { seed(): infer Seed } ? Seed : never
export type State = Joined<SeedOf<(typeof areas)[keyof typeof areas]>>

const all: Area[] = Object.values(areas)

export const createState = () => joined(all.map((area) => area.seed?.())) as State
export const methods = joined(all.map((area) => area.methods))
export const queries = joined(all.map((area) => area.queries))
export const pages = joined(all.map((area) => area.pages))

function joined<T extends object>(parts: (T | undefined)[]): T {
  const whole: Record<string, unknown> = {}
  for (const [name, entry] of parts.flatMap((part) => Object.entries(part ?? {}))) {
    // A name used twice stops the program at load, or createState() for seeds, instead of letting
    // the later area silently replace the earlier one.
    if (name in whole) throw new Error(`Two areas have ${name}`)
    whole[name] = entry
  }
  return whole as T
}
