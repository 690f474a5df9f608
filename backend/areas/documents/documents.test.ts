/*
 * Drives the document calls the way the app does, by account name and call name, and lets decide
 * speak for the office. All tests share one state filled with samples and change it, so each sees
 * what the earlier ones left and picks its documents by step or status, not by fixed numbers. Most
 * walk one document from submission to its end, repeating calls and trying wrong accounts on the
 * way, and then look at the site or the stock.
 */
import { expect, test } from 'vitest'
import { createState, methods, queries } from '../../areas'
import type { SignedIn } from '../../methods'
import { decide } from './index'

const state = createState()
/**
 * Collects what the calls tell other accounts. The first test expects it empty at its start; a
 * later one that compares it whole has to reset it.
 */
let pushed: unknown[] = []
/**
 * Looks among the methods first and then among the queries. Answers come back directly, not as
 * promises, so a refusal can be caught with toThrow.
 */
const as = (accName: string, call: string, params: object) => {
  const account = state.accounts.find((known) => known.accName === accName)!
  const visit = { state, account, now: new Date(), push: (...told: unknown[]) => pushed.push(told) } as unknown as SignedIn
  return (methods[call] ? methods[call].answer(params, visit) : queries[call](params, visit)) as any
}
const openings = (accName: string) => as(accName, 'storefront_query_app_openProcessList', { page: 1, pageSize: 10, keyword: '', filter: '1' }).list
const waiting = (accName: string) => as(accName, 'basic_app_queryHomePageConfig', {}).todoCounts.storeOpen
/**
 * With processType 'Storefront' a site's number works too: when no document has that number, the
 * flow of the site's newest opening is given.
 */
const flow = (contractNo: string) => as('manager', 'storefront_app_designFlowRecord', { contractNo, processType: 'Storefront' })

test('an opening runs from the check over a refusal to its end; lists, flow and counts follow', () => {
  const { storeNo, processNo } = openings('manager').find((row: any) => row.processStepCode === 'sf_info_open')
  const before = waiting('manager')
  // Undefined once the opening has left the list, which is how its end shows below.
  const step = () => openings('manager').find((row: any) => row.processNo === processNo)?.processStepCode

  const [order] = as('manager', 'formInfo_List', { store_no: storeNo })
  expect(order).toMatchObject({ businessType: 'storefront', epcFormStat: '已完成', checkStatus: 'Accepted' })
  as('manager', 'form_check_return', { id: order.id, message: '照片不全' })
  expect(pushed).toEqual([['1007', expect.objectContaining({ msgType: '4', formId: order.id, content: expect.stringContaining('照片不全') })]])
  expect(() => as('manager', 'form_check_OfflineAccepted', { id: order.id })).toThrow('存在未完成工单')
  // With the order's own record at 2, the acceptance that has just been refused goes through.
  state.orders.find(({ id }) => id === order.id)!.record.epc_formStat = 2
  as('manager', 'form_check_OfflineAccepted', { id: order.id })
  expect(as('manager', 'formInfo_List', { store_no: storeNo })[0].checkStatus).toBe('CentreAccepted')

  // The empty id marks a first submission; the second round below carries the id from the details.
  const storefrontInfoOpen = { id: '', storeNo, openTime: '2024-03-05', customerLeftHead: '水果店' }
  const send = (accName = 'manager', record = storefrontInfoOpen) => as(accName, 'storeFront_app_netWorkOpenMaterial', { storefrontInfoOpen: record })
  // Tried before the manager sends, while the step still accepts a submission, so that the refusal
  // is about the account and not the step.
  expect(() => send('office')).toThrow('您不是该申请的处理人')
  send()
  send() // once more, after a lost answer
  expect(step()).toBe('sf_info_open_approve')
  // Down by one although the record was sent twice.
  expect(waiting('manager')).toBe(before - 1)
  // A changed record is not a repetition: its text differs from the stored one, so it counts as a
  // new submission at a step that takes none.
  expect(() => send('manager', { ...storefrontInfoOpen, customerLeftHead: '花店' })).toThrow('已提交')

  decide(state, processNo, 'refuse', '照片不清晰')
  expect(step()).toBe('sf_info_open_refuse')
  expect(flow(processNo)).toMatchObject({ processStatus: '被退回', handlerType: 1, handlerName: '李志强' })
  // The word for the action and the comment are joined by a full-width colon.
  expect(flow(processNo).records.at(-1)).toMatchObject({ operatorName: '周建国', recordComment: '驳回：照片不清晰' })
  expect(flow(storeNo).records).toHaveLength(flow(processNo).records.length)

  // The id must go back with the record, so that the refused document goes on and no second one is
  // begun.
  const { id, ...stored } = as('manager', 'storeFront_app_netWorkOpenDetails', { storeNo })
  send('manager', { ...stored, id, customerLeftHead: '花店' })
  decide(state, processNo, 'pass')
  expect(step()).toBeUndefined()
  // 601 is also the node by which later tests look for a site to work on.
  expect(state.sites.find((site) => site.storeNo === storeNo)!.processNode).toBe('601')
})

test('an opening goes to another handler, who may finish it', () => {
  pushed = []
  // The office may put a document to any step of its kind by the step's code. This makes sure that
  // one stands at sf_info_open, whatever the first test has used up.
  decide(state, openings('manager')[0].processNo, 'sf_info_open')
  const { storeNo } = openings('manager').find((row: any) => row.processStepCode === 'sf_info_open')
  const hand = (accName: string, handler: string) => as(accName, 'storefront_app_updateStorefrontOpenHandler', { handler, accId: '', storeNo })
  expect(() => hand('manager', '1004')).toThrow('不能处理')
  hand('manager', '1005')
  // One message only: the refused attempt for 1004 has told nobody.
  expect(pushed).toEqual([['1005', expect.objectContaining({ msgType: '11' })]])
  expect(openings('manager').map((row: any) => row.storeNo)).not.toContain(storeNo)
  expect(openings('dispatcher').map((row: any) => row.storeNo)).toContain(storeNo)
  // The manager has lost the turn with the opening, so he cannot hand it on again.
  expect(() => hand('manager', '1002')).toThrow('您不是')
})

test('only the applicant gives a document up, once; a maintained site changes when the office agrees', () => {
  const site = state.sites.find(({ processNode }) => processNode === '601')!
  const maintain = (maintainData: object, beforeData?: object) => as('manager', 'storeFront_app_infoMainCommit', { maintainData, beforeData })
  const list = () => as('manager', 'storefront_query_app_maintainProcessList', { page: 1, pageSize: 10, keyword: site.storeNo, filter: 0 }).list
  // A refused document still runs, as it waits for its applicant, and would block the new one for
  // this site.
  for (const row of list()) if (row.processStepCode.endsWith('_refuse')) as('manager', 'storeFront_app_maintainCancel', { maintainNo: row.processNo })

  const data = { storeNo: site.storeNo, storeName: '新店名', hostData: [], maintainNo: '' }
  maintain(data, { storeName: site.storeName })
  // Another name makes it a different record, so it meets the rule of one running maintenance for
  // each site and is not taken for a repetition.
  expect(() => maintain({ ...data, storeName: '又一个' })).toThrow('该网点已有进行中的信息维护')
  const [{ processNo: maintainNo }] = list()
  const details = () => as('manager', 'storeFront_app_maintainInfoApp', { maintainNo })
  decide(state, maintainNo, 'refuse')
  expect(details()).toMatchObject({ maintainType: 'init', finish: false, operator: '1003' })
  // No beforeData this time; the details must still show the site's present name as the one before
  // the change.
  maintain({ ...data, maintainNo, storeName: '更好的店名' })
  expect(details()).toMatchObject({ afterChangeInfo: { storeName: '更好的店名' }, beforeChangeInfo: { storeName: site.storeName } })
  // Deciding for the office does not include voiding: that is left to the creator.
  expect(() => as('office', 'storeFront_app_maintainCancel', { maintainNo })).toThrow('暂无权限')
  decide(state, maintainNo, 'pass')
  // `site` was found at the start, so the change has to be written into that same object.
  expect(site.storeName).toBe('更好的店名')
  expect(() => as('manager', 'storeFront_app_maintainCancel', { maintainNo })).toThrow('已结束')
})

test('resumptions are listed by state and bring the site back into service', () => {
  const rows = (status: string) => as('manager', 'storeFront_app_queryStoreHeavyServiceRecordList', { page: 1, pageSize: 50, keyword: '', status }).list
  expect(new Set(rows('0').map((row: any) => row.status))).toEqual(new Set([0]))
  // Finished and voided ones share a list, because ownDocuments compares the status without its
  // sign.
  expect(new Set(rows('1').map((row: any) => row.status))).toEqual(new Set([1, -1]))
  // Status 2 is one that was refused, so it can be sent again under its id.
  const { id, storeNo } = rows('').find((row: any) => row.status === 2 && row.heavyServiceType === '3')
  const record = as('manager', 'storeFront_app_netWorkHeavyServiceDetails', { id })
  expect(record).toMatchObject({ id, finish: false, creator: '1003', heavyServiceNo: expect.stringMatching(/^CF/) })
  as('manager', 'storeFront_app_heavyServiceNetWorkMaterial', { storefrontInfoHeavyService: { ...record, openTime: '2024-05-01' } })
  decide(state, record.heavyServiceNo, 'pass')
  expect(state.sites.find((site) => site.storeNo === storeNo)!.processNode).toBe('601')
})

test('devices are added with two approvals and taken away with one; the site follows at the end', () => {
  const [site] = state.sites.filter(({ processNode }) => processNode === '601')
  const there = () => as('manager', 'storefront_device_list', { storeNo: site!.storeNo, pageNum: 1 })
  const before = there()
  const send = (record: object) => as('manager', 'storeFront_app_storeReduceChange', { storefrontDeviceChange: { id: '', changeNo: '', storeNo: site!.storeNo, remark: '换主机', ...record } })
  // New documents are added at the end, so this is right only until another one is begun; sending
  // a known one again does not change it.
  const last = () => state.documents.at(-1)!.number
  const waiting = (changeNo: string) => as('manager', 'storefront_query_app_approvalProcessList', { page: 1, pageSize: 50, filter: '1' }).list.find((row: any) => row.processNo === changeNo)

  // The form calls the host 0. The stored row is expected with isMain 1 and the site's name as
  // userName, both filled in by the server.
  send({ changeType: '0', changeDeviceList: [{ isNew: 1, isMain: 0, quantity: 1, warehouseCategoryName: ['主机', '报警主机'] }], isChangeDevice: [before[0]] })
  const added = last()
  expect(waiting(added)).toMatchObject({ processTypeCode: 'StorefrontDeviceChange', processStepCode: 'device_change_unusual', secondType: '' })
  // The department's call is good for device_change_check only, and the document still waits at
  // device_change_unusual.
  expect(() => as('manager', 'storeFront_app_reduceLoadingApproveAdopts', { changeNo: added })).toThrow('已处理')
  as('manager', 'storeFront_app_directorApproveAdopts', { changeNo: added })
  as('manager', 'storeFront_app_reduceLoadingApproveReturns', { changeNo: added, reason: '数量有误' })
  const stored = as('manager', 'storeFront_app_netWorkChangeDetails', { changeNo: added })
  expect(stored).toMatchObject({ finish: false, operator: '1003', changeDeviceList: [{ isMain: 1, userName: site!.storeName }] })
  // Sent with its id the same document goes on, but from device_change_unusual, so the director
  // has to approve once more.
  send({ changeType: '0', id: stored.id, changeNo: added, changeDeviceList: stored.changeDeviceList, isChangeDevice: [before[0]] })
  as('manager', 'storeFront_app_directorApproveAdopts', { changeNo: added })
  as('manager', 'storeFront_app_reduceLoadingApproveAdopts', { changeNo: added })
  as('manager', 'storeFront_app_retrofittingDataFill', { changeNo: added, picUrl: ['/kms/1.jpg'] })
  // Two approvals and the photos have not touched the site; only the office's pass does.
  expect(there()).toEqual(before)
  decide(state, added, 'pass')
  // The replaced first device is gone and the new one stands at the end, so the number of rows is
  // the same as before.
  expect(there().map(({ deviceId }: any) => deviceId)).toEqual([...before.slice(1).map(({ deviceId }: any) => deviceId), expect.any(String)])
  expect(state.hosts.at(-1)).toMatchObject({ storeNo: site!.storeNo, openState: '0' })

  send({ changeType: '1', changeDeviceList: [{ ...there().at(-1), check: true }], picUrl: ['/kms/1.jpg'] })
  expect(waiting(last())).toMatchObject({ processStepCode: 'device_change_check', secondType: 'SubtractDevices' })
  as('manager', 'storeFront_app_reduceLoadingApproveAdopts', { changeNo: last() })
  // The department's pass leads to device_change_accept, which the details show as 3.
  expect(as('manager', 'storeFront_app_netWorkChangeDetails', { changeNo: last() }).status).toBe(3)
  decide(state, last(), 'pass')
  // One out and one in by the addition, then one out by the reduction: one fewer than at the
  // start.
  expect(there()).toHaveLength(before.length - 1)
})

test('accessories are asked for within the stock, which falls when they are handed out', () => {
  const [{ productDescId, count }] = as('manager', 'warehouse_app_queryAuxModelList', { type: '电源' })
  const ask = (quantity: number) => as('manager', 'warehouse_app_createAuxApply', { remark: '', warehouseId: 301, auxInfo: [{ descId: productDescId, quantity }] })
  expect(() => ask(0)).toThrow('数量')
  // One more than the stock is the smallest quantity that has to fail.
  expect(() => ask(count + 1)).toThrow('库存不足')
  const list = (status: string) => as('manager', 'warehouse_app_queryAuxApplyList', { page: 1, pageSize: 50, status, keyword: '' })
  const before = list('1').length
  ask(3)
  ask(3) // once more, after a lost answer
  // Two equal requests make one document, so the stock below falls by 3 and not by 6.
  expect(list('1')).toHaveLength(before + 1)
  const [{ id, reserveNo }] = list('')
  expect(as('manager', 'warehouse_app_queryAuxApplyInfo', { billId: id })).toMatchObject({ reserveNo, warehouseName: '安平安防服务有限公司', itemList: [{ type: '电源', count: 3 }] })
  decide(state, reserveNo, 'pass')
  expect(list('2')[0].id).toBe(id)
  expect(as('manager', 'warehouse_app_queryAuxModelList', { type: '电源' })[0].count).toBe(count - 3)
})
