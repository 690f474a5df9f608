import { openCard } from '@/platform/dialogs'
import FilterDrawer from './FilterDrawer.vue'
import type { FilterSection, FilterValues } from './filters'

/**
 * Lets the user change `values` (a reactive record) in place. Ends with "apply", "reset", or nothing when
 * the drawer was merely closed. With `resetStays` a reset empties the choices and leaves it open.
 */
export const openFilter = (sections: FilterSection[], values: FilterValues, { resetStays = false, ok = '完成' } = {}) =>
  openCard<'apply' | 'reset'>(FilterDrawer, { sections, values, resetStays, ok }, { place: 'right' })
