import type { Reception } from '@/common/settings/messageSetting'

/** Whether messages are received at all, or whether they make themselves heard. */
export type SwitchesFor = 'receive' | 'notify'

export interface Switches {
  all: boolean
  kinds: boolean[]
}

/** The kinds of orders come first, and don't concern customers. */
const orderKinds = 5

export function switchesOf(what: SwitchesFor, receptions: Reception[], customer: boolean): Switches {
  const kinds = receptions.map((reception) => (what === 'receive' ? reception !== '0' : reception === '1'))
  return { all: kinds.slice(customer ? orderKinds : 0).some(Boolean), kinds }
}

export const flipAll = ({ all, kinds }: Switches): Switches => ({ all: !all, kinds: kinds.map(() => !all) })

/** The switch over all follows the last one that goes off, and the last that comes on. */
export function flipKind({ all, kinds }: Switches, place: number): Switches {
  const now = kinds.map((on, index) => (index === place ? !on : on))
  return { all: now.every(Boolean) || (all && now.some(Boolean)), kinds: now }
}

/** What is switched on again gets back the silence that it had when the page opened. */
export const receptionsOf = (what: SwitchesFor, { kinds }: Switches, opened: Reception[]) =>
  kinds.map((on, place): Reception => {
    if (what === 'notify') return on ? '1' : '2'
    if (!on) return '0'
    return opened[place] === '2' ? '2' : '1'
  })
