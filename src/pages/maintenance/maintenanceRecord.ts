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

export const maintenanceData = ({ site, hosts, remark }: MaintenanceForm, storeId: Text, maintainNo = ''): MaintenanceData =>
  ({ ...siteFields(site), storeId, hostData: hosts, maintainNo, hostOther: remark })

/** Brings back what was entered earlier, field by field: what has changed at the site since then stays. */
export function layEntries(now: MaintenanceForm, entered: Partial<MaintenanceForm>, before: Partial<MaintenanceForm>) {
  const lay = (target: object | undefined, values: object = {}, old: object = {}) => {
    if (target) Object.assign(target, Object.fromEntries(Object.entries(values).filter(([key, value]) => value !== (old as Record<string, unknown>)[key])))
  }
  const hostOf = (form: Partial<MaintenanceForm>, id: string) => form.hosts?.find(({ user_id }) => user_id === id)
  lay(now.site, entered.site, before.site)
  for (const host of entered.hosts ?? []) lay(hostOf(now, host.user_id), host, hostOf(before, host.user_id))
  now.remark = entered.remark ?? now.remark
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
