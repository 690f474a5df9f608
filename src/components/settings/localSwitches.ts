import { ref } from 'vue'
import { toast } from '@/platform/overlays/dialogs'
import { storage } from '@/platform/storage/storage'

/** A switch that only this phone keeps, as part of a settings row. */
export function useLocalSwitch(key: 'messageTS' | 'messageGX') {
  const on = ref(!!storage.get(key))
  function tap() {
    on.value = !on.value
    storage.set(key, on.value)
    toast('修改成功', { ms: 1000, icon: 'success' })
  }
  return () => ({ on: on.value, tap })
}
