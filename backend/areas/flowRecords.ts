import { timeText, type Methods } from '../methods'

/** The way of one document: who did what, its present state, and the person it waits on. */
export interface Flow {
  records: { createTime: string; operatorName: string; recordComment: string }[]
  processStatus: string
  handlerName: string
}

interface Move {
  by: string
  comment: string
  status: string
  /** the person it waits on now */
  handler?: string
}

/** Writes one more line; processes call it whenever a document moves on. */
export function recordFlow(state: { flows: Record<string, Flow> }, number: string, { by, comment, status, handler = '' }: Move, now = new Date()) {
  const flow = (state.flows[number] ??= { records: [], processStatus: '', handlerName: '' })
  flow.records.push({ createTime: timeText(now), operatorName: by, recordComment: comment })
  Object.assign(flow, { processStatus: status, handlerName: handler })
}

export function seed() {
  const state = { flows: {} as Record<string, Flow> }
  const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3600_000)
  recordFlow(state, 'KT20240305001', { by: '王小军', comment: '提交网点开通申请', status: '待审批', handler: '李志强' }, hoursAgo(50))
  recordFlow(state, 'KT20240305001', { by: '李志强', comment: '驳回：门头照不清晰，请重新拍摄后提交', status: '被驳回', handler: '王小军' }, hoursAgo(26))
  return state
}

export const methods: Methods = {
  storefront_app_designFlowRecord: {
    answer({ contractNo }, { state }) {
      const { records = [], processStatus = '', handlerName = '' } = state.flows[String(contractNo)] ?? {}
      return { records, processStatus, handlerType: handlerName ? 1 : 0, handlerName }
    },
  },
}
