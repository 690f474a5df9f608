import { shallowRef } from 'vue'
import { tellChange } from '@/common/changes'
import { plainTime } from '@/common/dates'
import { account } from '@/common/session'
import { commandArm, followArm, readArm } from '@/components/arming/armingCalls'
import { actOf, armOf, deviceTarget } from '@/domain/arming'
import { reportArmed, reportArmFailure } from '@/platform/armReport'
import { askUser } from '@/platform/ask'
import { toast } from '@/platform/dialogs'
import { openPage, topPage } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { answerOf } from './answers'
import { severalRun, type Row } from './severalRun'

const path = '/pages/index/multipleDefense'
const isWatched = () => topPage.value?.path === path

/** the hosts of the run that is under way, or of the last one */
export const last = shallowRef<{ on: boolean; rows: Row[] }>()
let token = ''

const { run, start } = severalRun({
  command: ({ dev_id }, on, code) => answerOf(commandArm(deviceTarget(dev_id), on, code)),
  read: ({ dev_id }) => answerOf(readArm(deviceTarget(dev_id))),
  taken: ({ dev_id }, on) => followArm(deviceTarget(dev_id), on),
  tell: (text) => isWatched() && toast(text, { ms: 1000 }),
  ended({ dev_id, dev_arm }, on, reached, asked) {
    tellChange('arming')
    // Only hosts that are armed in the end go into the phone's record.
    if (armOf(dev_arm) !== 'armed') return
    const report = { accId: account().accId, armstatus: actOf(on), oprationTime: plainTime() }
    if (reached) reportArmed({ ...report, count: `循环的次数${asked + 1}` })
    else reportArmFailure({ ...report, idtype: '2', devid: dev_id, failMessage: '循环5次结束返回的状态比对失败', count: 6 })
  },
  every(ms, action) {
    const timer = setInterval(() => {
      if (storage.get('accesstoken') === token) return action()
      // Nothing is sent in the name of whoever logs in next.
      clearInterval(timer)
      run.doing = last.value = undefined
    }, ms)
    return () => clearInterval(timer)
  },
})

/** The one run of several hosts in the whole app. It goes on whatever page is opened or left, and tells its end there. */
export const together = run

export async function armTogether(rows: Row[], on: boolean, code: string) {
  if (run.doing) return
  token = storage.get('accesstoken')
  last.value = { on, rows }
  await start(rows, on, code)
  const failed = rows.filter(({ note }) => note)
  if (!failed.length) navigator.vibrate?.(40)
  if (isWatched()) return
  if (!failed.length) return toast(`${rows.length}台设备已全部${actOf(on)}`)
  const reasons = failed.map(({ dev_name, note }) => `${dev_name}：${note}`).join('\n')
  const looks = await askUser({ title: `${failed.length}台设备未能${actOf(on)}`, text: reasons, ok: '查看', cancel: '知道了' })
  if (looks) openPage(path, { devChoose: JSON.stringify(rows), toType: '1', id: failed[0]!.dev_id })
}
