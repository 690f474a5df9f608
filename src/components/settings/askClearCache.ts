import { askUser } from '@/platform/ask'
import { storage } from '@/platform/storage'

const steps = [1, 2, 3, 4, 5, 6]

/** Removes the saved steps of site openings. */
function clearOpeningSteps() {
  const sites = storage.get<string>('StorageDic')
  if (!sites) return
  for (const site of sites.split(',')) for (const step of steps) storage.remove(`StorageDic${step}${site}`)
  storage.remove('StorageDic')
}

export const askClearCache = () =>
  askUser({ type: 'info', title: '清除缓存', text: '确定清除手机缓存吗？', onConfirm: async () => clearOpeningSteps() })
