/*
 * Opens an explanation on a card, given as a text, as lines or as a whole component; the other
 * functions here only build lines for `showInfo`.
 */
import { markRaw, type Component } from 'vue'
import { openCard } from '@/platform/overlays/dialogs'
import InfoCard from './InfoCard.vue'

/** A line with a bold lead-in. */
export interface InfoLine {
  lead?: string
  text: string
}

/** Explains something on a card that ends with "我知道了". */
export function showInfo(title: string, content: string | InfoLine[] | Component) {
  // A text such as 'abc' becomes the single line `{ text: 'abc' }`. `markRaw` keeps Vue from
  // making a component reactive, which would cost time for nothing.
  const given = typeof content === 'string' ? { lines: [{ text: content }] } : Array.isArray(content) ? { lines: content } : { content: markRaw(content) }
  return openCard<void>(InfoCard, { title, ...given })
}

export const showCostExplanation = () =>
  showInfo('公司成本说明', [
    { lead: '公司成本 =', text: '施工成本 + 服务成本 + 设备成本；' },
    { lead: '其中：', text: '' },
    { text: '①施工成本 = 外包施工费用；' },
    { text: '②服务成本 = [月服务成本] * 合同服务期限；' },
    { text: '③设备成本 = （新设备成本 + 老设备成本 * [设备折旧率]）/ [设备报废月数] * 合同服务期限；' },
  ])

export const showBusinessTypes = (types: { storeTypeName: string; leadingWords: string }[]) =>
  showInfo('业务分类说明', types.map(({ storeTypeName, leadingWords }) => ({ lead: `${storeTypeName}：`, text: leadingWords })))
