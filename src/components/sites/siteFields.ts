import type { FieldRow, FormCheck, Values } from '@/components/form/fields'
import { searchFor } from '@/components/lists/searchFor'
import { choosePlace } from '@/components/map/choosePlace'
import { callServer } from '@/common/server/server'

const keys = ['storeNo', 'storeName', 'storeAddress', 'workspaceName', 'workspaceId', 'storeGpsx', 'storeGpsy'] as const
type SiteValues = Record<(typeof keys)[number], string>

/** What a form keeps of a site; no field is left undefined. */
export const siteValues = (site: Values = {}) => Object.fromEntries(keys.map((key) => [key, site[key] ?? ''])) as SiteValues

/** A site as the server has it now: what an earlier search told of it may be old. */
export const readSite = (storeNo: string) => callServer<Values>('appStoreInfo', { storeNo }, { busy: '加载中', needsData: true })

/** As `readSite`, for one that has moved: where it is now the user has told. */
export const readMovedSite = async (storeNo: string): Promise<Values> =>
  ({ ...(await readSite(storeNo)), storeAddress: '', storeGpsx: '', storeGpsy: '' })

interface Choice {
  /** the site that this document is about stays */
  readonly?: boolean
  /** it has moved: the user points to where it is now */
  moved?: boolean
  /** after another one was chosen, with its row */
  chosen?(values: Values, site: Values): unknown
}

const searches = { 601: 'siteForChange', 602: 'siteForResumption' } as const

/** The rows by which a form chooses a site at this stage: 601 in service, 602 paused. Its address and work area come with it. */
export function siteFields(node: keyof typeof searches, { readonly, moved, chosen }: Choice = {}): FieldRow[] {
  const find = (placeholder: string) => async (values: Values) => {
    const site = await searchFor(searches[node], { type: String(node), placeholder })
    if (!site) return
    const { storeAddress, storeGpsx, storeGpsy } = values
    Object.assign(values, siteValues(site), moved && { storeAddress, storeGpsx, storeGpsy })
    await chosen?.(values, site)
  }
  async function point(values: Values) {
    const place = await choosePlace({ longitude: values.storeGpsx, latitude: values.storeGpsy })
    if (place) Object.assign(values, { storeAddress: place.address, storeGpsx: place.longitude, storeGpsy: place.latitude })
  }
  return [
    { key: 'storeNo', label: '网点编号', control: 'pick', required: true, readonly, placeholder: '请输入网点编号并搜索', open: find('输入网点编号查询') },
    { key: 'storeName', label: '网点名称', control: 'pick', required: true, readonly, placeholder: '请输入网点名称并搜索', open: find('输入网点名称查询') },
    moved
      ? { key: 'storeAddress', label: '网点地址', control: 'pick', required: true, placeholder: '点击选择网点地址', open: point }
      : { key: 'storeAddress', label: '网点地址', control: 'text', readonly: true },
    { key: 'workspaceName', label: '工作区', control: 'text', readonly: true },
  ]
}

export const siteChecks: FormCheck<any>[] = [
  ['storeNo', ({ storeNo }) => !!storeNo, '请输入网点编号'],
  ['storeName', ({ storeName }) => !!storeName, '请输入网点名称'],
]
