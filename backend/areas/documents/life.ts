import type { State } from '../../areas'
import { hasRight, isCustomer, staffOnly, type Account } from '../accounts'
import { numberOn } from '../days'
import { findSite } from '../sites'
import { holds, pageOf, refuse, timeText, type Methods, type Params, type SignedIn } from '../../methods'

/** One document of the operations centre. Lists, details, flow records, approvals and counts are views of it. */
export interface Document {
  /** by which flow records and most calls name it */
  number: string
  /** the record's key, for the calls that ask by `id` */
  id: string
  kind: string
  /** `processStepCode` */
  step: string
  storeNo: string
  /** the applicant's account */
  creator: string
  /** the account whose turn it is; '' when it has ended, and while any approver may decide */
  handler: string
  createTime: string
  /** `decided`: an approver's word */
  records: { createTime: string; operatorName: string; recordComment: string; accId: string; decided: boolean }[]
  /** the record as it was last submitted */
  data: Params
  /** its text as it came, by which a submission that comes twice is known */
  sent: string
}

/** A step of a document's life. */
export interface Step {
  /** `processStatus`; the kind's name when left out */
  stage?: string
  /** `secondStatus` */
  text: string | ((document: Document) => string)
  /**
   * Whose turn it is; nobody's once the document has ended. Approvers sign in to the app, the office decides
   * outside it, and a document whose turn is `others` goes on when another one does.
   */
  turn?: 'applicant' | 'approver' | 'office' | 'others'
  /** Where each action leads from here. `void` needs no entry, see the kind. */
  to?: Record<string, string>
  /** What changes elsewhere when a document comes to this step. */
  effect?(document: Document, by: Mover): void
}

/** A kind of document, as data. */
export interface Kind {
  /** `processTypeCode`, by which flow records are asked for */
  type: string
  secondType?: string
  /** the first letters of its numbers */
  letters: string
  name: string
  /** where a void leads from each step that is somebody's turn */
  voided: string
  /** by its applicant alone when left out */
  voidedBy?: 'staff'
  /** A document begins at `new`. */
  steps: Record<'new' | (string & {}), Step>
}

/** Whoever moves a document. The office's word comes from outside the app and may also put it to any step. */
export interface Mover extends Pick<SignedIn, 'state' | 'account' | 'now' | 'push'> {
  office?: boolean
}

/** Who decides for the office. */
const officeAccount = '1002'
const approverRight = '250412'

const kinds = new Map<string, Kind>()
/** Each file of this folder makes its kinds known when it is loaded. */
export function addKinds(more: Record<string, Kind>) {
  for (const [name, kind] of Object.entries(more)) kinds.set(name, kind)
}
const kindNamed = (name: string) => kinds.get(name)!
export const kindOf = ({ kind }: Pick<Document, 'kind'>) => kindNamed(kind)
export const stepOf = (document: Pick<Document, 'kind' | 'step'>): Step => kindOf(document).steps[document.step] ?? { text: '' }
export const textOf = (document: Document) => {
  const { text } = stepOf(document)
  return typeof text === 'string' ? text : text(document)
}
export const isOver = (document: Document) => !stepOf(document).turn
export const nameOf = ({ accounts }: Pick<State, 'accounts'>, id: string) => accounts.find(({ accId }) => accId === id)?.ainfoRealname ?? ''

/** Whether it is an account's turn. */
export const waitsFor = (document: Document, account: Account) =>
  stepOf(document).turn === 'approver' ? hasRight(account, approverRight) && !isCustomer(account) : document.handler === account.accId

/** Whether an account has approved or refused it. */
export const decidedBy = (document: Document, { accId }: Account) => document.records.some((line) => line.decided && line.accId === accId)

const findDocument = (state: Pick<State, 'documents'>, kinds: string | string[] | undefined, key: unknown) =>
  state.documents.find((document) => (!kinds || kinds.includes(document.kind)) && [document.number, document.id].includes(String(key)))

export const documentNamed = (state: Pick<State, 'documents'>, kinds: string | string[] | undefined, key: unknown) =>
  findDocument(state, kinds, key) ?? refuse(404, '单据不存在')

/** Documents that belong to a site, newest first. */
export const documentsOfSite = (state: Pick<State, 'documents'>, kind: string, storeNo: unknown) =>
  state.documents.filter((document) => document.kind === kind && document.storeNo === String(storeNo)).toReversed()

/** A new document. It stands at `new` until it is moved. */
export function begin(state: Pick<State, 'documents'>, kind: string, { storeNo, creator, data = {}, number }: { storeNo: string; creator: string; data?: Params; number?: string }, at: Date) {
  const turn = state.documents.length + 1
  const document: Document = {
    number: number ?? numberOn(kindNamed(kind).letters, at, turn),
    id: String(90000 + turn),
    kind, step: 'new', storeNo, creator, handler: creator, createTime: timeText(at), records: [], data, sent: '',
  }
  state.documents.push(document)
  return document
}

/** Puts a document to a step and writes its line. Alone it is for samples: everybody else calls `move`. */
export function put(state: Pick<State, 'accounts'>, document: Document, step: string, accId: string, comment: string, at: Date) {
  const decided = stepOf(document).turn === 'approver' && step !== kindOf(document).voided
  document.step = step
  const { turn } = stepOf(document)
  document.handler = turn === 'office' ? officeAccount : turn === 'applicant' ? document.creator : ''
  document.records.push({ createTime: timeText(at), operatorName: nameOf(state, accId), recordComment: comment, accId, decided })
}

function checkTurn(by: Mover, document: Document, action: string) {
  if (by.office) return
  if (action === 'void') {
    if (kindOf(document).voidedBy === 'staff' ? isCustomer(by.account) : document.creator !== by.account.accId) refuse(403, '暂无权限')
    if (isOver(document)) refuse(409, '该单据已结束')
    return
  }
  if (!stepOf(document).to?.[action]) refuse(409, isOver(document) ? '该单据已结束' : action === 'submit' ? '该申请已提交，不能修改' : '该单据已处理，请刷新后查看')
  if (!waitsFor(document, by.account)) refuse(403, '您不是该申请的处理人')
}

const words: Record<string, string> = { pass: '审批通过', refuse: '驳回', void: '作废' }

/**
 * The one way on for a document: sees whose turn it is, takes the step that the action leads to, writes the line
 * of the flow record and does what that step brings about. `told` is the line's text when the action has no word.
 */
export function move(by: Mover, document: Document, action: string, { comment, told, data }: { comment?: unknown; told?: string; data?: Params } = {}) {
  checkTurn(by, document, action)
  const { name, steps, voided } = kindOf(document)
  const step = stepOf(document).to?.[action] ?? (action === 'void' ? voided : by.office && steps[action] ? action : refuse(409, `不能${action}`))
  const word = told ?? words[action] ?? (action === 'submit' ? `提交${name}` : textOf({ ...document, step }))
  if (data) document.data = data
  put(by.state, document, step, by.account.accId, [word, comment].filter((text) => text && text !== '无').join('：'), by.now)
  steps[step].effect?.(document, by)
  return document
}

/**
 * A document that its applicant sends: a new one, or `known` once more after it came back. The same record
 * sent again after a lost answer changes nothing.
 */
export function send(visit: SignedIn, kind: string, known: Document | undefined, data: Params, newSite: () => string) {
  const { state, account, now } = visit
  const sent = JSON.stringify(data)
  const again = (known ? [known] : state.documents).find((document) => document.kind === kind && document.creator === account.accId
    && document.sent === sent && !isOver(document) && !stepOf(document).to?.submit)
  if (again) return again
  const document = move(visit, known ?? begin(state, kind, { storeNo: newSite(), creator: account.accId }, now), 'submit', { data })
  document.sent = sent
  return document
}

/** As `send`, for the kinds of which a site has one at a time. One that came back may be sent for another site. */
export function submit(visit: SignedIn, kind: string, known: Document | undefined, storeNo: unknown, data: Params) {
  const site = findSite(visit.state, storeNo) ?? refuse(400, '请选择网点')
  const document = send(visit, kind, known, data, () => {
    if (documentsOfSite(visit.state, kind, site.storeNo).some((other) => !isOver(other))) refuse(409, `该网点已有进行中的${kindNamed(kind).name}`)
    return site.storeNo
  })
  document.storeNo = site.storeNo
}

/** An approver's word. Told once more after a lost answer, it changes nothing. */
export function judge(visit: SignedIn, document: Document, action: 'pass' | 'refuse', comment = '', step = document.step) {
  const last = document.records.at(-1)
  const isTold = last?.decided && last.accId === visit.account.accId && last.recordComment === [words[action], comment].filter(Boolean).join('：')
  if (isTold && (document.step !== step || stepOf(document).turn !== 'approver')) return
  if (document.step !== step) refuse(409, '该单据已处理，请刷新后查看')
  move(visit, document, action, { comment })
}

/** Given up, as a rule by its applicant alone, and only while it runs. */
export const voidDocument = (visit: SignedIn, kinds: string | string[], number: unknown, reason?: unknown) =>
  void move(visit, documentNamed(visit.state, kinds, number), 'void', { comment: reason })

/** The word of the office, or of whoever else has to decide: 'pass', 'refuse', 'cancel', or the code of the step that it is put to. */
export function decide(state: State, number: string, what: string, comment = '', push: SignedIn['push'] = () => {}, now = new Date()) {
  const account = state.accounts.find(({ accId }) => accId === officeAccount)!
  return move({ state, account, now, push, office: true }, documentNamed(state, undefined, number), what === 'cancel' ? 'void' : what, { comment })
}

/** The row that every list of documents shows. */
export function rowOf(state: State, document: Document) {
  const { storeName = '', storeAddress = '' } = findSite(state, document.storeNo) ?? document.data.design ?? {}
  const { name, type, secondType = '' } = kindOf(document)
  const { stage = name } = stepOf(document)
  return {
    processNo: document.number,
    storeNo: document.storeNo,
    storeName: storeName as string,
    storeAddress: storeAddress as string,
    processStatus: stage,
    secondStatus: textOf(document),
    processStepCode: document.step,
    processTypeCode: type,
    secondType,
    createTime: document.createTime,
    creatorName: nameOf(state, document.creator),
  }
}

/** One page, newest first, of the documents that a list shows. Customers have none. */
export function listOf<Row extends { storeName: string; storeNo: string } = ReturnType<typeof rowOf>>(
  { state, account }: SignedIn, { page, pageSize, keyword }: Params, shown: (document: Document) => boolean,
  row: (document: Document) => Row = (document) => rowOf(state, document) as unknown as Row,
) {
  staffOnly(account)
  const found = state.documents.filter(shown)
    .map((document) => ({ document, row: row(document) }))
    .filter(({ document, row: { storeName, storeNo } }) => holds(keyword, storeName, storeNo, document.number))
    .toSorted((one, other) => other.document.createTime.localeCompare(one.document.createTime))
  return { list: pageOf(found, page, pageSize).map((found) => found.row), count: found.length }
}

export const flowMethods: Methods = {
  storefront_app_designFlowRecord: {
    answer({ contractNo, processType }, { state }) {
      const document = findDocument(state, undefined, contractNo)
        ?? (processType === 'Storefront' ? documentsOfSite(state, 'opening', contractNo)[0] : undefined)
      if (!document) return { records: [], processStatus: '', handlerType: 0, handlerName: '' }
      const handlerName = stepOf(document).turn === 'approver' ? '主管' : nameOf(state, document.handler)
      return {
        records: document.records.map(({ createTime, operatorName, recordComment }) => ({ createTime, operatorName, recordComment })),
        processStatus: textOf(document), handlerType: handlerName ? 1 : 0, handlerName,
      }
    },
  },
}

/** The usual life: submitted, looked at by the office, then done or back with the applicant. */
export const usualSteps = (prefix: string, finished?: Step['effect']): Pick<Kind, 'voided' | 'steps'> => ({
  voided: `${prefix}_cancel`,
  steps: {
    new: { text: '', turn: 'applicant', to: { submit: `${prefix}_check` } },
    [`${prefix}_check`]: { text: '待审批', turn: 'office', to: { pass: `${prefix}_finish`, refuse: `${prefix}_refuse` } },
    [`${prefix}_refuse`]: { text: '被驳回', turn: 'applicant', to: { submit: `${prefix}_check` } },
    [`${prefix}_finish`]: { text: '已完成', effect: finished },
    [`${prefix}_cancel`]: { text: '已作废' },
  },
})

/** What the lists of resumptions and stops call a document's state. */
export const listStatus = ({ step }: Document) => step.endsWith('_check') ? 0 : step.endsWith('_refuse') ? 2 : step.endsWith('_cancel') ? -1 : 1

/** An account's own documents of some kinds in the state that such a list asks for, or in any. */
export const ownDocuments = (kinds: string[], { accId }: Account, status: unknown) => (document: Document) =>
  kinds.includes(document.kind) && document.creator === accId && (!String(status ?? '') || String(Math.abs(listStatus(document))) === String(status))
