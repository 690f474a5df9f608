/*
 * Maps the key of each order kind to its dispatch description; the Record type makes a missing
 * kind a compile error.
 */
import type { OrderKind } from '@/domain/orderKinds'
import type { DispatchDescription } from '../dispatchDescription'
import { bus } from './bus'
import { deal } from './deal'
import { epc } from './epc'
import { repair } from './repair'
import { xj } from './xj'

export const dispatchDescriptions: Record<OrderKind['key'], DispatchDescription> = { bus, deal, epc, repair, xj }
