import { openCard } from '@/platform/dialogs'
import FilterDrawer from './FilterDrawer.vue'
import type { FilterSection, FilterValues } from './filters'

interface FilterOptions {
  /** a reset empties the choices and leaves the drawer open */
  resetStays?: boolean
  onReset?: () => void
  ok?: string
}

/**
 * Lets the user change `values` (a reactive record) in place. Ends with "apply", "reset", or nothing when
 * the drawer was merely closed.
 */
export const openFilter = (sections: FilterSection[], values: FilterValues, { resetStays = false, ok = '完成', onReset }: FilterOptions = {}) =>
  openCard<'apply' | 'reset'>(FilterDrawer, { sections, values, resetStays, ok, onReset }, { place: 'right' })
