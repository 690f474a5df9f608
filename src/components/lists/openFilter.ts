import { openCard } from '@/platform/overlays/dialogs'
import FilterDrawer from './FilterDrawer.vue'
import type { FilterSection, FilterValues } from './filters'

interface FilterOptions {
  /** a reset empties the choices and leaves the drawer open */
  resetStays?: boolean
  ok?: string
}

/** Shows `values` for a change; ends with the new choice, or with nothing when the drawer was merely closed. */
export const openFilter = (sections: FilterSection[], values: FilterValues, { resetStays = false, ok = '完成' }: FilterOptions = {}) =>
  openCard<FilterValues>(FilterDrawer, { sections, chosen: values, resetStays, ok }, { place: 'right' })
