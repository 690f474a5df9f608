import type { OrderKind } from '@/domain/orderKinds'
import type { StateTone } from '@/domain/stateTone'
import type { OrderRecord } from './orderDescription'

interface OrderState {
  text: string
  tone: StateTone
}

const waiting: OrderState = { text: '待接单', tone: 'waiting' }
const byUse: Record<string, OrderState> = { 0: waiting, 1: { text: '处理中', tone: 'underWay' }, 3: waiting }
const byEnd: Record<string, OrderState> = { 2: { text: '已完成', tone: 'done' }, 3: { text: '已作废', tone: 'over' } }

/** How an order stands in a list; an end outweighs whatever came before it. */
export const orderState = (row: OrderRecord, { prefix }: OrderKind): OrderState =>
  byEnd[row[`${prefix}formStat`]] ?? byUse[row[`${prefix}isusing`]] ?? { text: '状态未知', tone: 'over' }

/** "0" and "1" are sign-ins near the host and away from it, "2" is none yet. */
export const signInState = ({ turn_up_state: state }: OrderRecord) => String(state ?? '') || '2'
