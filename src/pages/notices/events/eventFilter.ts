import type { FilterSection, FilterValues } from '@/components/lists/filters'
import { quickWindow, quickWindows } from '@/common/quickWindow'

const ownTime = '3'

const ways = ['全部', '报警', '布撤防', '故障', '状态', '测试', '其他'].map((desc, code) => ({ code: String(code), desc }))

/** One host tells everything that it reports; the account's list holds alarms only. */
export const eventSections = (ofHost: boolean): FilterSection[] => [
  { kind: 'always', name: 'quick', title: '时间', options: [...quickWindows, { code: ownTime, desc: '自定义' }], range: 'times', own: ofHost ? undefined : ownTime },
  { kind: 'dateRange', name: 'times', title: '自定义时间', exact: true, shown: ({ quick }) => quick[0] === ownTime },
  ...(ofHost ? [{ kind: 'always' as const, name: 'way', title: '状态', options: ways }] : []),
]

export const withWindow = (values: FilterValues, code: string): FilterValues => ({ ...values, quick: [code], times: quickWindow(code) })

/** "一小时内" is counted anew with every look, so that the alarm of this minute is in it. */
export const windowNow = ({ quick: [code = ''], times }: FilterValues) => (quickWindow(code)[0] ? quickWindow(code) : times)
