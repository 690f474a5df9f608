/*
 * Keeps the chosen marker and its details in step although answers may come late. `open` sets the
 * choice at once and clears the old details, and `read` fills them in only while that same object
 * is still chosen.
 */
import { computed, shallowRef } from 'vue'
import { armMoment, learnArm } from '@/components/arming/armStates'
import { callServer, type CallOptions } from '@/common/server/server'
import { hostTarget } from '@/domain/arming'
import type { Detail } from './MarkerCard.vue'
import type { Found } from './useNearby'

/** The worker or host whose card is open, and what the server tells of them. */
export function useChosen() {
  const chosen = shallowRef<Found>()
  const detail = shallowRef<Detail>()

  function close() {
    chosen.value = undefined
    detail.value = undefined
  }
  async function read(found: Found, type = found.type, options?: CallOptions) {
    // Taken before the call, so the arm state is dated by the question and not by a slow answer.
    const moment = armMoment()
    const answer = await callServer<Detail>('getPatrolmanOrUser_Api', { id: found.id, type }, { ...options, needsData: true })
    // Learnt even if another marker is chosen by now; type 0, a worker, has no arm state.
    if (Number(type) !== 0) learnArm(hostTarget(String(found.id)), answer.userArm, moment)
    if (chosen.value === found) detail.value = answer
  }

  return {
    chosen, detail, close,
    isPerson: computed(() => Number(chosen.value?.type) === 0),
    async open(found: Found, type?: string) {
      chosen.value = found
      detail.value = undefined
      try {
        await read(found, type)
      } catch (error) {
        // A late failure must not close a card opened since.
        if (chosen.value === found) close()
        throw error
      }
    },
    renew: () => chosen.value && detail.value && read(chosen.value, undefined, { quiet: true }),
  }
}
