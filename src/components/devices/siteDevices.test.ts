/*
 * Checks that ticks outlast a new reading of a site's devices, and vanish with a device that is
 * gone.
 */
import { expect, it, vi } from 'vitest'
vi.mock('@/common/server/server', () => ({}))
const { tickedOf, withTicks } = await import('./siteDevices')

const camera = { deviceModel: 'C1', productNo: '7' }
it.each([
  ['one of several alike', [camera, camera, camera], 1],
  ['the one with its number', [{ ...camera, devPlantId: 'A' }, { ...camera, devPlantId: 'B' }], 1],
])('keeps the tick of %s', (_, devices, at) => {
  const earlier = devices.map((device, place) => ({ ...device, ticked: place === at }))
  expect(withTicks(devices, earlier).map(({ ticked }) => ticked)).toEqual(earlier.map(({ ticked }) => ticked))
  // One that is gone takes its tick along.
  expect(tickedOf(withTicks([{ deviceModel: 'C2' }], earlier))).toEqual([])
})
