import type { SignInRecord } from '@/components/orders/askSignIn'
import { tellChange } from '@/common/changes'
import { callServer, Refusal } from '@/common/server/server'
import type { OrderKind } from '@/domain/orderKinds'
import { isNormalDistance } from '@/domain/signInDistance'
import { toast } from '@/platform/overlays/dialogs'
import { lookOn } from './lookOn'

const stateOf = ({ distance }: SignInRecord) => (isNormalDistance(distance) ? '0' : '1')

/** What an order's handling holds of a sign-in. */
export const signedIn = (record: SignInRecord) =>
  ({ turnUpState: stateOf(record), gpsx: String(record.gpsx), gpsy: String(record.gpsy), address: record.address })

interface Order {
  kind: OrderKind
  formId: string
  /** whether the worker says to be on site */
  turnUp?: string
}

/** Tells the server where the worker stands, and every list of such orders that it now knows. */
export async function sendSignIn(record: SignInRecord, { kind, formId, turnUp = '1' }: Order) {
  try {
    await callServer('signInFormApi', {
      formId, formType: kind.formtype, turnUp, turnUpState: stateOf(record), gpsX: record.gpsx, gpsY: record.gpsy, gpsAddress: record.address,
    }, { busy: '签到中' })
  } catch (error) {
    if (error instanceof Refusal && error.failure) lookOn(kind, formId)
    throw error
  }
  toast('签到成功')
  tellChange('orders', { formtype: kind.formtype, how: 'refresh' })
}
