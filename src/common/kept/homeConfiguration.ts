import { storage } from '@/platform/storage/storage'
import { postServer } from '@/common/server/server'
import { account, hasRight } from '@/common/server/session'

interface HomeConfiguration {
  showOperationCenter?: boolean | number | string
  showStorefrontPostSale?: boolean | number | string
  todoCounts?: Record<string, number>
}

let asked = 0
/** the latest question that has been answered; a late answer to an earlier one is out of date */
let answered = 0

/**
 * Asks what the account may see and stores it for the tab bars and the operations centre.
 * Tells whether operations work is waiting; nothing when the server said nothing.
 */
export async function readHomeConfig() {
  const turn = ++asked
  const { data } = await postServer<HomeConfiguration>('queryHomePageConfig_Api', { accId: account().accId, pushId: storage.get('PushID') })
  if (!data) return undefined
  if (turn > answered) {
    answered = turn
    const operations = hasRight('250412')
    storage.set('isShowOperate', operations && !!data.showOperationCenter)
    storage.set('isShowOperateCenter', !!data.showStorefrontPostSale)
    storage.set('todoCounts', JSON.stringify(data.todoCounts ?? {}))
    storage.set('showIconImg', operations && Object.values(data.todoCounts ?? {}).some((count) => count > 0))
  }
  return { waiting: storage.get('showIconImg') === true }
}
