import type { Component } from 'vue'
import IconBusiness from '~icons/tabler/briefcase'
import IconProject from '~icons/tabler/building-community'
import IconInspection from '~icons/tabler/clipboard-check'
import IconRepair from '~icons/tabler/tool'
import IconDeal from '~icons/tabler/urgent'
import type { OrderKind } from '@/domain/orderKinds'

/** One sign for each kind, wherever it is shown; its colour is the tone of the same name. */
export const orderIcons: Record<OrderKind['key'], Component> = {
  bus: IconBusiness,
  deal: IconDeal,
  epc: IconProject,
  repair: IconRepair,
  xj: IconInspection,
}
