import type { State } from '../../areas'
import { hostsOfSite } from '../hosts'
import { findSite } from '../sites'
import type { Process } from './table'

interface Step {
  /** what the lists and the flow record call this state */
  text: string
  /** who has to act; nobody once the process has ended */
  waits?: 'applicant' | 'office'
  /** where the office sends it from here */
  pass?: string
  refuse?: string
}

interface ProcessKind {
  /** `processTypeCode`, by which flow records are asked for */
  type: string
  /** the first letters of its numbers */
  letters: string
  name: string
  /** the marker of the operations centre that counts it */
  count?: string
  /** where a new one starts, where a submission leads, and a void */
  first: string
  submitted: string
  cancelled: string
  steps: Record<string, Step>
  /** what the office's last word changes at the site */
  finish?(process: Process, state: State): void
}

/** Submitted, looked at by the office, then done or back with the applicant. */
const usualWay = (prefix: string): Pick<ProcessKind, 'first' | 'submitted' | 'cancelled' | 'steps'> => ({
  first: `${prefix}_check`,
  submitted: `${prefix}_check`,
  cancelled: `${prefix}_cancel`,
  steps: {
    [`${prefix}_check`]: { text: '待审批', waits: 'office', pass: `${prefix}_finish`, refuse: `${prefix}_refuse` },
    [`${prefix}_refuse`]: { text: '被驳回', waits: 'applicant' },
    [`${prefix}_finish`]: { text: '已完成' },
    [`${prefix}_cancel`]: { text: '已作废' },
  },
})

function takeIntoService({ storeNo, data }: Process, state: State) {
  const site = findSite(state, storeNo)
  if (site) Object.assign(site, { processNode: '601', openTime: `${data.openTime} 00:00:00` })
  for (const host of hostsOfSite(state, storeNo)) host.openState = '0'
}

const maintainedFields = ['storeName', 'storeAddress', 'storeGpsx', 'storeGpsy', 'storeContacts', 'storeTel', 'workspaceId', 'workspaceName'] as const

export type KindName = 'opening' | 'resumption' | 'maintenance'

/** Each kind of document, as data: a new one is one more entry. */
export const processKinds: Record<KindName, ProcessKind> = {
  opening: {
    type: 'Storefront',
    letters: 'KT',
    name: '网点开通',
    count: 'storeOpen',
    first: 'sf_info_open',
    submitted: 'sf_info_open_approve',
    cancelled: 'sf_info_open_cancel',
    steps: {
      sf_info_open: { text: '待提交', waits: 'applicant' },
      sf_info_open_approve: { text: '待审批', waits: 'office', pass: 'sf_info_open_finish', refuse: 'sf_info_open_refuse' },
      sf_info_open_refuse: { text: '被退回', waits: 'applicant' },
      sf_info_open_finish: { text: '已开通' },
      sf_info_open_cancel: { text: '已作废' },
    },
    finish: takeIntoService,
  },
  resumption: {
    type: 'StorefrontHeavyService', letters: 'CF', name: '重服申请', count: 'reServiceApply', ...usualWay('sf_heavy'),
    finish: takeIntoService,
  },
  maintenance: {
    type: 'StorefrontInfoMaintain', letters: 'WH', name: '信息维护', ...usualWay('sf_maintain'),
    finish({ storeNo, data: { after } }, state) {
      const site = findSite(state, storeNo)
      for (const field of maintainedFields) if (site && field in after) site[field] = String(after[field])
      for (const changed of after.hostData ?? []) {
        const host = state.hosts.find(({ userId }) => userId === changed.user_id)
        if (host) Object.assign(host, {
          userAddress: changed.user_address,
          userContactsname: changed.user_contactsname,
          userContactsphone: changed.user_contactsphone,
          fileUrl: changed.file_url,
        })
      }
    },
  },
}

export const kindOf = ({ kind }: Pick<Process, 'kind'>): ProcessKind => processKinds[kind]
export const stepOf = (process: Pick<Process, 'kind' | 'step'>): Step => kindOf(process).steps[process.step] ?? { text: '' }
