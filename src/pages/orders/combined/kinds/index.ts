import type { OrderKind } from '@/domain/orderKinds'
import type { CombinedDescription } from '../combinedDescription'
import { bus } from './bus'
import { deal } from './deal'
import { epc } from './epc'
import { repair } from './repair'
import { xj } from './xj'

export const combinedDescriptions: Record<OrderKind['key'], CombinedDescription> = { bus, deal, epc, repair, xj }
