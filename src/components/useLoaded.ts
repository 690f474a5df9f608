import { ref, shallowRef } from 'vue'

/**
 * What a page reads from the server and shows. `failed` tells that there is nothing to show (`LoadFailure`
 * takes its place); a later `load` that fails leaves what is there.
 */
export function useLoaded<Value>(read: () => Promise<Value>) {
  const value = shallowRef<Value>()
  const failed = ref(false)
  let round = 0

  async function load() {
    const mine = ++round
    failed.value = false
    try {
      const found = await read()
      if (mine === round) value.value = found
    } catch (error) {
      if (mine === round) failed.value = value.value === undefined
      throw error
    }
  }
  return { value, failed, load }
}
