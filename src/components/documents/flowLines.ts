export interface FlowReply {
  records?: { createTime?: string; operatorName?: string; recordComment?: string }[]
  processStatus?: string
  handlerType?: number | string
  handlerName?: string
}

/** A line may break after it, rather than within a name. */
const gap = '\u00A0\u00A0 '

/** Who did what, then where the document stands now; nothing at all without records. */
export function flowLines({ records, processStatus = '', handlerType, handlerName = '' }: FlowReply = {}) {
  if (!records?.length) return []
  const done = records.map(({ createTime = '', operatorName = '', recordComment }) =>
    [createTime, '由', operatorName, recordComment ?? ''].join(gap))
  const handler = Number(handlerType) === 1 ? `当前处理人：${handlerName}` : ''
  return [...done, `当前状态：${processStatus}${gap}${handler}`]
}
