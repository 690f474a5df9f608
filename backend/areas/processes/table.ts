import type { State } from '../../areas'
import { isCustomer } from '../accounts'
import { findSite } from '../sites'
import { holds, pageOf, refuse, timeText, type Methods, type Params, type SignedIn } from '../../methods'
import { kindOf, processKinds, stepOf, type KindName } from './kinds'

/** One document of the operations centre. Lists, details, flow records, approvals and counts are views of it. */
export interface Process {
  /** by which flow records and most calls name it */
  number: string
  /** the record's key, for the calls that ask by `id` */
  id: string
  kind: KindName
  /** `processStepCode` */
  step: string
  storeNo: string
  /** the applicant's account, and whose turn it is ('' when it has ended) */
  creator: string
  handler: string
  createTime: string
  records: { createTime: string; operatorName: string; recordComment: string }[]
  /** the record as it was last submitted */
  data: Params
}

type Books = Pick<State, 'processes' | 'accounts'>

/** Who decides for the office. */
const officeAccount = '1002'

export const isOver = (process: Process) => !stepOf(process).waits
export const nameOf = ({ accounts }: Pick<State, 'accounts'>, id: string) => accounts.find(({ accId }) => accId === id)?.ainfoRealname ?? ''

export const findProcess = (state: Pick<State, 'processes'>, kind: KindName | undefined, key: unknown) =>
  state.processes.find(process => (!kind || process.kind === kind) && [process.number, process.id].includes(String(key)))

/** Documents that belong to a site, newest first. */
export const processesOfSite = (state: Pick<State, 'processes'>, kind: KindName, storeNo: unknown) =>
  state.processes.filter(process => process.kind === kind && process.storeNo === String(storeNo)).toReversed()

export function begin(state: Books, kind: KindName, { storeNo, creator, data = {} }: { storeNo: string; creator: string; data?: Params }, at: Date) {
  const { letters, first } = processKinds[kind]
  const turn = state.processes.length + 1
  const process: Process = {
    number: `${letters}${timeText(at).slice(0, 10).replaceAll('-', '')}${String(turn).padStart(4, '0')}`,
    id: String(90000 + turn),
    kind, step: first, storeNo, creator, handler: creator, createTime: timeText(at), records: [], data,
  }
  state.processes.push(process)
  return process
}

/** Every act goes through here, so that the flow record never lacks a line. */
export function act(state: Books, process: Process, step: string, by: string, comment: string, at: Date) {
  process.step = step
  const { waits } = stepOf(process)
  process.handler = waits === 'office' ? officeAccount : waits ? process.creator : ''
  process.records.push({ createTime: timeText(at), operatorName: nameOf(state, by), recordComment: comment })
}

/**
 * A document that its applicant sends: a new one, or `known` once more after it came back. The same record
 * sent again after a lost answer changes nothing.
 */
export function submit({ state, account, now }: SignedIn, kind: KindName, known: Process | undefined, storeNo: unknown, data: Params) {
  const { submitted, name } = processKinds[kind]
  const sent = JSON.stringify(data)
  const again = (known ? [known] : state.processes)
    .find(process => process.kind === kind && process.step === submitted && process.creator === account.accId && JSON.stringify(process.data) === sent)
  if (again) return again
  if (known && stepOf(known).waits !== 'applicant') refuse(409, '该申请已提交，不能修改')
  if (known && known.handler !== account.accId) refuse(403, '您不是该申请的处理人')
  const site = findSite(state, storeNo) ?? refuse(400, '请选择网点')
  if (!known && processesOfSite(state, kind, site.storeNo).some(process => !isOver(process))) refuse(409, `该网点已有进行中的${name}`)

  const process = known ?? begin(state, kind, { storeNo: site.storeNo, creator: account.accId }, now)
  process.data = data
  act(state, process, submitted, account.accId, `提交${name}`, now)
  return process
}

/** Only its applicant gives a document up, and only while it runs. */
export function cancel({ state, account, now }: SignedIn, kind: KindName, number: unknown, reason: unknown = '') {
  const process = findProcess(state, kind, number) ?? refuse(404, '单据不存在')
  if (process.creator !== account.accId) refuse(403, '暂无权限')
  if (isOver(process)) refuse(409, '该单据已结束')
  act(state, process, processKinds[kind].cancelled, account.accId, ['作废', reason].filter(text => text && text !== '无').join('：'), now)
}

/** The office's word on a document: 'pass', 'refuse', 'cancel', or the code of the step that it is put to. */
export function decide(state: State, number: string, what: string, comment = '', now = new Date()) {
  const process = findProcess(state, undefined, number) ?? refuse(404, '单据不存在')
  const kind = kindOf(process)
  const { pass, refuse: back } = stepOf(process)
  const step = { pass, refuse: back, cancel: kind.cancelled }[what] ?? what
  if (!kind.steps[step]) refuse(409, `不能${what}`)
  const word = { pass: '审批通过', refuse: '驳回', cancel: '作废' }[what] ?? kind.steps[step]!.text
  act(state, process, step, officeAccount, [word, comment].filter(Boolean).join('：'), now)
  if (what === 'pass' && isOver(process)) kind.finish?.(process, state)
  return process
}

/** What waits for an account, by the markers of the operations centre. */
export const waitingCounts = (state: State, accId: string) => Object.fromEntries(
  Object.entries(processKinds).flatMap(([kind, { count }]) =>
    count ? [[count, state.processes.filter(process => process.kind === kind && process.handler === accId).length]] : []))

/** The row that every process list shows. */
export function rowOf(state: State, process: Process) {
  const site = findSite(state, process.storeNo)
  const { name, type } = kindOf(process)
  return {
    processNo: process.number,
    storeNo: process.storeNo,
    storeName: site?.storeName ?? '',
    storeAddress: site?.storeAddress ?? '',
    processStatus: name,
    secondStatus: stepOf(process).text,
    processStepCode: process.step,
    processTypeCode: type,
    secondType: '',
    createTime: process.createTime,
    creatorName: nameOf(state, process.creator),
  }
}

/** One page, newest first, of the documents that a list shows. Customers have none. */
export function listOf<Row extends { storeName: string; storeNo: string }>(
  { state, account }: SignedIn, { page, pageSize, keyword }: Params, shown: (process: Process) => boolean, row: (process: Process) => Row,
) {
  if (isCustomer(account)) refuse(403, '没有权限')
  const found = state.processes.filter(shown)
    .map(process => ({ process, row: row(process) }))
    .filter(({ process, row: { storeName, storeNo } }) => holds(keyword, storeName, storeNo, process.number))
    .toSorted((one, other) => other.process.createTime.localeCompare(one.process.createTime))
  return { list: pageOf(found, page, pageSize).map(({ row }) => row), count: found.length }
}

export const flowMethods: Methods = {
  storefront_app_designFlowRecord: {
    answer({ contractNo, processType }, { state }) {
      const process = findProcess(state, undefined, contractNo)
        ?? (processType === 'Storefront' ? processesOfSite(state, 'opening', contractNo)[0] : undefined)
      if (!process) return { records: [], processStatus: '', handlerType: 0, handlerName: '' }
      const handlerName = nameOf(state, process.handler)
      return { records: process.records, processStatus: stepOf(process).text, handlerType: handlerName ? 1 : 0, handlerName }
    },
  },
}
