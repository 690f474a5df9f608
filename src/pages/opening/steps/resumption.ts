/*
 * Builds the flow for taking a site back into service, with the title choosing its kind. 暂停重服
 * takes the site and the pictures, other titles the site and the five shared steps. The title also
 * decides how the site is read, which type code is sent and which records count as arrived. An
 * `id` makes the flow read a returned document; the stored report then supplies the identifiers
 * for sending.
 */
import { firstRows } from '@/components/documents/documentPages'
import { readMovedSite, readSite, siteChecks, siteFields, siteValues } from '@/components/sites/siteFields'
import type { Step, StepFlow } from '@/components/steps/flow'
import { dateOf } from '@/common/format/dates'
import { documentDraft } from '@/common/kept/drafts'
import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import type { ResumptionItem } from '../resumptions/resumptionTarget'
import { creator } from './opening'
import { filled, firstHolder, type StoredReport } from './report'
import { pictures, reportSteps } from './reportSteps'

/**
 * Keyed by the page title. An unlisted title is sent with type '' and matches no row in
 * `arrival.sent`.
 */
const types: Record<string, string> = { 搬迁重服: '1', 装修重服: '2', 暂停重服: '3' }

const resumedSite = (title: string): Step<StoredReport> => ({
  name: '网点',
  read: (stored) => ({ openTime: dateOf(stored?.openTime), ...siteValues(stored) }),
  site: title === '搬迁重服' ? readMovedSite : readSite,
  checks: [filled('openTime', '请选择重服时间'), ...siteChecks, filled('workspaceName', '请选择工作区')],
  groups: [{
    title: '报警系统基本资料',
    fields: [
      { key: 'openTime', label: '重服时间', control: 'date', required: true, placeholder: '选择开通时间' },
      ...siteFields(602, { moved: title === '搬迁重服' }),
    ],
  }],
})

/**
 * `slice(1)` drops the first contact before the last is taken, so a lone contact is not shown
 * twice: [a] gives undefined, [a, b, c] gives c.
 */
const ways = { secondContact: <Entry>(entries: Entry[]) => entries.slice(1).at(-1), alwaysHolder: true, holders: { first: firstHolder.resumption, max: Infinity }, keepsZone: true }

/** `id` is there for one that came back. */
export function resumption({ title = '', id }: Record<string, string | undefined>): StepFlow<StoredReport> {
  // `pages` lists six paths whatever the title, while `steps` holds only two for 暂停重服.
  return {
    kind: 'resumption',
    title,
    pages: ['One', 'Two', 'Three', 'Forth', 'Five', 'Six'].map((step) => `/pages/operateCenter/RepeatApplication/Repeat${step}`),
    steps: [resumedSite(title), ...(title === '暂停重服' ? [pictures] : reportSteps(ways))],
    given: { title, id },
    draft: documentDraft([title, id].join('/')),
    returned: id ? {
      read: (options = { busy: '加载中' }) => callServer('netWorkHeavyServiceDetails', { id }, { ...options, needsData: true }),
      flow: (stored) => ({ type: 'StorefrontHeavyService', number: stored?.heavyServiceNo }),
    } : undefined,
    voiding: {
      owner: ({ creator }) => creator,
      question: `确认作废该${title}？`,
      send: ({ heavyServiceNo }) => callServer('storefrontHeavyService', { heavyServiceNo, reason: '无' }, { busy: '作废中' }),
    },
    // The type and the creator follow `whole` and override it. The number and the id precede it,
    // as defaults of '' for a report not yet stored.
    send: (whole, stored) => callServer('heavyServiceNetWorkMaterial', {
      storefrontInfoHeavyService: { heavyServiceNo: stored?.heavyServiceNo ?? '', id: stored?.id ?? '', ...whole, heavyServiceType: types[title] ?? '', ...creator() },
    }, { busy: '加载中' }),
    arrival: {
      // Finds sent documents by listing records under the store's name, as a new one has no id
      // known here. `again` narrows the result to rows with status 0 or 1.
      async sent({ storeName }, options, again) {
        const { accId, servicespId } = account()
        const rows = await firstRows<ResumptionItem>('queryStoreHeavyServiceRecordList', { servicespId, keyword: storeName, accId, status: '' }, options)
        // Both sides are compared as text because `types` holds strings: a row with type 2 matches
        // '2'. The ids returned are the keys that `read` takes.
        return rows.filter(({ status, heavyServiceType }) => String(heavyServiceType) === types[title] && (!again || [0, 1].includes(Number(status)))).map((row) => row.id)
      },
      read: (key, options) => callServer('netWorkHeavyServiceDetails', { id: key }, { ...options, needsData: true }),
    },
    end: () => ({ follows: 'successPage', after: title === '暂停重服' ? 500 : 1000 }),
  }
}
