import type { Fact } from '@/components/facts'
import { hasRight } from '@/common/server/session'
import { toast } from '@/platform/overlays/dialogs'

/** A record's site, as a way to it for those who may see sites. */
export function siteFact(storeNo: string | undefined, { openPage }: { openPage: (address: string, query?: Record<string, string>) => unknown }, fallback = '--'): Fact {
  const open = () => {
    if (hasRight('250411')) openPage('/pages/applicationCenter/user/networkManagementDetail', { storeNo: storeNo! })
    else toast('抱歉，您没有访问权限！')
  }
  return ['所属网点', storeNo, fallback, storeNo ? { onTap: open } : {}]
}
