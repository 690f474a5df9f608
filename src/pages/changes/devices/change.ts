/*
 * Holds what the flows for adding and taking away devices share: draft, site, reading a returned
 * change, voiding, and sending. `changeDocument` gives the common part of a `StepFlow`, which
 * `addition` and `reduction` spread into their own; `sendChange` posts both kinds to one service,
 * told apart by `changeType`. `changesPast` finds a site's changes after sending and is used by
 * the photos of an addition too.
 */
import { markedDevices, tickedOf, type TickedDevice } from '@/components/devices/siteDevices'
import { readChange, type DeviceChange } from '@/components/documents/changeSections'
import { firstRows } from '@/components/documents/documentPages'
import type { StepFlow } from '@/components/steps/flow'
import { documentDraft } from '@/common/kept/drafts'
import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import type { DocumentItem } from '@/domain/documents'

/** What additions and reductions of devices do alike. */
export const changeFlow = (number?: string) => ({ type: 'StorefrontDeviceChange', number })

/**
 * `busy` is left to the caller as the text shown while waiting; the reason is fixed, since the
 * user isn't asked for one.
 */
export const voidChange = (changeNo: unknown, busy: string) => callServer('storefrontDeviceChange', { changeNo, reason: '无' }, { busy })

/**
 * Drops the devices without a tick and marks the rest with `check: true`.
 */
export const tickedDevices = (devices: TickedDevice[]) => markedDevices(tickedOf(devices), () => ({ check: true }))

/** The changes of a site; when one is sent again, those that stand at none of these steps. */
export const changesPast = (waiting: RegExp): StepFlow<DeviceChange>['arrival'] => ({
  async sent({ storeName }, options, again) {
    const rows = await firstRows<DocumentItem>('changeProcessList', { keyword: storeName, filter: '0' }, options)
    // A first sending takes the rows as they come. When sent again, a row still at a waiting step
    // is left out: with `/_(refuse|cancel)$/`, one at `device_change_refuse` doesn't count, one at
    // `device_change_check` does.
    return rows.filter(({ processStepCode }) => !again || !waiting.test(processStepCode)).map(({ processNo }) => processNo)
  },
  read: (changeNo, options) => readChange(String(changeNo), options),
})

/** `changeNo` is there for one that came back, `storeNo` for one that began at its site. */
export const changeDocument = (kind: 'addition' | 'reduction', storeNo?: string, changeNo?: string): Pick<StepFlow<DeviceChange>, 'kind' | 'draft' | 'site' | 'returned' | 'voiding' | 'arrival'> => ({
  kind,
  draft: documentDraft([kind, changeNo ?? storeNo].join('/')),
  site: changeNo ? undefined : storeNo,
  returned: changeNo ? { read: (options) => readChange(changeNo, options), flow: () => changeFlow(changeNo) } : undefined,
  voiding: {
    owner: ({ operator }) => operator,
    question: '确认作废该流程？',
    send: () => voidChange(changeNo, '加载中'),
    done: '作废成功',
  },
  arrival: changesPast(/_(refuse|cancel)$/),
})

/** `changeType` "0" adds, "1" takes away. */
export function sendChange(changeType: '0' | '1', record: DeviceChange, stored?: DeviceChange) {
  // Order counts in the object below: `record` overrides the stored `id` and `changeNo`, while
  // type and operator come last and override `record`.
  const { accId, accName, servicespId } = account()
  return callServer('storeReduceChange', {
    storefrontDeviceChange: {
      id: stored?.id ?? '', changeNo: stored?.changeNo ?? '', ...record, changeType, operator: accId, operatorName: accName, servicespId,
    },
  }, { busy: '提交中' })
}
