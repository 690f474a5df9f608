/*
 * Builds the six-step flow for opening a site from the page's query parameters. The site's number,
 * name and address are taken from the JSON in those parameters and begin the report; `openedSite`
 * adds the day and the workspace, and the shared report steps gather the rest. The store number
 * keys the draft, the reading of stored details and the look-up after sending.
 */
import { readSite } from '@/components/sites/siteFields'
import type { StepFlow } from '@/components/steps/flow'
import { openingDraft } from '@/common/kept/drafts'
import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import type { DocumentItem } from '@/domain/documents'
import { isWaiting } from '../openings/isWaiting'
import OpenedSiteStep from './OpenedSiteStep.vue'
import { filled, firstHolder, type SiteReport, type StoredReport } from './report'
import { reportSteps } from './reportSteps'

/**
 * Reads the account on each call, so the sender is whoever is signed in when the report goes out,
 * not when the flow was built.
 */
export const creator = () => {
  const { accName, accId, servicespId } = account()
  return { creatorName: accName, creator: accId, servicespId }
}

/** The site comes with the opening; only the day is chosen. */
const openedSite: StepFlow<StoredReport>['steps'][number] = {
  name: '网点',
  read: (stored) => ({ openTime: stored?.openTime ?? '', workspaceName: stored?.workspaceName ?? '', workspaceId: stored?.workspaceId ?? '' }),
  checks: [filled('openTime', '请选择开通时间'), filled('workspaceName', '请选择工作区')],
  site: readSite,
  body: OpenedSiteStep,
}

/** `Dic` is the listed row that the first step begins with. */
export function opening({ Dic, submitDic, isBack, processNo }: Record<string, string | undefined>): StepFlow<StoredReport> {
  // A missing parameter parses as an empty object; an empty string would make `JSON.parse` throw.
  const row: Partial<DocumentItem> = JSON.parse(Dic ?? '{}')
  // `submitDic` wins over `Dic` as a whole: a field that it lacks becomes '' and is not looked up
  // in `Dic`.
  const { storeNo = '', storeName = '', storeAddress = '' }: Partial<SiteReport> = JSON.parse(submitDic ?? Dic ?? '{}')
  const number = processNo ?? row.processNo
  return {
    kind: 'opening',
    pages: ['One', 'Two', 'Three', 'Four', 'Five', 'Six'].map((step) => `/pages/operateCenter/outletsOpened${step}`),
    steps: [openedSite, ...reportSteps({ secondContact: (entries) => entries[1], alwaysHolder: false, holders: { first: firstHolder.opening, max: 17 }, keepsZone: false })],
    given: { isBack, processNo: number },
    begin: { storeNo, storeName, storeAddress },
    draft: openingDraft(storeNo),
    savesOnTap: true,
    returned: isBack === '被驳回' ? {
      read: (options = { busy: '加载中' }) => callServer('netWorkOpenDetails', { storeNo }, { ...options, needsData: true }),
      flow: () => ({ type: 'Storefront', number }),
    } : undefined,
    // The order of the spreads matters: `creator()` comes after `whole` and replaces any creator
    // fields in it, while the stored `id` is only a default before it.
    send: (whole, stored) => callServer('netWorkOpenMaterial', {
      storefrontInfoOpen: { id: stored?.id ?? '', ...whole, ...creator(), is_monitor_account: 0 },
    }, { busy: '加载中' }),
    arrival: {
      // A waiting opening gives no key, otherwise the store number is the one key. `read` below
      // can therefore ignore the key it is handed and ask by `storeNo`.
      sent: async (_, options) => ((await isWaiting(storeNo, options)) ? [] : [storeNo]),
      read: (_, options) => callServer('netWorkOpenDetails', { storeNo }, { ...options, needsData: true }),
    },
    end: () => ({ follows: 'successPage', after: 1000 }),
  }
}
