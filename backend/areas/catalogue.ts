/*
 * Holds the warehouse catalogue and works out what a design costs the operator. The seed expands a
 * table of models into new and used products, which the list and stock queries filter. For an
 * amount, costOf() checks the design, prices its devices through priceOf() and passes the sums to
 * reckon(), which applies the cost rules. Both amount methods share that path and differ only in
 * returning the total or the parts.
 */
import type { State } from '../areas'
import { holds, refuse, type Methods, type Params } from '../methods'

interface Product {
  productDescId: string
  productNo: string
  productName: string
  categoryId: string
  isNew: number
  /** pieces in the warehouse */
  count: number
  /** yuan, as bought */
  price: number
}

// Category, number, name, new pieces, used pieces, price
const models: [string, string, string, number, number, number][] = [
  ['1101', 'AP-H32', '网络报警主机 32防区', 24, 6, 1200],
  ['1101', 'AP-H64', '网络报警主机 64防区', 8, 0, 1680],
  ['1103', 'AP-W16', '无线报警主机 16防区', 0, 2, 980],
  ['1102', 'AP-IR2', '双鉴红外探测器', 130, 41, 150],
  ['1104', 'AP-MC1', '卷帘门门磁', 86, 12, 40],
  ['1105', 'AP-EB1', '有线紧急按钮', 64, 9, 30],
  ['1301', 'AP-S1', '室内声光警号', 3, 7, 60],
  ['1201', 'AP-D400', '400万半球摄像机', 37, 15, 320],
  ['1201', 'AP-B400', '400万筒型摄像机', 22, 4, 340],
  ['1202', 'AP-R8', '8路网络硬盘录像机', 11, 3, 900],
  ['1203', 'AP-PT2', '云台摄像机', 18, 0, 260],
  ['1401', 'AP-K1', '刷卡门禁一体机', 0, 0, 450],
]

/**
 * Each model becomes two products, new and then used, with ids derived from its turn: AP-H64 at
 * turn 1 gives 6003 for new and 6004 for used.
 */
const products = (): Product[] => models.flatMap(([categoryId, productNo, productName, fresh, used, price], turn) =>
  [fresh, used].map((count, age) => ({
    productDescId: String(6001 + turn * 2 + age), productNo, productName, categoryId, isNew: age ? 0 : 1, count, price,
  })))

/**
 * A tree whose leaves carry the categoryId values of the models. Leaves sit at different depths:
 * 1401 is at the top, 1101 two levels below.
 */
const categories = [
  { id: '11', name: '主机', children: [{ id: '111', name: '报警主机', children: [{ id: '1101', name: '网络报警主机' }, { id: '1103', name: '无线报警主机' }] }] },
  {
    id: '12', name: '报警配件', children: [
      { id: '121', name: '探测器', children: [{ id: '1102', name: '红外探测器' }, { id: '1104', name: '门磁' }] },
      { id: '1105', name: '紧急按钮' },
      { id: '1301', name: '声光警号' },
    ],
  },
  { id: '13', name: '视频监控', children: [{ id: '1201', name: '摄像机' }, { id: '1202', name: '硬盘录像机' }, { id: '1203', name: '云摄像机' }] },
  { id: '1401', name: '门禁' },
]

/** The operator's companies that sign contracts; each has its warehouse. */
export const companies = [
  { code: 301, name: '安平安防服务有限公司' },
  { code: 302, name: '安平智能科技有限公司' },
  { code: 303, name: '杭州安平电子工程有限公司' },
]

/** What a month of service costs, what an old device is still worth, and for how many months a device lasts. */
const costRules = { monthlyService: 20, depreciation: 0.5, scrapMonths: 60 }

/**
 * The rules are copied, so changing them in one state leaves the defaults of reckon() and of later
 * states alone.
 */
export const seed = () => ({ products: products(), costRules: { ...costRules } })

interface Costs {
  fee: number
  fresh: number
  /**
   * Value of the used devices at their purchase price; reckon() applies the depreciation.
   */
  used: number
  months: number
}

/** Yuan to the cent; the total is the sum of the parts that are shown. */
export function reckon({ fee, fresh, used, months }: Costs, rules = costRules) {
  // For fee 300, fresh 1200, used 600 and 15 months, service is 20 * 15 = 300 and devices are
  // (1200 + 600 * 0.5) * 15 / 60 = 375, 975 in total. Rounding each part to whole cents before
  // adding keeps the total equal to the parts shown.
  const cents = {
    projectCost: Math.round(fee * 100),
    serviceCost: Math.round(rules.monthlyService * months * 100),
    deviceCost: Math.round(((fresh + used * rules.depreciation) * months * 100) / rules.scrapMonths),
  }
  const yuan = (amount: number) => amount / 100
  return {
    projectCost: yuan(cents.projectCost),
    serviceCost: yuan(cents.serviceCost),
    deviceCost: yuan(cents.deviceCost),
    total: yuan(cents.projectCost + cents.serviceCost + cents.deviceCost),
  }
}

/** The devices of a design name a product, a category, or (those of a site) a model. */
function priceOf({ products }: Pick<State, 'products'>, { warehouseDeviceId, warehouseCategoryId, deviceModel }: Params) {
  // The category is sent as a path, and its last id is the most specific one.
  const category = String(warehouseCategoryId?.at?.(-1) ?? '')
  // Tries the exact product, then the model by number or name, then the category, where the first
  // product in the list sets the price: 1201 gives 320. A device that matches nothing counts as 0.
  return (products.find(({ productDescId }) => productDescId === String(warehouseDeviceId))
    ?? products.find(({ productNo, productName }) => [productNo, productName].includes(String(deviceModel)))
    ?? products.find(({ categoryId }) => categoryId === category))?.price ?? 0
}

export function costOf(state: Pick<State, 'products' | 'costRules'>, { design, device }: Params) {
  // With a frame contract a missing or zero term counts as one month; otherwise it is refused
  // below.
  const months = design?.frameContractNo ? Number(design.serviceMonth) || 1 : Number(design?.serviceMonth)
  // Written as a negation so that NaN, from a missing or unreadable number, is refused as well.
  // The fee check below works the same way.
  if (!(months > 0)) refuse(400, '合同执行时长有误')
  if (!Array.isArray(device) || !device.length) refuse(400, '请选择设备清单')
  if (!(Number(design.projectCost) >= 0)) refuse(400, '外包施工费有误')
  // The operator bears no cost for what belongs to the customer.
  const worth = (isNew: boolean) => Number(design.isRent) === 1
    ? (device as Params[]).filter((row) => (Number(row.isNew ?? 1) === 1) === isNew).reduce((sum, row) => sum + priceOf(state, row) * Number(row.quantity), 0)
    : 0
  // Rows without isNew were counted as new. Where isRent is not 1 both sums are 0, leaving the fee
  // and the service.
  return reckon({ fee: Number(design.projectCost), fresh: worth(true), used: worth(false), months }, state.costRules)
}

export const methods: Methods = {
  storefront_app_queryWarehouseList: { answer: () => companies },

  storefront_query_app_deviceCategory: { answer: () => categories },
  storefront_query_app_deviceCategoryStock: {
    answer: ({ categoryId, isNew }, { state }) => state.products
      .filter((product) => product.categoryId === String(categoryId) && product.isNew === Number(isNew))
      .reduce((sum, { count }) => sum + count, 0),
  },
  storefront_query_app_deviceProductList: {
    answer: ({ isNew, categoryId, keyword }, { state }) => state.products.filter((product) =>
      product.isNew === Number(isNew) && (!categoryId || product.categoryId === String(categoryId)) && holds(keyword, product.productName, product.productNo)),
  },

  storefront_app_designStandardAmount: { answer: (params, { state }) => costOf(state, params).total },
  storefront_app_designStandardAmount1: {
    answer(params, { state }) {
      const { projectCost, deviceCost, serviceCost } = costOf(state, params)
      return { projectCost, deviceCost, serviceCost }
    },
  },
}
