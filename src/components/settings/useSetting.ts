import { ref } from 'vue'
import { Refusal } from '@/common/server/server'
import type { SettingText } from '@/common/settings/settingText'
import { useLoaded } from '@/components/useLoaded'
import { toast } from '@/platform/overlays/dialogs'

/**
 * A setting as a page shows and changes it. It can't be changed before it has been read, so that a failed
 * read never overwrites what the server holds; a change that was refused is taken back.
 */
export function useSetting<Value>(text: SettingText<Value>, { saved = '保存成功', refused = '' } = {}) {
  const { value, failed, load } = useLoaded(() => text.load())
  const saving = ref(false)

  /** Ends with false when the tap came too early. */
  async function change(next: Value) {
    const before = value.value
    if (before === undefined || saving.value) return false
    saving.value = true
    value.value = next
    try {
      await text.save(next)
      toast(saved, { ms: 1000 })
      return true
    } catch (error) {
      value.value = before
      if (error instanceof Refusal && error.reply) {
        if (refused) toast(refused, { ms: 1000 })
      } else void load().catch(() => {}) // It may have been taken although no answer came.
      throw error
    } finally {
      saving.value = false
    }
  }
  return { value, failed, load, change }
}
