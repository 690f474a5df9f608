import { markedDevices, tickedOf, type TickedDevice } from '@/components/devices/siteDevices'
import { readChange, type DeviceChange } from '@/components/documents/changeSections'
import type { StepFlow } from '@/components/steps/flow'
import { callServer } from '@/common/server'
import { account } from '@/common/session'

/** What additions and reductions of devices do alike. */
export const changeFlow = (number?: string) => ({ type: 'StorefrontDeviceChange', number })

export const voidChange = (changeNo: unknown, busy: string) => callServer('storefrontDeviceChange', { changeNo, reason: '无' }, { busy })

export const tickedDevices = (devices: TickedDevice[]) => markedDevices(tickedOf(devices), () => ({ check: true }))

/** `changeNo` is there for one that came back, `storeNo` for one that began at its site. */
export const changeDocument = (kind: 'addition' | 'reduction', storeNo?: string, changeNo?: string): Pick<StepFlow<DeviceChange>, 'kind' | 'draft' | 'returned' | 'voiding'> => ({
  kind,
  draft: (step, site) => ({ group: 'stepDrafts', name: [kind, changeNo ?? storeNo, step > 1 && site, step].join('/') }),
  returned: changeNo ? { read: () => readChange(changeNo), flow: () => changeFlow(changeNo) } : undefined,
  voiding: {
    owner: ({ operator }) => operator,
    question: '确认作废该流程？',
    send: () => voidChange(changeNo, '加载中'),
    done: '作废成功',
  },
})

/** `changeType` "0" adds, "1" takes away. */
export function sendChange(changeType: '0' | '1', record: DeviceChange, stored?: DeviceChange) {
  const { accId, accName, servicespId } = account()
  return callServer('storeReduceChange', {
    storefrontDeviceChange: {
      id: stored?.id ?? '', changeNo: stored?.changeNo ?? '', ...record, changeType, operator: accId, operatorName: accName, servicespId,
    },
  }, { busy: '提交中' })
}
