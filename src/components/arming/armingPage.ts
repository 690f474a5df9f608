import { storedList } from '@/common/kept/storedList'
import type { Landing } from '@/domain/noticeKinds'
import { storage } from '@/platform/storage/storage'

/** Kept with the chosen hosts once the user has decided to arm several together. */
const severalMark = '多设置回控的记忆'

export function keepSeveral(devChoose: string) {
  storage.set('devChoose', devChoose)
  storage.set('multipleDev', severalMark)
}

export function forgetSeveral() {
  storage.remove('devChoose')
  storage.remove('multipleDev')
}

/** Where a device is armed: among the hosts that the user arms together if it is one of them, else by itself. */
export function armingPage(dev_id: string, dev_first?: string): Landing {
  const chosen = storedList<{ dev_id?: string }>('devChoose').read()
  return storage.get('multipleDev') === severalMark && chosen.some((device) => String(device?.dev_id) === String(dev_id))
    ? { path: '/pages/index/multipleDefense', query: { devChoose: storage.get<string>('devChoose'), toType: '1', id: dev_id } }
    : { path: '/pages/index/defence', query: { dev_id, dev_first } }
}
