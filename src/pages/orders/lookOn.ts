import { tellChange } from '@/common/changes'
import { callServer } from '@/common/server/server'
import { account, readAccount } from '@/common/server/session'
import type { OrderKind } from '@/domain/orderKinds'
import type { OrderRecord } from './orderDescription'

/** After a lost answer; a slow server may still be at work. Goes on when the page is left: the list beneath shows the order. */
export function lookOn({ formtype }: OrderKind, formId: string) {
  const { accId } = account()
  const look = async () => {
    if (readAccount()?.accId !== accId) return
    const record = await callServer<OrderRecord>('getOneForm_Api', { accid: accId, formtype, formid: formId }, { quiet: true, needsData: true }).catch(() => undefined)
    if (record) tellChange('order', { formtype, record })
  }
  for (const ms of [1000, 5000, 15_000, 40_000]) setTimeout(look, ms)
}
