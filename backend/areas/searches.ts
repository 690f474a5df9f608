import { hasRight, isCustomer } from './accounts'
import type { State } from '../areas'
import { holds, pageOf, type Methods, type Params, type Queries } from '../methods'

interface Customer {
  customerNo: string
  taxName: string
  taxIdNo: string
  taxAddress: string
  taxTel: string
  taxBankers: string
  taxAccount: string
  /** 0 a person, 1 a company */
  taxKind: string
  /** 1 special invoice, 2 electronic ordinary invoice */
  taxType: string
  operationNature: string
  contacts: string
  contactsTel: string
}

interface Product {
  productDescId: string
  productNo: string
  productName: string
  categoryId: string
  isNew: number
  /** pieces in the warehouse */
  count: number
}

const companies: [string, string, string, string, string][] = [
  ['林记餐饮管理有限公司', '上城区延安路236号', '林国栋', '餐饮', '1'],
  ['锦绣商贸有限公司', '下城区体育场路288号', '陈美玲', '零售', '2'],
  ['康宁大药房连锁有限公司', '拱墅区莫干山路789号', '方卫东', '医药', '1'],
  ['每日鲜生活超市有限公司', '西湖区古墩路701号', '邵佳', '零售', '1'],
  ['周福珠宝首饰有限公司', '上城区平海路124号', '周福生', '珠宝', '1'],
  ['速达物流有限公司杭州分公司', '拱墅区石祥路59号', '鲁大勇', '物流仓储', '1'],
  ['滨江智造产业园运营管理有限公司', '滨江区滨安路1180号', '童建军', '园区', '1'],
]
const persons = ['何云杉', '夏雨荷', '沈长根']

function customers(): Customer[] {
  const ofCompanies = companies.map(([taxName, street, contacts, operationNature, taxType], turn) => ({
    customerNo: `C10${String(21 + turn)}`,
    taxName,
    taxIdNo: `91330100MA2B${String(40721 + turn * 317)}X${turn}`,
    taxAddress: `浙江省杭州市${street}`,
    taxTel: `0571-8${String(7561203 + turn * 13171)}`,
    taxBankers: turn % 2 ? '中国工商银行杭州武林支行' : '中国建设银行杭州高新支行',
    taxAccount: `33050161${String(6227000081 + turn * 7919)}`,
    taxKind: '1',
    taxType,
    operationNature,
    contacts,
    contactsTel: `138${String(57120301 + turn * 1171)}`,
  }))
  const ofPersons = persons.map((name, turn) => ({
    customerNo: `C20${String(11 + turn)}`,
    taxName: name,
    taxIdNo: '',
    taxAddress: '',
    taxTel: '',
    taxBankers: '',
    taxAccount: '',
    taxKind: '0',
    taxType: '2',
    operationNature: '个体经营',
    contacts: name,
    contactsTel: `139${String(57140309 + turn * 2311)}`,
  }))
  return [...ofCompanies, ...ofPersons]
}

// Category, number, name, new pieces, used pieces
const models: [string, string, string, number, number][] = [
  ['1101', 'AP-H32', '网络报警主机 32防区', 24, 6],
  ['1101', 'AP-H64', '网络报警主机 64防区', 8, 0],
  ['1102', 'AP-IR2', '双鉴红外探测器', 130, 41],
  ['1102', 'AP-MC1', '卷帘门门磁', 86, 12],
  ['1102', 'AP-EB1', '有线紧急按钮', 64, 9],
  ['1201', 'AP-D400', '400万半球摄像机', 37, 15],
  ['1201', 'AP-B400', '400万筒型摄像机', 22, 4],
  ['1202', 'AP-R8', '8路网络硬盘录像机', 11, 3],
  ['1301', 'AP-S1', '室内声光警号', 45, 7],
]

const products = (): Product[] => models.flatMap(([categoryId, productNo, productName, fresh, used], turn) =>
  [fresh, used].map((count, age) => ({
    productDescId: String(6001 + turn * 2 + age),
    productNo,
    productName,
    categoryId,
    isNew: age ? 0 : 1,
    count,
  })))

function frameContracts() {
  const year = new Date().getFullYear()
  return companies.slice(0, 4).map(([customerName], turn) => ({
    frameContractNo: `KJ${year}${String(101 + turn)}`,
    contractFrameName: turn === 3 ? '' : `${customerName.replace('有限公司', '')}安防服务框架合同`,
    customerName,
    customerNo: `C10${String(21 + turn)}`,
    startTime: `${year}-01-01`,
    endTime: `${year + 1 + (turn % 2)}-12-31`,
    signingCompanyName: '安平安防服务有限公司',
    signingCompanyId: '301',
    frameContractSpec: ['标准门店', '旗舰门店', '小型门店'].slice(0, 3 - (turn % 2)).map((name, place) => ({
      frameSpecNo: `KJ${year}${String(101 + turn)}-${place + 1}`,
      frameSpecName: name,
      content: `${name}：主机1台，探测器${6 + place * 2}个，每年${3600 + place * 1200}元`,
      frameSpecAmount: 3600 + place * 1200,
      frameSpecIndemnityAmount: 50000 + place * 50000,
    })),
  }))
}

export const seed = () => ({ customers: customers(), products: products(), frameContracts: frameContracts() })

/** Page 0 is the first one here. */
const sitesFor = (state: State, { keyWord, type, page, pageSize }: Params) =>
  pageOf(state.sites.filter(site => holds(keyWord, site.storeNo, site.storeName) && (!type || site.processNode === String(type))), Number(page) + 1, pageSize)
    .map(site => ({ ...site, customerName: site.storeContacts, contractNo: `HT${site.storeNo.slice(2)}` }))

export const methods: Methods = {
  storefront_app_queryAccountByRight: {
    answer: ({ right, keyword }, { state }) => state.accounts
      .filter(account => !isCustomer(account) && hasRight(account, String(right)) && holds(keyword, account.ainfoRealname, account.accPhone))
      .map(({ accId, accName, accPhone, ainfoRealname }) => ({ accId, accName, accPhone, ainfoRealname, showName: `${ainfoRealname}（${accPhone}）` })),
  },
  storefront_query_app_customerList: {
    answer({ keyword, page, pageSize }, { state }) {
      const found = state.customers.filter(customer => holds(keyword, customer.taxName, customer.taxIdNo))
      return { list: pageOf(found, page, pageSize), total: found.length }
    },
  },
  storeFront_app_queryStoreChangeList: { answer: (params, { state }) => sitesFor(state, params) },
  storeFront_app_queryStoreHeavyServiceList: { answer: (params, { state }) => sitesFor(state, params) },
  storefrontQueryApp_app_queryStoreList: { answer: (params, { state }) => sitesFor(state, { ...params, type: '' }) },
  storefront_query_app_deviceProductList: {
    answer: ({ isNew, categoryId, keyword }, { state }) => state.products.filter(product =>
      product.isNew === Number(isNew) && (!categoryId || product.categoryId === String(categoryId)) && holds(keyword, product.productName, product.productNo)),
  },
  storefront_app_queryContractFrameList: {
    answer({ keyword, page, pageSize }, { state }) {
      const found = state.frameContracts.filter(contract => holds(keyword, contract.customerName, contract.frameContractNo, contract.contractFrameName))
      return { list: pageOf(found, page, pageSize), total: found.length }
    },
  },
  writeformapp_api_selectWorkNameByServicespId: {
    answer: ({ spaceName }, { state }) => ({
      list: state.workAreas.filter(area => holds(spaceName, area.spaceName)).map(({ spaceId, spaceName }) => ({ workspaceId: spaceId, workspaceName: spaceName })),
    }),
  },
}

export const queries: Queries = {
  storefront_info_list_workspace({ keyword, pageNum, pageSize }, { state }) {
    const found = state.sites.filter(site => holds(keyword, site.storeNo, site.storeName))
    return { list: pageOf(found, pageNum, pageSize), total: found.length }
  },
}
