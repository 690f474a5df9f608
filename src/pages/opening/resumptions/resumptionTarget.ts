import { centrePage, type Target } from '@/domain/documents'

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
  if (kind.corrected && Number(status) === 2) return centrePage('RepeatApplication/RepeatOne', { title: kind.title, id: String(id) })
  return centrePage(kind.record, { status: String(status), id: String(id), title: kind.recordTitle })
}
