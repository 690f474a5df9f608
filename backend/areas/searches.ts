/*
 * Answers the lookups from which a site, customer, framework contract, work area or colleague is
 * picked by keyword. The paged ones filter an array of the state with `holds`, cut out a page with
 * `pageOf` and, except in the lists built by `sitesFor`, report the number of matches before the
 * cut. Customers and framework contracts are generated by `seed` from the same table of companies,
 * and are tied together by customer numbers that both functions compute alike.
 */
import { hasRight, isCustomer } from './accounts'
import type { State } from '../areas'
import { runningContract } from './documents/contracts'
import { seed as seedHosts } from './hostsSeed'
import { holds, pageOf, type Methods, type Params, type Queries } from '../methods'

/**
 * One party to be billed; for a person the tax details are empty strings, not missing fields.
 */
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

/**
 * Name, street, contact, line of business and `taxType`. The order matters: the position gives the
 * customer number, and the first four companies get a framework contract.
 */
const companies: [string, string, string, string, string][] = [
  ['林记餐饮管理有限公司', '上城区延安路236号', '林国栋', '餐饮食品类', '1'],
  ['锦绣商贸有限公司', '下城区体育场路288号', '陈美玲', '商超类', '2'],
  ['康宁大药房连锁有限公司', '拱墅区莫干山路789号', '方卫东', '医药类', '1'],
  ['每日鲜生活超市有限公司', '西湖区古墩路701号', '邵佳', '商超类', '1'],
  ['周福珠宝首饰有限公司', '上城区平海路124号', '周福生', '珠宝首饰类', '1'],
  ['速达物流有限公司杭州分公司', '拱墅区石祥路59号', '鲁大勇', '仓储及物流类', '1'],
  ['滨江智造产业园运营管理有限公司', '滨江区滨安路1180号', '童建军', '办公场所', '1'],
]

/** Shops that belong to no company are billed to whoever runs them. */
const persons = () => seedHosts().sites.filter(({ storeName }) => !companies.some(([name]) => name.startsWith(storeName.slice(0, 2))))
  .map(({ storeContacts, storeTel }) => ({ name: storeContacts, contactsTel: storeTel }))

function customers(): Customer[] {
  // Numbers follow from the position, so they are alike at each start: turn 1 gives the customer
  // number C1022 and the tax number 91330100MA2B41038X1.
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
  // Persons are numbered from C2011, clear of the companies' C1021 to C1027. A shop counts as a
  // company's, and is left out by `persons`, when the first two characters of its name begin a
  // company name.
  const ofPersons = persons().map(({ name, contactsTel }, turn) => ({
    customerNo: `C${2011 + turn}`,
    taxName: name,
    taxIdNo: '',
    taxAddress: '',
    taxTel: '',
    taxBankers: '',
    taxAccount: '',
    taxKind: '0',
    taxType: '2',
    operationNature: '家庭类',
    contacts: name,
    contactsTel,
  }))
  return [...ofCompanies, ...ofPersons]
}

function frameContracts() {
  // The year is read when the seed is built, so contract numbers and terms move with it.
  const year = new Date().getFullYear()
  // Even turns end in the following year and have three specifications; odd turns end a year later
  // and have two. The second specification, for example, has 8 detectors, costs 4800 and carries
  // an indemnity of 100000. The fourth contract has an empty name, so lists also have to cope with
  // that.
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
      amount: 3600 + place * 1200,
      indemnityAmount: 50000 + place * 50000,
    })),
  }))
}

export const seed = () => ({ customers: customers(), frameContracts: frameContracts() })

/** Page 0 is the first one here. */
const sitesFor = (state: State, { keyWord, type, page, pageSize }: Params) =>
  pageOf(state.sites.filter((site) => holds(keyWord, site.storeNo, site.storeName) && (!type || site.processNode === String(type))), Number(page) + 1, pageSize)
    .map((site) => ({ ...site, customerName: site.storeContacts, contractNo: runningContract(state, site.storeNo)?.number ?? null }))

/**
 * Three of the site lists share `sitesFor`. The plain store list blanks `type` after the spread,
 * so a `type` sent along does not narrow it.
 */
export const methods: Methods = {
  storefront_app_queryAccountByRight: {
    // Only the picked fields leave the account record, and the list is not paged.
    answer: ({ right, keyword }, { state }) => state.accounts
      .filter((account) => !isCustomer(account) && hasRight(account, String(right)) && holds(keyword, account.ainfoRealname, account.accPhone))
      .map(({ accId, accName, accPhone, ainfoRealname }) => ({ accId, accName, accPhone, ainfoRealname, showName: `${ainfoRealname}（${accPhone}）` })),
  },
  storefront_query_app_customerList: {
    answer({ keyword, page, pageSize }, { state }) {
      const found = state.customers.filter((customer) => holds(keyword, customer.taxName, customer.taxIdNo))
      return { list: pageOf(found, page, pageSize), total: found.length }
    },
  },
  storeFront_app_queryStoreChangeList: { answer: (params, { state }) => sitesFor(state, params) },
  storeFront_app_queryStoreHeavyServiceList: { answer: (params, { state }) => sitesFor(state, params) },
  storefrontQueryApp_app_queryStoreList: { answer: (params, { state }) => sitesFor(state, { ...params, type: '' }) },
  storefront_app_queryContractFrameList: {
    answer({ keyword, page, pageSize, customerNo }, { state }) {
      // `customerNo` narrows the list only when it is given: C1023 leaves the third company's
      // contract, and without it the contracts of all customers go on to the keyword.
      const found = state.frameContracts.filter((contract) => (!customerNo || contract.customerNo === String(customerNo)) && holds(keyword, contract.customerName, contract.frameContractNo, contract.contractFrameName))
      return { list: pageOf(found, page, pageSize), total: found.length }
    },
  },
  writeformapp_api_selectWorkNameByServicespId: {
    // Work areas leave under the names `workspaceId` and `workspaceName`, the same fields that a
    // maintenance document writes to a site.
    answer: ({ spaceName }, { state }) => ({
      list: state.workAreas.filter((area) => holds(spaceName, area.spaceName)).map(({ spaceId, spaceName }) => ({ workspaceId: spaceId, workspaceName: spaceName })),
    }),
  },
}

export const queries: Queries = {
  // `pageNum` is passed on as it comes, while `sitesFor` adds 1, so page 1 here matches page 0
  // there.
  storefront_info_list_workspace({ keyword, pageNum, pageSize }, { state }) {
    const found = state.sites.filter((site) => holds(keyword, site.storeNo, site.storeName))
    return { list: pageOf(found, pageNum, pageSize), total: found.length }
  },
}
