import type { State } from '../../areas'
import { dateText, dayText } from '../days'
import { hostsOfSite } from '../hosts'
import { dispatch, fieldOf, isOpen, nextNumber, orderKinds } from '../orderLife'
import { oweContract } from '../payments/orders'
import { dropOrders } from '../payments/payments'
import { findSite, siteDevicesOf } from '../sites'
import { refuse, timeText, type Params } from '../../methods'
import { begin, documentsOfSite, isOver, move, type Document, type Mover } from './life'

/** A design and the contract made of it are one document, known by its contract number. */
export const designKinds = ['design', 'renewal', 'change']

/** The contract that runs at a site, or ran there last. */
export const runningContract = (state: State, storeNo: unknown) =>
  state.documents.findLast(({ kind, step, storeNo: own }) => designKinds.includes(kind) && own === String(storeNo) && /_(service|succession)$/.test(step))
    ?? state.documents.findLast(({ kind, step, storeNo: own }) => designKinds.includes(kind) && own === String(storeNo) && !step.endsWith('_cancel'))

/** Some calls name the process where the site is asked for, others the site alone. */
export const designNamed = (state: State, { contractNo, storeNo }: Params) => [contractNo, storeNo].filter(Boolean)
  .map((key) => state.documents.find(({ kind, number }) => designKinds.includes(kind) && number === String(key)) ?? runningContract(state, key))
  .find(Boolean) ?? refuse(404, '方案不存在')

/** The end of a term: the frame contract's own, or the last day of the months that were agreed upon. */
export function contractEnd({ frameContractNo, endTime, serviceMonth }: Params, signTime: unknown) {
  if (frameContractNo) return String(endTime).slice(0, 10)
  const [year, month, date] = dayText(signTime).split('-').map(Number) as [number, number, number]
  const month0 = month - 1 + Number(serviceMonth)
  // A term from the 31st ends with the month, not a few days into the next.
  const lastDay = new Date(year, month0 + 1, 0).getDate()
  return dateText(new Date(year, month0, date > lastDay ? lastDay : date - 1))
}

/** What one document brings about in others needs nobody's turn. */
const byItself = (by: Mover): Mover => ({ ...by, office: true })

const predecessorOf = (state: State, document: Document) => state.documents.findLast((other) =>
  other !== document && designKinds.includes(other.kind) && other.storeNo === document.storeNo && /_(service|succession)$/.test(other.step))

/** Another design for a site has been sent. */
export function succeedContract(document: Document, by: Mover) {
  const before = predecessorOf(by.state, document)
  if (before?.step.endsWith('_service')) move(byItself(by), before, 'succeed', { told: `提交${document.kind === 'renewal' ? '续签' : '变更'}方案` })
}

/** A contract that was given up takes with it what it had begun. */
export function endContract(document: Document, by: Mover) {
  const { state } = by
  const { kind, storeNo, number } = document
  dropOrders(state, number)
  if (kind !== 'design') {
    const before = predecessorOf(state, document)
    if (before?.step.endsWith('_succession')) move(byItself(by), before, 'resume', { told: '恢复运营' })
    return
  }
  for (const opening of documentsOfSite(state, 'opening', storeNo)) if (!isOver(opening)) move(byItself(by), opening, 'void', { comment: '合同作废' })
  for (const order of state.orders) if (order.record.store_no === storeNo && order.record.businessType === 'storefront' && isOpen(order)) order.record.epc_formStat = 3
  for (const host of hostsOfSite(state, storeNo)) host.openState = '3'
  const site = findSite(state, storeNo)
  if (site) site.processNode = '999'
}

/** The office has passed a contract: it has a customer, a term and a price, and a new site is built and opened. */
export function beginContract(document: Document, by: Mover) {
  const { state } = by
  const { kind, storeNo, data: { design, contract } } = document
  contract.customerNo = customerOf(state, contract)
  Object.assign(design, { startTime: `${dayText(contract.signTime)} 00:00:00`, endTime: `${contractEnd(design, contract.signTime)} 00:00:00` })
  const site = findSite(state, storeNo)!
  site.contractEndTime = design.endTime.replace('00:00:00', '23:59:00')
  oweContract(state, {
    contractNo: document.number, storeNo, customerNo: contract.customerNo, amount: design.amount, chargeStartTime: design.startTime, chargeEndTime: site.contractEndTime,
  }, by.now)
  if (kind === 'design') return equip(document, by)
  const before = predecessorOf(state, document)
  if (before) move(byItself(by), before, 'end', { told: '由新合同接替' })
}

function customerOf({ customers }: State, contract: Params) {
  const known = customers.find(({ customerNo, taxName, taxIdNo }) => customerNo === contract.customerNo || (taxName === contract.taxName && taxIdNo === contract.taxIdNo))
  if (known) return known.customerNo
  const { taxName, taxIdNo, taxAddress, taxTel, taxBankers, taxAccount, taxKind, taxType, operationNature, contacts, contactsTel } = contract
  const customerNo = `C${Math.max(...customers.map((customer) => Number(customer.customerNo.slice(1)))) + 1}`
  customers.push({ customerNo, taxName, taxIdNo, taxAddress, taxTel, taxBankers, taxAccount, taxKind, taxType, operationNature, contacts, contactsTel })
  return customerNo
}

/** Puts devices into a site's books; each host gets its number. */
export function addInstalled(state: State, storeNo: string, rows: Params[], openState: string, phone = '') {
  const site = findSite(state, storeNo)!
  const highest = (key: 'userId' | 'userPlatid' | 'devId') => Math.max(...state.hosts.map((host) => Number(host[key])))
  let last = Math.max(0, ...siteDevicesOf(state, storeNo).map(({ deviceId }) => Number(deviceId.slice(site.id.length))))
  for (const row of rows) {
    const path: string[] = row.warehouseCategoryName ?? []
    const model = row.deviceModel ?? path.join('/')
    const userPlatid = row.isMain === 1 ? String(highest('userPlatid') + 7) : ''
    const deviceId = `${site.id}${++last}`
    state.siteDevices.push({
      deviceId, storeNo, model, deviceModel: model, category: path.at(-1) ?? '', warehouseCategoryName: path,
      productName: row.deviceModel ?? path.at(-1) ?? '', productNo: String(row.warehouseDeviceId ?? ''), quantity: row.quantity,
      newOrOld: row.isNew ? '新' : '旧', isRent: site.isRent, isMain: row.isMain, devPlantId: userPlatid, serialNo: `SN${deviceId}08`,
    })
    if (row.isMain === 1) state.hosts.push({
      userId: String(highest('userId') + 1), userPlatid, userName: row.userName || site.storeName, userAddress: row.userAddress || site.storeAddress,
      userGpsx: site.storeGpsx, userGpsy: site.storeGpsy, userContactsname: site.storeContacts, userContactsphone: site.storeTel,
      userContactsname2: '', userContactsphone2: phone, workspaceId: site.workspaceId, workspaceName: site.workspaceName,
      groupId: String(100 + Number(site.workspaceId)), storeNo, fileUrl: '', userArm: 0, openState, userPayment: 0, userOnline: 0, openTime: '',
      accId: site.accId, accName: '', devId: String(highest('devId') + 1), armTime: '', armPerson: '',
    })
  }
}

/** Engineering gets its order, the applicant the opening. */
function equip({ storeNo, creator, data: { device, info } }: Document, by: Mover) {
  const { state, account, now, push } = by
  const site = findSite(state, storeNo)!
  site.processNode = '303'
  addInstalled(state, storeNo, device, '1', info?.siteTel1)
  const engineering = orderKinds[2]
  const [host] = hostsOfSite(state, storeNo)
  const worker = '1007'
  const order = dispatch(state, engineering, {
    epc_showid: nextNumber(state, engineering, now), user_id: host!.userId, epc_type: '0', [engineering.handler]: worker, businessType: 'storefront', servicesp_id: '301',
  }, account, now)
  push(worker, { msgType: engineering.msgType, formId: order.id, subject: '您有新的工程单', username: site.storeName, createTime: fieldOf(order, 'createtime') })

  const opening = begin(state, 'opening', { storeNo, creator }, now)
  move(byItself(by), opening, 'begin', { told: '合同通过，待施工与资料上报' })
  push(creator, { msgType: '11', subject: '网点开通', username: site.storeName, content: `${site.storeName}待开通`, createTime: timeText(now) })
}
