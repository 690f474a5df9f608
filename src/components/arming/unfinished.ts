import { formatDate } from '@/common/format/dates'
import { account } from '@/common/server/session'
import { actOf, deviceTarget } from '@/domain/arming'
import { askUser } from '@/platform/overlays/ask'
import { openPage } from '@/platform/pages/pages'
import { storage } from '@/platform/storage/storage'
import { askArm } from './armingCalls'
import { commandTo, isDone } from './armStates'

/** A host that is being armed or disarmed with others, and has not yet done it. */
export interface Waiting {
  dev_id: string
  dev_name: string
  dev_platid: string
  on: boolean
  /** its command has gone out */
  sent: boolean
}
interface Unfinished {
  since: number
  hosts: Waiting[]
}
const key = 'armUnfinished'
/** Somebody else may sign in on this phone before its owner does. */
const readAll = () => storage.get<Record<string, Unfinished>>(key) || {}
const read = (): Unfinished | undefined => readAll()[account().accId]
function write(mine?: Unfinished) {
  const { [account().accId]: _, ...all } = readAll()
  if (mine) all[account().accId] = mine
  if (Object.keys(all).length) storage.set(key, all)
  else storage.remove(key)
}
export const forgetUnfinished = () => write()

/** Of a run that ends with the app: nothing of it is sent later, but the user is told. */
export const keepUnfinished = (hosts: Waiting[]) => write(hosts.length ? { since: Date.now(), hosts } : undefined)

/** What leaving now would cost, or nothing. */
export function unfinishedWarning() {
  const hosts = read()?.hosts ?? []
  const act = hosts[0] && actOf(hosts[0].on)
  return act && `正在${act}，还有${hosts.length}台设备没有完成。现在退出，没有收到指令的设备将不会${act}。`
}

/** Once, at the first start or login after it. */
export async function tellUnfinished() {
  const kept = read()
  if (!kept || commandTo(deviceTarget(kept.hosts[0].dev_id))) return
  const { since } = kept
  // Those that got their command may have done it since.
  await Promise.all(kept.hosts.map(({ dev_id, sent }) => sent && askArm(deviceTarget(dev_id), { quiet: true })))
  const now = read()
  if (!now) return
  // Another run may have begun meanwhile.
  if (now.since === since) forgetUnfinished()
  const hosts = kept.hosts.filter(({ dev_id, on }) => !isDone(deviceTarget(dev_id), on))
  if (!hosts.length) return
  const act = actOf(hosts[0].on)
  const lines = hosts.map(({ dev_name, sent }) => `${dev_name}：${sent ? '结果未确认' : '指令未发出'}`)
  const looks = await askUser({ title: `${act}未完成`, text: [`${formatDate(since, 'M月d日 hh:mm')} ${act}中断`, ...lines].join('\n'), ok: '查看', cancel: '知道了' })
  const devChoose = JSON.stringify(hosts.map(({ dev_id, dev_name, dev_platid }) => ({ dev_id, dev_name, dev_platid })))
  if (looks) openPage('/pages/index/multipleDefense', { devChoose, toType: '1', id: hosts[0].dev_id })
}
