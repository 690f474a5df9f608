import { callServer } from '@/common/server'
import { buildGroups, type CheckGroup, type SiteDevice, type TemplateEntry } from './acceptanceCheck'

/**
 * Photo groups of the site's devices, as last stored, whatever has become of the devices since, or made from
 * the template; none where photos of the order do. A refusal fails: the next save would put empty groups in the place of stored photos.
 */
export async function loadAcceptance(storeNo: string, showid: string): Promise<CheckGroup[]> {
  const stored = await callServer<{ checkInfo?: { picData?: CheckGroup[] | '' } }>('uniformQuery2', { code: 'formCheck_info', form_showid: showid }, { needsData: true })
  const groups = stored.checkInfo?.picData
  if (groups?.length) return groups as CheckGroup[]
  const template = await callServer<{ value?: TemplateEntry[] | null } | undefined>('uniformQuery2', { code: 'Invisible_Dictionary_List', type: 'formCheckList' })
  if (!template?.value) return []
  const devices = await callServer<SiteDevice[] | undefined>('storefrontDeviceList', { storeNo, showId: showid, isRent: 1 })
  return devices?.length ? buildGroups(template.value, devices) : []
}
