/*
 * Builds the visitors' order descriptions by spreading those of epc and xj and replacing single
 * members; what is not named here follows a change made there.
 */
import type { OrderKind } from '@/domain/orderKinds'
import { hasPhoto, type OrderDescription } from '../../orderDescription'
import { epc } from './epc'
import { xj } from './xj'

const ofVisitors = { plainCamera: true, signInFreely: true } satisfies Partial<OrderDescription>

/**
 * Photos and epc_note are taken out only to be asked for last; the checks of turnUp, gpsx and
 * groups stay out.
 */
const withoutArrival = epc.checks.filter(([key]) => !['turnUp', 'gpsx', 'groups', 'photos', 'epc_note'].includes(key))

export const visitorDescriptions: Partial<Record<OrderKind['key'], OrderDescription>> = {
  epc: {
    ...epc,
    ...ofVisitors,
    facts: (order, ...rest) => epc.facts({ ...order, cost: order.cost || '' }, ...rest),
    // Only a sign-in on this very page counts.
    read: (order) => ({ ...epc.read(order), gpsx: '', gpsy: '' }),
    checks: [...withoutArrival, hasPhoto(1000), ...epc.checks.filter(([key]) => key === 'epc_note')],
    // An empty coordinate becomes undefined, and JSON then leaves the key out instead of sending
    // empty text.
    record: (handled) => ({
      ...epc.record(handled),
      epc_gpsx: handled.form.gpsx || undefined,
      epc_gpsy: handled.form.gpsy || undefined,
      epc_showid: '',
    }),
    acceptance: false,
    finishText: undefined,
  },
  xj: { ...xj, ...ofVisitors },
}
