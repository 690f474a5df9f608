import { callServer } from '@/common/server'
import type { ServerKey } from '@/common/catalogue'
import { dropOpeningDrafts, readOpeningDraft, writeOpeningDraft } from '@/common/openingDrafts'
import { account } from '@/common/session'
import type { Query } from '@/platform/pages'
import { contacts, doorHeads, installation, pictures, siteFacts, type Application, type Reading, type StepFields, type StoredApplication } from './application'
import { openedSite, resumedSite } from './site'
import { dropResumptionDrafts, readResumptionDraft, writeResumptionDraft } from './resumptionDrafts'

/** What every step hands on beside the record. */
export interface Given {
  title?: string
  isBack?: string
  processNo?: string
}
type Fields = Partial<Application>

/** What the body of a step may need to know beside its own fields. */
export interface StepContext {
  given: Given
  /** what the earlier steps have gathered */
  record: Fields
  flow: StepFlow
  /** a resumption that came back, and what the server has of it */
  id?: string
  stored?: StoredApplication
  /** puts in what nobody has typed */
  lay(values: Fields): void
}

/** All that tells one way through the steps from the other. */
export interface StepFlow {
  pages: string[]
  steps(given: Given): StepFields[]
  reading: Reading
  /** address code of the first password holder, and how many there may be */
  holders: { first: number; max: number }
  /** the zone of a device stays chosen when another host is */
  keepsZone?: boolean
  /** a button that keeps what the step holds, beside the keeping that goes on by itself */
  savesOnTap?: boolean
  /** what the page needs that hands the work to a colleague; offered on the first step of a new application */
  transfer?(given: Given, record: Fields): Query
  /** the creator may void it from the first step's menu */
  voidable?: boolean
  /** the office sent it back to be corrected */
  cameBack(given: Given, record: Fields): boolean
  /** what the server has of such an application */
  stored(record: Fields): Promise<StoredApplication>
  document(given: Given, record: Fields, step: number): { type: string; number?: string } | undefined
  readDraft(step: number, given: Given, record: Fields): Fields | undefined
  /** without fields the draft goes */
  writeDraft(step: number, given: Given, record: Fields, fields?: Fields): void
  dropDrafts(given: Given, record: Fields): void
  send(record: Fields, given: Given): { key: ServerKey; params: object }
}

const creator = () => {
  const { accName, accId, servicespId } = account()
  return { creatorName: accName, creator: accId, servicespId }
}
const resumptionTypes: Record<string, string> = { 搬迁重服: '1', 装修重服: '2', 暂停重服: '3' }
const afterSite = [pictures, doorHeads, installation, siteFacts, contacts]

export const opening: StepFlow = {
  pages: ['One', 'Two', 'Three', 'Four', 'Five', 'Six'].map((step) => `/pages/operateCenter/outletsOpened${step}`),
  steps: () => [openedSite, ...afterSite],
  reading: { secondContact: (entries) => entries[1], alwaysHolder: false },
  holders: { first: 2, max: 17 },
  savesOnTap: true,
  transfer: ({ processNo }, { storeNo, storeName, storeAddress }) => ({ storeAdress: storeAddress, storeName, storeNo, contractNo: processNo }),
  cameBack: ({ isBack }) => isBack === '被驳回',
  stored: ({ storeNo }) => callServer('netWorkOpenDetails', { storeNo }, { busy: '加载中', needsData: true }),
  document: ({ processNo }) => ({ type: 'Storefront', number: processNo }),
  readDraft(step, _, { storeNo = '' }) {
    const draft = readOpeningDraft(step, storeNo)
    return Array.isArray(draft) ? { infoOpenPicUrl: draft } : draft
  },
  writeDraft: (step, _, record, fields) =>
    writeOpeningDraft(step, record.storeNo ?? '', fields?.infoOpenPicUrl ?? (fields && step === 1 ? { ...record, ...fields } : fields)),
  dropDrafts: (_, { storeNo = '' }) => dropOpeningDrafts(storeNo),
  send: (record) => ({ key: 'netWorkOpenMaterial', params: { storefrontInfoOpen: { ...record, ...creator(), is_monitor_account: 0 } } }),
}

export const resumption: StepFlow = {
  pages: ['One', 'Two', 'Three', 'Forth', 'Five', 'Six'].map((step) => `/pages/operateCenter/RepeatApplication/Repeat${step}`),
  steps: ({ title }) => [resumedSite, ...(title === '暂停重服' ? [pictures] : afterSite)],
  reading: { secondContact: (entries) => entries.slice(1).at(-1), alwaysHolder: true },
  holders: { first: 1, max: Infinity },
  keepsZone: true,
  voidable: true,
  cameBack: (_, { id }) => !!id,
  stored: ({ id }) => callServer('netWorkHeavyServiceDetails', { id }, { busy: '加载中', needsData: true }),
  document: (_, { heavyServiceNo }, step) => (step < 3 ? { type: 'StorefrontHeavyService', number: heavyServiceNo } : undefined),
  readDraft: (step, { title }, record) => readResumptionDraft(step, title, record),
  writeDraft: (step, { title }, record, fields) => writeResumptionDraft(step, title, record, fields),
  dropDrafts: ({ title }, record) => dropResumptionDrafts(title, record),
  send: (record, { title = '' }) => ({
    key: 'heavyServiceNetWorkMaterial',
    params: { storefrontInfoHeavyService: { ...record, heavyServiceType: resumptionTypes[title] ?? '', ...creator() } },
  }),
}
