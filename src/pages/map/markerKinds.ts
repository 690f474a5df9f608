import IconArmed from '~icons/tabler/shield-check-filled'
import IconDisarmed from '~icons/tabler/shield-off'
import IconUnknown from '~icons/tabler/shield-question'
import IconWorker from '~icons/tabler/user-filled'
import type { MarkerKind } from '@/components/map/markerPictures'
import { armTones } from '@/domain/arming'

export const worker: MarkerKind = { tone: 'primary', icon: IconWorker, round: true }

const unknown: MarkerKind = { tone: armTones.unknown, icon: IconUnknown }

/** By the type that the server gives to what lies on the map. */
const kinds: Record<string, MarkerKind> = {
  0: worker,
  1: { tone: armTones.armed, icon: IconArmed },
  2: { tone: armTones.disarmed, icon: IconDisarmed },
  3: unknown,
}

export const kindOf = (type: unknown) => kinds[String(type)] ?? unknown
