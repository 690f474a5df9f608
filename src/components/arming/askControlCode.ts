import { openCard } from '@/platform/overlays/dialogs'
import CodeKeypad from './CodeKeypad.vue'

/** Ends with the six digits, or with nothing when the user leaves. */
export const askControlCode = (action: string, targets: string) => openCard<string>(CodeKeypad, { action, targets }, { place: 'bottom' })
