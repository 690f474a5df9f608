import { expect, test } from 'vitest'
import { deviceCards } from './deviceCards'

test.each([
  [{ isMain: '1', isNew: 1, warehouseDeviceId: 7, deviceModel: 'AP-H32', warehouseCategoryName: ['主机'], quantity: 2 }, '主机', ['新', 'AP-H32', 2]],
  [{ isMain: 2, isNew: '0', warehouseDeviceId: null, deviceModel: 'AP-1', warehouseCategoryName: ['主机', '网络'] }, 'DVR/NVR', ['旧', '主机/网络', 0]],
  [{ isMain: 0, warehouseDeviceId: '' }, '其他', ['旧', '', 0]],
])('device %j', (row, note, values) => {
  const [card] = deviceCards([row])
  expect(card).toMatchObject({ title: '设备1', note })
  expect(card!.rows.map((fact) => fact && fact[1])).toEqual(values)
})
