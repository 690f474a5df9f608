import { nameOfDevice, readSiteDevices, tickedOf, withTicks, type TickedDevice } from '@/components/devices/siteDevices'
import type { Step } from '@/components/steps/flow'
import TickStep from './TickStep.vue'

interface Ticks {
  storeNo?: string
  devices: TickedDevice[]
  [field: string]: unknown
}

interface TickStepOptions {
  props: { lead: string; title: string; empty?: string; all?: boolean }
  /** told when nothing is ticked; without it that is no fault */
  none?: string
  write(devices: TickedDevice[]): object
}

/** Ticks devices of the site as it is now, at first none: one that is gone can't be sent, and a list that didn't load is no empty one. */
export const tickStep = ({ props, none, write }: TickStepOptions): Step<Ticks> => ({
  name: '设备',
  read: () => ({ devices: [] }),
  prepare: async (_, { storeNo }) => ({ devices: withTicks(await readSiteDevices(storeNo)) }),
  lay: (now, { devices = [] }) => void (now.devices = withTicks(now.devices ?? [], devices)),
  facts: ({ devices = [] }) => devices.map(nameOfDevice).toSorted(),
  checks: none ? [['devices', ({ devices }: Ticks) => tickedOf(devices).length > 0, none]] : [],
  body: TickStep,
  props,
  write: ({ devices = [] }) => write(devices) as Partial<Ticks>,
})
