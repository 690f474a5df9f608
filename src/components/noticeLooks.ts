import type { Component } from 'vue'
import IconAlarm from '~icons/tabler/bell-ringing'
import IconArming from '~icons/tabler/shield-off'
import IconInspections from '~icons/tabler/list-check'
import IconOther from '~icons/tabler/message'
import IconRegion from '~icons/tabler/map-pin-off'
import type { NoticeIcon } from '@/domain/noticeKinds'
import { orderIcons } from './orders/orderIcons'
import type { Tone } from './tone'

/** The sign and the colour of each kind of notice, wherever it is listed. */
export const noticeLooks: Record<NoticeIcon, [Component, Tone]> = {
  alarm: [IconAlarm, 'danger'],
  deal: [orderIcons.deal, 'deal'],
  epc: [orderIcons.epc, 'epc'],
  bus: [orderIcons.bus, 'bus'],
  xj: [orderIcons.xj, 'xj'],
  inspections: [IconInspections, 'xj'],
  repair: [orderIcons.repair, 'repair'],
  arming: [IconArming, 'waiting'],
  region: [IconRegion, 'teal'],
  other: [IconOther, 'quiet'],
}
