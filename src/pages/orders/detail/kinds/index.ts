/*
 * Finds the description for an order kind: a visitor gets the visitor's own where there is one,
 * and otherwise the same as staff.
 */
import type { OrderKind } from '@/domain/orderKinds'
import type { OrderDescription } from '../../orderDescription'
import type { Variant } from '../../variant'
import { bus } from './bus'
import { deal } from './deal'
import { epc } from './epc'
import { repair } from './repair'
import { visitorDescriptions } from './visitor'
import { xj } from './xj'

/**
 * The `Record` type makes a kind without a description a type error.
 */
export const orderDescriptions: Record<OrderKind['key'], OrderDescription> = { bus, deal, epc, repair, xj }

export const describeOrder = (kind: OrderKind['key'], variant: Variant = 'staff') =>
  (variant === 'visitor' && visitorDescriptions[kind]) || orderDescriptions[kind]
