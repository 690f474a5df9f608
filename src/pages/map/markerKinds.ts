/*
 * Gives workers and hosts their marker pictures; hosts take their tones from armTones, so a change
 * there reaches the map.
 */
import IconArmed from '~icons/tabler/shield-check-filled'
import IconDisarmed from '~icons/tabler/shield-off'
import IconUnknown from '~icons/tabler/shield-question'
import IconWorker from '~icons/tabler/user-filled'
import type { MarkerKind } from '@/components/map/markerPictures'
import { armTones, type ArmState } from '@/domain/arming'

export const worker: MarkerKind = { tone: 'primary', icon: IconWorker, round: true }

/**
 * The Record type demands an entry for each ArmState, so a new state won't compile without its
 * marker.
 */
export const hostKinds: Record<ArmState, MarkerKind> = {
  armed: { tone: armTones.armed, icon: IconArmed },
  disarmed: { tone: armTones.disarmed, icon: IconDisarmed },
  unknown: { tone: armTones.unknown, icon: IconUnknown },
}
