/*
 * Maps the key of each order kind to its order description; the Record type makes a missing kind a
 * compile error.
 */
import type { OrderKind } from '@/domain/orderKinds'
import type { OrderDescription } from '../orderDescription'
import { bus } from './bus'
import { deal } from './deal'
import { epc } from './epc'
import { repair } from './repair'
import { xj } from './xj'

export const orderDescriptions: Record<OrderKind['key'], OrderDescription> = { bus, deal, epc, repair, xj }
