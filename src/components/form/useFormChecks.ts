import { computed, nextTick, ref, toValue, type MaybeRefOrGetter } from 'vue'
import { toast } from '@/platform/overlays/dialogs'
import { failedChecks, type FormCheck } from './fields'

/**
 * What keeps a form from being sent. After a first try `errors` tells it at the rows (`FormFields` and
 * every field take it), and each text goes once its row is put right.
 */
export function useFormChecks<Form>(form: MaybeRefOrGetter<Form>, checks: FormCheck<Form>[]) {
  const tried = ref(false)
  const textOf = ([, , text]: FormCheck<Form>) => (typeof text === 'function' ? text(toValue(form)) : text)
  const errors = computed<Record<string, string | undefined>>(() =>
    tried.value ? Object.fromEntries(failedChecks(checks, toValue(form)).reverse().map((check) => [check[0], textOf(check)])) : {})

  return {
    errors,
    /** Tells the first failed check and brings its row into sight. */
    passes() {
      const [failed] = failedChecks(checks, toValue(form))
      tried.value = !!failed
      if (!failed) return true
      const [, , , ms = 1000] = failed
      toast(textOf(failed), { ms, low: true })
      void nextTick(() => document.querySelector('.page:not([inert]) .refused')?.scrollIntoView({ block: 'start', behavior: 'smooth' }))
      return false
    },
    forget: () => void (tried.value = false),
  }
}
