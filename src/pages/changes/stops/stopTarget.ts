import { centrePage } from '@/domain/documents'

export interface StopItem {
  id: string | number
  dismantleNo: string
  /** 0 a pause, 1 a dismantling */
  dismantleType: number | string
  /** 0 sent, 1 approved, -1 voided, anything else came back */
  status: number | string
  storeName?: string
  createTime?: string
}

const names = [['暂停服务确认书', '暂停服务'], ['拆除离网服务确认书', '拆除离网服务']]

/** What came back is corrected in its form, all else is read. */
export function stopTarget({ id, dismantleNo, dismantleType, status }: StopItem) {
  const [form, record] = names[Number(dismantleType)] ?? []
  if (!form) return undefined
  return Number(status) === 2
    ? centrePage('pauseSevrice/pauseSubmitData', { title: form, id: String(id), dismantleNo })
    : centrePage('pauseSevrice/pauseDetail', { status: String(status), id: String(id), title: record, dismantleNo })
}
