/*
 * Checks that an equipment list turned into server rows and read back gives the same rows, in both
 * modes.
 */
import { expect, test } from 'vitest'
import { deviceRows, equipmentOf, virtualHost, type Equipment } from './equipment'

const siren: Equipment = { isExpanded: true, type: 1, oldLevel: 1, number: '', numberId: '', num: 2, kcNum: 5, eqTypeId: [2, 21], eqTypeValue: ['报警配件', '警号'] }
const panel: Equipment = { ...siren, type: 0, oldLevel: 0, num: 1, number: 'AP & 32#', numberId: '6001', eqTypeValue: ['主机'] }

test.each([
  ['by category', { modeType: 0, sbList: [virtualHost(), siren] }, [
    { isNew: 1, quantity: 1, warehouseCategoryName: ['主机'], warehouseCategoryId: [-1], warehouseDeviceId: '-1', deviceModel: '虚拟主机' },
    { isNew: 0, quantity: 2, warehouseCategoryName: ['报警配件', '警号'], warehouseCategoryId: [2, 21] },
  ]],
  ['by model', { modeType: 1, sbList: [virtualHost(), panel] }, [
    { isNew: 1, quantity: 1, warehouseCategoryName: ['主机'], warehouseDeviceId: '-1', deviceModel: '虚拟主机' },
    { isNew: 1, quantity: 1, warehouseCategoryName: ['主机'], warehouseDeviceId: '6001', deviceModel: 'AP & 32#' },
  ]],
])('rows sent %s come back in the same mode, behind a virtual host too', (_, list, rows) => {
  expect(deviceRows(list)).toEqual(rows)
  // The rows carry no kind unless asked, so `isMain` is added here; without it a host would be
  // read back as type 1.
  const stored = rows.map((row, index) => ({ ...row, isMain: list.sbList[index].type === 0 ? '1' : undefined }))
  expect(deviceRows(equipmentOf(stored))).toEqual(rows)
  // A virtual host alone has no other device to tell the mode: its category id [-1] means by
  // category, a missing one by model.
  expect(equipmentOf(stored.slice(0, 1)).modeType).toBe(list.modeType)
})
