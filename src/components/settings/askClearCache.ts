import { dropAllOpeningDrafts } from '@/common/openingDrafts'
import { askUser } from '@/platform/ask'

export const askClearCache = () =>
  askUser({ type: 'info', title: '清除缓存', text: '确定清除手机缓存吗？', onConfirm: async () => dropAllOpeningDrafts() })
