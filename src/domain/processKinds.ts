/** One document of the operations centre, as its lists show it. All fields are texts; some lists leave some out. */
export interface DocumentItem {
  processNo: string
  storeNo: string
  storeName?: string
  storeAddress?: string
  processStatus?: string
  secondStatus?: string
  processStepCode: string
  processTypeCode?: string
  secondType?: string
  createTime?: string
  creatorName?: string
}

export interface Target {
  path: string
  query: Record<string, string | undefined>
}

const centre = '/pages/operateCenter/'
const to = (page: string, query: Target['query']): Target => ({ path: centre + page, query })

/** Where each step of a list's documents leads; `other` takes the steps that have no way of their own. */
type Ways<Row> = Record<string, (row: Row) => Target> & { other: (row: Row) => Target }

const openings: Ways<DocumentItem> = {
  sf_info: ({ processNo, processStatus, secondStatus, storeNo }) => to('userBillListDetail', { contractNo: processNo, processStatus, secondStatus, storeNo }),
  sf_info_open: (row) => to('outletsOpenedVerify', { isBack: '待提交', Dic: JSON.stringify(row) }),
  sf_info_open_refuse: (row) => to('outletsOpenedOne', { isBack: '被驳回', Dic: JSON.stringify(row) }),
  sf_info_open_approve: ({ storeNo, processNo }) => to('outletsDetail', { storeNo, processNo }),
  // A contract is asked for by its process, not by the site.
  other: ({ processNo, processStatus, processTypeCode }) => to('contractDetail', { storeNo: processNo, contractNo: processNo, processStatus, processTypeCode }),
}

const maintenance: Ways<DocumentItem> = {
  other: ({ processNo, processStepCode }) => to('infoMaintenanceDetial', { maintainNo: processNo, processStepCode }),
}

const lists = { openings, maintenance }

export function targetOf(list: keyof typeof lists, row: DocumentItem) {
  const ways = lists[list]
  return (Object.hasOwn(ways, row.processStepCode) ? ways[row.processStepCode]! : ways.other)(row)
}

/** Bringing a site back into service: the kinds by `heavyServiceType`. */
const resumptionKinds = {
  1: { title: '搬迁重服', record: 'outletsDetail', recordTitle: '拆迁重服', corrected: false },
  2: { title: '装修重服', record: 'outletsDetail', recordTitle: '装修重服', corrected: true },
  3: { title: '暂停重服', record: 'RepeatApplication/pauseRepeatDetail', recordTitle: undefined, corrected: true },
} as const

export interface ResumptionItem {
  id: string
  heavyServiceType: number | string
  /** 0 sent, 2 refused, anything else is over */
  status: number | string
  storeName?: string
  createTime?: string
}

export const resumptionKindOf = (code: unknown) => (resumptionKinds as Record<string, (typeof resumptionKinds)[1 | 2 | 3]>)[String(code)]

/** A refused one goes back into its steps, if its kind may be corrected. */
export function resumptionTarget({ id, heavyServiceType, status }: ResumptionItem): Target | undefined {
  const kind = resumptionKindOf(heavyServiceType)
  if (!kind) return undefined
  if (kind.corrected && Number(status) === 2) return to('RepeatApplication/RepeatOne', { title: kind.title, id: String(id) })
  return to(kind.record, { status: String(status), id: String(id), title: kind.recordTitle })
}
