/*
 * Checks how entries on a host use up the devices of a site, and how stored hosts become blocks.
 */
import { expect, test } from 'vitest'
import { blocksOf, freeModels, storedBlocks, unplaced } from './hostDevices'

/**
 * `isMain` comes as number and as text; both must count, so the two N make two NVR.
 */
const rows = [{ isMain: 1, deviceModel: 'H' }, { isMain: '2', deviceModel: 'N' }, { isMain: 2, deviceModel: 'N' }, { isMain: 3, deviceModel: 'C' }]

test('each device of a site is placed once; one that is taken away can be placed again', () => {
  const [host] = blocksOf(rows)
  const own = { NVRModel: 'N', NVRinstallationPosition: '' }
  expect(unplaced(rows, [host!], 'NVR')).toBe(2)
  host!.NVR.push(own)
  // One N is taken and one left. Given `own`, that very object is skipped, so both N are offered.
  expect([unplaced(rows, [host!], 'NVR'), freeModels(rows, [host!], 'NVR'), freeModels(rows, [host!], 'NVR', own)]).toEqual([1, ['N'], ['N', 'N']])
  // No device but one entry would make -1; the result stops at 0.
  expect(unplaced([], [host!], 'NVR')).toBe(0)
})

test('hosts of an opening become a block each, with their zones', () => {
  const zones = [{ devASector: 3, alarmSetting: '瞬时' }]
  expect(storedBlocks([{ host: [{ hostModel: 'H', aSector: zones }], device: [] }])).toMatchObject([{ host: { hostModel: 'H' }, NVR: [], aSector: zones }])
})
