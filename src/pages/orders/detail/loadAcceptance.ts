import { callServer } from '@/common/server/server'
import { buildGroups, type CheckGroup, type SiteDevice, type TemplateEntry } from './acceptanceCheck'

interface Acceptance {
  groups: CheckGroup[]
  /** the server has told what it has stored, so that another check may take its place */
  known: boolean
}

/**
 * Photo groups of the site's devices, as last stored, whatever has become of the devices since, or made from
 * the template; none where photos of the order do. A refusal fails: the next save would put empty groups in the place of stored photos.
 */
export async function loadAcceptance(storeNo: string, showid: string): Promise<Acceptance> {
  const stored = await callServer<{ checkInfo?: { picData?: CheckGroup[] | '' } } | undefined>('uniformQuery2', { code: 'formCheck_info', form_showid: showid })
  const groups = stored?.checkInfo?.picData || []
  return groups.length ? { groups: groups.map((group) => ({ ...group, fqNum: group.fqNum ?? 1, picList: group.picList ?? [] })), known: true } : { groups: await newGroups(storeNo, showid), known: !!stored }
}

async function newGroups(storeNo: string, showid: string) {
  const template = await callServer<{ value?: TemplateEntry[] } | undefined>('uniformQuery2', { code: 'Invisible_Dictionary_List', type: 'formCheckList' })
  if (!template?.value) return []
  const devices = await callServer<SiteDevice[] | undefined>('storefrontDeviceList', { storeNo, showId: showid, isRent: 1 })
  return devices?.length ? buildGroups(template.value, devices) : []
}
