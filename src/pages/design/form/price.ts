import { price } from '@/common/format/money'
import type { Design } from './design'

/** The parts of the company's cost, in yuan. */
export interface Costs {
  projectCost?: number | string
  deviceCost?: number | string
  serviceCost?: number | string
}

/** A sum with what it is made of. */
export interface Sum {
  label: string
  amount: string
  parts: [label: string, amount: string][]
  kind: 'cost' | 'income'
}

const asked = (amount: unknown) => price(amount, { sign: '￥', none: '-' })

/** What a design costs and brings; a chain pays by its frame contract. */
export function sumsOf(form: Design, costs: Costs): Sum[] {
  const single = form.userType !== 1
  const cost: Sum = {
    kind: 'cost', label: '成本合计：', amount: asked(single ? form.standardAmount : form.projectCost),
    parts: [['施工成本：', asked(costs.projectCost)], ['设备成本：', asked(costs.deviceCost)], ['服务成本：', asked(costs.serviceCost)]],
  }
  return single ? [cost, { kind: 'income', label: '收入项：', amount: asked(form.amount), parts: [['服务费：', asked(form.amount)]] }] : [cost]
}
