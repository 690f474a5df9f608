import { openCard } from '@/platform/overlays/dialogs'
import OptionMenu from './OptionMenu.vue'
import OptionSheet from './OptionSheet.vue'
import type { Option } from '@/components/form/rows'

/** Shows the choices from the bottom; nothing when the user leaves without choosing. */
export const chooseOption = <Choice extends Option>(title: string, options: Choice[], chosen?: unknown) =>
  openCard<Choice>(OptionSheet, { title, options, chosen }, { place: 'bottom' })

/** The same as a small menu under the title button that opens it. */
export const chooseFromMenu = <Choice extends Option>(options: Choice[], chosen?: unknown) =>
  openCard<Choice>(OptionMenu, { options, chosen }, { place: 'corner' })
