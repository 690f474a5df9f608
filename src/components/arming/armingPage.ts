import type { Landing } from '@/domain/noticeKinds'
import { storage } from '@/platform/storage'

/** Kept with the chosen hosts once the user has decided to arm several together. */
const severalMark = '多设置回控的记忆'

export function keepSeveral(devChoose: string) {
  storage.set('devChoose', devChoose)
  storage.set('multipleDev', severalMark)
}

/** Where a device is armed: by itself, or among the hosts that the user arms together. */
export const armingPage = (dev_id: string, dev_first?: string): Landing =>
  storage.get('multipleDev') === severalMark
    ? { path: '/pages/index/multipleDefense', query: { devChoose: storage.get<string>('devChoose'), toType: '1', id: dev_id } }
    : { path: '/pages/index/defence', query: { dev_id, dev_first } }
