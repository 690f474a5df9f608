import { ref, shallowRef } from 'vue'
import { newestOnly } from '@/common/newestOnly'

/**
 * What a page reads from the server and shows. `failed` tells that there is nothing to show (`LoadFailure`
 * takes its place); a later `load` that fails leaves what is there.
 */
export function useLoaded<Value>(read: () => Promise<Value>) {
  const value = shallowRef<Value>()
  const failed = ref(false)
  const begin = newestOnly()

  async function load() {
    const isNewest = begin()
    failed.value = false
    try {
      const found = await read()
      if (isNewest()) value.value = found
    } catch (error) {
      if (isNewest()) failed.value = value.value === undefined
      throw error
    }
  }
  return { value, failed, load }
}
