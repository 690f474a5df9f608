/*
 * Checks the card of a device that has a model, a category path alone, or neither.
 */
import { expect, test } from 'vitest'
import { deviceCards } from './deviceCards'

test.each([
  [{ isMain: '1', isNew: 1, warehouseDeviceId: 7, deviceModel: 'AP-H32', warehouseCategoryName: ['主机'], quantity: 2 }, 'AP-H32', '设备1 主机', ['新', 2]],
  [{ isMain: 2, isNew: '0', warehouseDeviceId: undefined, deviceModel: 'AP-1', warehouseCategoryName: ['主机', '网络'] }, '主机/网络', '设备1 DVR/NVR', ['旧', 0]],
  [{ isMain: 0, warehouseDeviceId: '' }, '--', '设备1 其他', ['旧', 0]],
])('device %j', (row, title, note, values) => {
  // A single row has index 0, hence "设备1" in each note.
  const [card] = deviceCards([row])
  expect(card).toMatchObject({ title, note })
  // A missing quantity is shown as 0.
  expect(card!.brief!.map(([, value]) => value)).toEqual(values)
})
