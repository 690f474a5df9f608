import type { Fact } from '@/components/facts'
import type { Design } from './design'

/** The parts of the company's cost, in yuan. */
export interface Costs {
  projectCost?: number | string
  deviceCost?: number | string
  serviceCost?: number | string
}

const yuan = (amount: unknown) => `￥${String(amount ?? '-')}`

/** What a design costs and brings; a chain pays by its frame contract. */
export function priceRows(form: Design, costs: Costs): (Fact | false)[] {
  const single = form.userType !== 1
  return [
    ['业务类型：', form.storeTypeName],
    ['成本合计：', yuan(single ? form.standardAmount : form.projectCost), '', { tone: 'strong' }],
    ['施工成本：', yuan(costs.projectCost)],
    ['设备成本：', yuan(costs.deviceCost)],
    ['服务成本：', yuan(costs.serviceCost)],
    single && ['收入项：', yuan(form.amount), '', { tone: 'warn' }],
    single && ['服务费：', yuan(form.amount)],
  ]
}
