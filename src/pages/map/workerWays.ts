import { toast } from '@/platform/overlays/dialogs'
import type { usePage } from '@/platform/pages/usePage'

interface TrackedWorker {
  id: string
  name: string
  /** the names of the work areas */
  workplace: string
  /** what the worker's phone keeps its track under; empty without one */
  terminalID: string
  gps_x: number | string
  gps_y: number | string
}

type Ways = Pick<ReturnType<typeof usePage>, 'openPage'>

export function openRecords(page: Ways, { id, name, workplace, terminalID }: TrackedWorker) {
  if (terminalID) page.openPage('/pages/defenseCircle/RegionalRecordList', { name, workplace, accid: id, terminalID })
  else toast('该巡逻员暂无跨区记录')
}

export function openTrack(page: Ways, { id, name, workplace, terminalID, gps_x, gps_y }: TrackedWorker) {
  if (terminalID) page.openPage('/pages/defenseCircle/RegionalRecordMap', { accid: id, terminalID, workplace, name, gps_x, gps_y })
  else toast('该巡逻员暂无轨迹')
}
