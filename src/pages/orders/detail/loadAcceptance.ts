import { callServer, Refusal } from '@/common/server'
import { buildGroups, type CheckGroup, type SiteDevice, type TemplateEntry } from './acceptanceCheck'

/** The server's "no" leaves what is known so far; without a connection the load fails. */
const orNothing = <Result>(call: Promise<Result>) =>
  call.catch((error) => {
    if (error instanceof Refusal && error.reply) return undefined
    throw error
  })

/** Photo groups of the site's devices, as last stored or made from the template; none where photos of the order do. */
export async function loadAcceptance(storeNo: string, showid: string): Promise<CheckGroup[]> {
  const template = await orNothing(
    callServer<{ value?: TemplateEntry[] | null } | undefined>('uniformQuery2', { code: 'Invisible_Dictionary_List', type: 'formCheckList' }))
  if (!template?.value) return []
  const devices = await orNothing(callServer<SiteDevice[] | undefined>('storefrontDeviceList', { storeNo, showId: showid, isRent: 1 }))
  if (!devices?.length) return []
  const stored = await orNothing(
    callServer<{ checkInfo?: { picData?: CheckGroup[] | '' } } | undefined>('uniformQuery2', { code: 'formCheck_info', form_showid: showid }))
  const groups = stored?.checkInfo?.picData
  return groups?.length ? (groups as CheckGroup[]) : buildGroups(template.value, devices)
}
