import { reactive, toRef, toRefs } from 'vue'
import type { RecordCard } from '@/components/documents/recordSections'

type Text = string | number

const siteKeys = ['storeNo', 'storeGpsy', 'storeTel', 'storeContacts', 'storeAddress', 'storeName', 'workspaceName', 'storeGpsx', 'workspaceId'] as const
const hostKeys = ['user_contactsphone', 'file_url', 'user_id', 'user_name', 'user_address', 'user_contactsname', 'user_platid'] as const

type SiteFields = Record<(typeof siteKeys)[number], Text>
export type HostFields = Record<(typeof hostKeys)[number], string>

export interface MaintenanceForm {
  site: SiteFields
  hosts: HostFields[]
  remark: string
}

/** The site's data as a maintenance holds it, once before and once after the change. */
export interface MaintenanceData extends SiteFields {
  storeId: Text
  hostData: HostFields[]
  maintainNo: string
  hostOther: string
}

const picked = <Key extends string>(keys: readonly Key[], from: object): Record<Key, any> =>
  Object.fromEntries(keys.map((key) => [key, (from as Record<string, unknown>)[key] ?? ''])) as Record<Key, any>

export const siteFields = (site: object): SiteFields => picked(siteKeys, site)
export const hostFields = (host: object): HostFields => picked(hostKeys, host)

/** Of a site with its hosts, or of an earlier application. */
export const formOf = (record: { hostData?: object[]; hostOther?: string }): MaintenanceForm =>
  ({ site: siteFields(record), hosts: (record.hostData ?? []).map(hostFields), remark: record.hostOther ?? '' })

export const maintenanceData = ({ site, hosts, remark }: MaintenanceForm, storeId: Text, maintainNo = ''): MaintenanceData =>
  ({ ...siteFields(site), storeId, hostData: hosts, maintainNo, hostOther: remark })

type Entries = Record<string, Text>

/** The form's fields side by side: what two people have changed is told apart by field, and by host. */
export const entriesOf = (form: MaintenanceForm) => reactive({
  ...toRefs(form.site),
  ...Object.fromEntries(form.hosts.flatMap((host) => Object.entries(toRefs(host)).map(([key, value]) => [`${host.user_id}/${key}`, value]))),
  remark: toRef(form, 'remark'),
}) as Entries

/** An address is nothing without its place, nor a work area's name without its id. */
const together = [['storeAddress', 'storeGpsx', 'storeGpsy'], ['workspaceName', 'workspaceId']]

/** Earlier entries over the site as it is now; gives the fields that others have changed since. */
export function layEntries(now: Entries, entered: Partial<Entries>, before: Partial<Entries>) {
  const keys = Object.keys(entered).filter((key) => key in now)
  const moved = keys.filter((key) => ![before[key], entered[key]].some((value) => String(value) === String(now[key])))
  const theirs = keys.filter((key) => moved.includes(key) || together.some((fields) => fields.includes(key) && fields.some((field) => moved.includes(field))))
  for (const key of keys) if (!theirs.includes(key)) now[key] = entered[key]!
  return theirs
}

/** The remark alone is no change; a number and its text are two things. */
export const isUnchanged = (form: MaintenanceForm, before: MaintenanceForm) =>
  JSON.stringify([siteFields(form.site), form.hosts]) === JSON.stringify([siteFields(before.site), before.hosts])

const shownSite = [['storeName', '网点名称'], ['storeAddress', '网点地址'], ['storeContacts', '网点联系人'], ['storeTel', '联系人电话'], ['workspaceName', '工作区']] as const
const shownHost = [['user_address', '主机地址'], ['user_contactsname', '主机联系人'], ['user_contactsphone', '联系人电话']] as const

/** What a maintenance changes; a value that was emptied has nothing to show, but its host is named. */
export function changesOf(after: Partial<MaintenanceData>, before: Partial<MaintenanceData>) {
  const rowsOf = <Key extends string>(shown: readonly (readonly [Key, string])[], now: Partial<Record<Key, unknown>>, then: Partial<Record<Key, unknown>>): RecordCard['rows'] =>
    shown.filter(([key]) => now[key] !== then[key] && now[key]).map(([key, label]) => [label, `变更后：${String(now[key])}`])

  return {
    site: rowsOf(shownSite, after, before),
    hosts: (after.hostData ?? []).flatMap((host, place) => {
      const old: Partial<HostFields> = before.hostData?.[place] ?? {}
      const changed = [...shownHost.map(([key]) => key), 'file_url' as const].some((key) => host[key] !== old[key])
      return changed
        ? [{ title: `主机：${host.user_name}(${host.user_platid})`, rows: rowsOf(shownHost, host, old), picture: host.file_url !== old.file_url ? host.file_url : '' }]
        : []
    }),
    remark: after.hostOther !== before.hostOther ? after.hostOther : '',
  }
}
