import { ref } from 'vue'
import { Refusal } from '@/common/server/server'
import type { SettingText } from '@/common/settings/settingText'
import { useLoaded } from '@/components/useLoaded'
import { toast } from '@/platform/overlays/dialogs'
import { usePage } from '@/platform/pages/usePage'

/** after a lost answer; a slow server may still be at work */
const looksAfter = [3000, 8000, 20_000, 45_000]

/**
 * A setting as a page shows and changes it. It can't be changed before it has been read, so that a failed
 * read never overwrites what the server holds; a change that was refused is taken back, and so is one without
 * an answer until the server has it.
 */
export function useSetting<Value>(text: SettingText<Value>, { saved = '保存成功', refused = '' } = {}) {
  const page = usePage()
  const { value, failed, load } = useLoaded(() => text.load())
  const saving = ref(false)
  const look = () => text.load({ quiet: true }).then((found) => (value.value = found), () => {})

  /** Ends with false when the tap came too early. */
  async function change(next: Value) {
    const before = value.value
    if (before === undefined || saving.value) return false
    saving.value = true
    value.value = next
    try {
      value.value = await text.save(next, before)
      toast(saved, { ms: 1000 })
      return true
    } catch (error) {
      value.value = before
      if (error instanceof Refusal && error.reply) {
        if (refused) toast(refused, { ms: 1000 })
      } else looksAfter.forEach((ms) => page.after(ms, look))
      throw error
    } finally {
      saving.value = false
    }
  }
  return { value, failed, load, change }
}
