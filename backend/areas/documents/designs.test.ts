/*
 * Plays whole contract lives through the callable methods, as accounts of the app would, and
 * checks what lists, counts and state show after the steps. The first test takes one new shop from
 * its design through refusals, contract and opening to a renewal, and each step needs the ones
 * before it. The second cancels a contract that waits for its opening. Both share one state, so
 * the second also sees what the first has left there.
 */
import { expect, test } from 'vitest'
import { createState, methods } from '../../areas'
import type { SignedIn } from '../../methods'
import { oweContract } from '../payments/orders'
import { decide } from './index'

const state = createState()
/**
 * Collects what the methods push, and also what decide pushes when it is handed a callback.
 */
const pushed: [string, any][] = []
/**
 * Calls a method as the named account, with the shared state and the present time. Only the parts
 * of a visit listed here exist, hence the cast.
 */
const as = (accName: string, call: string, params: object = {}) => {
  const account = state.accounts.find((known) => known.accName === accName)!
  return methods[call].answer(params, { state, account, now: new Date(), push: (...told: any) => pushed.push(told) } as unknown as SignedIn) as any
}
const page = { page: 1, pageSize: 100, keyword: '' }
/**
 * The default filter 1 gives all orders of the account in the design list, but in the approval
 * list those still to be judged. Filter 2 there gives those already decided.
 */
const find = (list: string, processNo: string, filter = '1') =>
  as('manager', list, { ...page, filter }).list.find((row: any) => row.processNo === processNo)
const counts = () => as('manager', 'basic_app_queryHomePageConfig').todoCounts

/**
 * The first row has no category ids, the second no device id or model. Both leave out isMain,
 * which the server then has to work out from the category names.
 */
const device = [
  { isNew: 1, quantity: 1, warehouseCategoryName: ['主机', '报警主机'], warehouseDeviceId: '6001', deviceModel: 'AP-H32' },
  { isNew: 0, quantity: 3, warehouseCategoryName: ['报警配件', '探测器'], warehouseCategoryId: ['12', '1102'] },
]
const design = {
  storeName: '望江 & 茶馆', storeAddress: '上城区望江路1号', storeGpsx: 120.17, storeGpsy: 30.24, workspaceName: '上城工作区', workspaceId: '504', storePics: ['/kms/1.jpg'],
  serviceLevel: '一星', amount: '3600', companyCode: '301', companyName: '安平安防服务有限公司', constructionRemark: '无', talkerName: '', contractNo: '', contractType: 'create', storeNo: '',
  indemnityAmount: '50000', isRent: 1, projectCost: '300', serviceMonth: '12', remark: '急', standardAmount: 975, operator: '1003', isOtherPlace: 0, otherCost: '0', storeType: 'storefront',
}
const contract = {
  signTime: '2024-3-5', operationNature: '餐饮食品类', contacts: '林小茶', contactsTel: '13857120001', taxName: '望江茶业有限公司', taxIdNo: '91330102MA2C9', taxAddress: '', taxTel: '', taxBankers: '',
  taxAccount: '', customerNo: '', operator: '1003', processNo: '', notStandardRules: '', isStandard: 1, payCycleMonth: '-1', taxType: '2', taxKind: '1', contractRemark: '按年',
}

test('a shop from its design to its opening, and its contract on to the next', () => {
  const before = counts()
  // Takes changes to the form; a contractNo among them sends an existing design again instead of
  // beginning a new one.
  const commit = (changed = {}) => as('manager', 'storefront_app_conceptualDesignCommit', { design: { ...design, ...changed }, device })
  expect(() => as('manager', 'storefront_app_conceptualDesignCommit', { design, device: [{ ...device[0], quantity: 0 }] })).toThrow('数量为0')
  commit()
  commit() // once more, after a lost answer
  // The newest document is the last in the list, which several steps below rely on too.
  const contractNo = state.documents.at(-1)!.number
  // One more, not two: the repeated commit hasn't made a second document.
  expect(counts().orderApprove).toBe(before.orderApprove + 1)
  expect(find('storefront_query_app_approvalProcessList', contractNo)).toMatchObject({ storeName: '望江 & 茶馆', processStepCode: 'sf_design_quote', creatorName: '李志强' })

  expect(() => as('dispatcher', 'storefront_app_approvalDesign', { contractNo })).toThrow('您不是')
  expect(() => as('manager', 'storefront_app_refuseDesign', { contractNo, remark: '' })).toThrow('退回原因')
  as('manager', 'storefront_app_refuseDesign', { contractNo, remark: '报价过低' })
  // The refused design has gone back to its creator, so it shows under filter 3, the orders that
  // wait for the account itself.
  expect(find('storefront_query_app_designProcessList', contractNo, '3')).toMatchObject({ processStatus: '方案设计', secondStatus: '被驳回' })
  expect(find('storefront_query_app_approvalProcessList', contractNo, '2')).toBeTruthy()
  commit({ contractNo, amount: '4200' })
  as('manager', 'storefront_app_approvalDesign', { contractNo })
  as('manager', 'storefront_app_approvalDesign', { contractNo }) // once more, after a lost answer
  // The account that decided may repeat its call without harm, while another account is told that
  // the matter is settled.
  expect(() => as('office', 'storefront_app_approvalDesign', { contractNo })).toThrow('已处理')

  // The design has passed, but its step is still sf_info. A contract is accepted from sf_contract
  // on, which takes the site information first.
  expect(() => as('manager', 'storefront_app_createOrUpdateContract', { ...contract, contractNo })).toThrow('请先提交网点信息')
  const { storeNo } = find('storefront_query_app_openProcessList', contractNo)
  const read = as('manager', 'storefront_app_queryDesignInfo', { contractNo, storeNo })
  // The numbers come from the categories: 主机 gives 1, a detector 0. The device id that wasn't
  // posted comes back as null.
  expect(read).toMatchObject({ design: { amount: '4200', storeNo }, info: { isRent: 1, storeName: '望江 & 茶馆' }, device: [{ isMain: 1 }, { isMain: 0, warehouseDeviceId: null }] })
  expect(as('manager', 'storefront_app_queryStoreInfo', { contractNo }).info).toBeNull()
  as('manager', 'storefront_app_createStorefrontInfo', {
    info: { storeNo, storeName: '望江茶馆', storeContacts: '林小茶', storeTel: '13857120001', store_pics: ['/kms/2.jpg'], storeAddress: '', storeGpsx: '', storeGpsy: '' },
    device: [{ id: read.device[0].id, userName: '茶馆主机', userAddress: '一楼' }],
  })
  // The new name has replaced the one of the design, while the address sent empty has left the old
  // one in place.
  expect(as('manager', 'storefront_query_app_designInfo', { contractNo })).toMatchObject({
    design: { storeName: '望江茶馆', storeAddress: '上城区望江路1号', serviceMonth: '12个月', devices: [{ mainType: '主机', modelType: 'AP-H32' }, { modelType: '报警配件/探测器' }] },
    contract: null, info: { processNode: '301', store_pics: ['/kms/2.jpg'] },
  })

  // The last day counts: 12 months from 2024-03-05 end on 2025-03-04.
  expect(as('manager', 'storefront_query_app_contractExpiryTime', { contractNo, signTime: '2024-3-5' })).toBe('2025-03-04')
  as('manager', 'storefront_app_createOrUpdateContract', { ...contract, contractNo })
  decide(state, contractNo, 'refuse', '缺少联系人')
  expect(find('storefront_query_app_contractProcessList', contractNo)).toMatchObject({ secondStatus: '被驳回' })
  // Another contact is sent the second time, so the customer checked below shows which version was
  // used.
  as('manager', 'storefront_app_createOrUpdateContract', { ...contract, contractNo, contacts: '林大茶' })
  decide(state, contractNo, 'pass', '', (...told) => pushed.push(told))
  // The list holds all that was pushed through the calls above, so this also tells that none of
  // them pushed anything before the contract passed.
  expect(pushed.map(([to, { msgType }]) => [to, msgType])).toEqual([['1007', '4'], ['1003', '11']])
  expect(state.customers.at(-1)).toMatchObject({ taxName: '望江茶业有限公司', contacts: '林大茶' })
  // The order takes 4200, the amount of the corrected design, and its period begins on the signing
  // day.
  expect(as('manager', 'storefront_app_queryPaymentOrderList', { ...page, keyword: storeNo }).list).toMatchObject([{ orderAmount: 4200, chargeStartTime: '2024-03-05 00:00:00' }])
  // The host is there as soon as the contract passes, with openState 1; it turns to 0 when the
  // opening passes further down.
  expect(state.hosts.at(-1)).toMatchObject({ storeNo, userName: '茶馆主机', openState: '1' })

  // Passing the contract has begun a second document, of the opening, which now is the last one.
  const opening = state.documents.at(-1)!
  expect(find('storefront_query_app_openProcessList', opening.number)).toMatchObject({ storeNo, processStepCode: 'sf_info_open' })
  const order = state.orders.at(-1)!
  expect(() => as('manager', 'form_check_OfflineAccepted', { id: order.id })).toThrow('未完成工单')
  // Set by hand in the state; the same call that was just refused then goes through.
  order.record.epc_formStat = 2
  as('manager', 'form_check_OfflineAccepted', { id: order.id })
  as('manager', 'storeFront_app_netWorkOpenMaterial', { storefrontInfoOpen: { id: '', storeNo, openTime: '2024-04-01' } })
  decide(state, opening.number, 'pass')
  expect(state.sites.at(-1)).toMatchObject({ processNode: '601', openTime: '2024-04-01 00:00:00' })
  expect(state.hosts.at(-1)).toMatchObject({ openState: '0', openTime: '2024-04-01 00:00:00' })
  // The contract still runs from its signing, not from the later opening of the site.
  expect(as('manager', 'storefront_info_contract_list', { storeNo })).toMatchObject([{ contractNo, startTime: '2024-03-05', endTime: '2025-03-04' }])
  expect(() => as('manager', 'storefront_app_cancelDesign', { contractNo, remark: '' })).toThrow('已结束')

  // Uses the devices at the site as the server lists them, so this also proves that those rows can
  // be posted back as they are.
  const renew = () => as('manager', 'storefront_app_conceptualDesignCommit', { design: { storeNo, contractNo: '', contractType: 'renew', amount: '3800', serviceMonth: '24', isRent: 1 }, device: as('manager', 'storefront_query_app_storeDevices', { storeNo }) })
  renew()
  const next = state.documents.at(-1)!.number
  const status = () => find('storefront_query_app_designProcessList', contractNo, '4').secondStatus
  expect(status()).toBe('合同续签/变更')
  // The renewal isn't over yet, so a change for the same site has to wait. Once it is cancelled,
  // the old contract returns to service and the next renewal is accepted.
  expect(() => as('manager', 'storefront_app_conceptualDesignCommit', { design: { storeNo, contractType: 'change', isRent: 1 }, device })).toThrow('已有进行中')
  as('manager', 'storefront_app_cancelDesign', { contractNo: next, remark: '客户改主意' })
  expect(status()).toBe('运营中')
  renew()
  const last = state.documents.at(-1)!.number
  as('office', 'storefront_app_refuseDesign', { contractNo: last, remark: '报价过低' })
  // Asked by storeNo alone, the method gives the refused renewal rather than the running contract.
  // Its contractNo goes back with the form, so the commit below corrects that document.
  const { design: returned, device: kept } = as('manager', 'storefront_app_queryDesignInfo', { storeNo })
  expect(returned).toMatchObject({ contractNo: last, amount: '3800' })
  as('manager', 'storefront_app_conceptualDesignCommit', { design: { ...returned, amount: '3900' }, device: kept })
  as('office', 'storefront_app_approvalDesign', { contractNo: last })
  const signed = as('manager', 'storefront_app_queryDesignInfo', { contractNo: last }).design
  // The renewal hasn't been signed: the tax number comes from the contract before it, the
  // historyAmount from the earlier design, and signTime is the day after the old end.
  expect(signed).toMatchObject({ contractType: 'renew', historyAmount: '4200', taxIdNo: '91330102MA2C9', signTime: expect.stringMatching(/^2025-03-05/) })
  as('manager', 'storefront_app_createOrUpdateContract', { ...contract, contractNo: last, signTime: signed.signTime.slice(0, 10) })
  decide(state, last, 'pass')
  expect(status()).toBe('已结束')
  // 24 months from 2025-03-05 end on 2027-03-04.
  expect(as('manager', 'storefront_query_app_storeInfo', { storeNo }).contractEndTime).toMatch(/^2027-03-04/)
})

test('a design that is given up takes its site and its opening with it', () => {
  // Comes from the sample documents, as the contract of the first test has left sf_build by now.
  const built = state.documents.find(({ step, creator }) => step === 'sf_build' && creator === '1003')!
  // Gives the contract an order first, so that its removal can be seen below.
  oweContract(state, { contractNo: built.number, storeNo: built.storeNo, customerNo: 'C1021', amount: 100, chargeStartTime: '', chargeEndTime: '' }, new Date())
  as('manager', 'storefront_app_cancelDesign', { contractNo: built.number, remark: '客户撤店了' })
  expect(state.contractOrders.filter(({ contractNo }) => contractNo === built.number)).toEqual([])
  expect(state.documents.filter(({ kind, storeNo }) => kind === 'opening' && storeNo === built.storeNo).map(({ step }) => step)).toEqual(['sf_info_open_cancel'])
  expect(state.sites.find(({ storeNo }) => storeNo === built.storeNo)!.processNode).toBe('999')
  expect(as('manager', 'storefront_query_app_designInfo', { contractNo: built.number }).design.approvalStatus).toBe('cancel')
})
