/*
 * Asks first, then drops the opening drafts and runs whatever else the caller wants cleared.
 */
import { dropAllOpeningDrafts } from '@/common/kept/openingDrafts'
import { askUser } from '@/platform/overlays/ask'

/** `more` goes with the drafts. */
export const askClearCache = (more?: () => void) =>
  askUser({
    type: 'info',
    title: '清除缓存',
    text: '确定清除手机缓存吗？',
    async onConfirm() {
      dropAllOpeningDrafts()
      more?.()
    },
  })
