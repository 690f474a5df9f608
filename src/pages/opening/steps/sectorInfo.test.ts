/*
 * Pins down how an installation is made from contract rows and how earlier entries survive when
 * the contract, the hosts or other people's reports change. `row` builds contract rows, `bound`
 * devices already tied to host H1, and `host` hosts with zones. The cases go from blank entries
 * through renewal of a returned report to laying entries over newer data and spotting disputes.
 */
import { describe, expect, it } from 'vitest'
import { filledIn, installationOf, isDisputed, renewedInstallation, withKnownZones, zonesOf, type ContractedDevice, type Device, type Host } from './sectorInfo'

/**
 * Only host rows get a number, built from the model: H1 has '5710H1', which `bound` devices refer
 * to.
 */
const row = (isMain: number | string, deviceModel: string, quantity: number | string = 1): ContractedDevice =>
  ({ isMain, deviceModel, quantity, userName: '林记', devPlantId: Number(isMain) === 1 ? `5710${deviceModel}` : '', warehouseCategoryName: ['报警', '探测器'] })
const bound = (deviceModel: string, aSector: number): Device =>
  ({ deviceModel, warehouseCategoryName: undefined, connectHost: 'H1', devPlantId: '5710H1', aSector, installPosition: '大门' })
/**
 * The cast covers the fields left out, such as `userName`, so these hosts also stand for
 * incomplete records.
 */
const host = (devPlantId: string, ...zones: number[]) =>
  ({ hostModel: 'H1', devPlantId, transmissionMode: '网线', aSector: zones.map((devASector) => ({ devASector, alarmSetting: '瞬时' })) }) as Host

describe('what a contract gives to fill in', () => {
  it.each([
    ['one host a row, whatever its quantity', [row(1, 'H1', 2)], ['H1'], []],
    ['one device a piece, those of a row together', [row(3, 'C', 3), row(1, 'H1'), row(0, 'P'), row('2', 'N', '2')], ['H1'], ['C', 'C', 'C', 'P', 'N', 'N']],
    ['none for a quantity of nought, nor of an unknown kind', [row(4, 'E', 0), row(7, 'X')], [], []],
  ])('%s', (_, rows, hosts, devices) => {
    const made = installationOf(rows)
    expect(made.host.map(({ hostModel }) => hostModel)).toEqual(hosts)
    expect(made.device.map(({ deviceModel }) => deviceModel)).toEqual(devices)
  })

  it('starts every entry unfilled, with what the contract knows of it', () => {
    const { host: [first], device: [piece] } = installationOf([row(1, 'H1'), row(3, 'C')])
    expect(first).toMatchObject({ userName: '林记', devPlantId: '5710H1', transmissionMode: '', ipAddress: '', aSector: [] })
    expect(piece).toEqual({ deviceModel: 'C', warehouseCategoryName: ['报警', '探测器'], connectHost: '', devPlantId: '', aSector: '', installPosition: '' })
  })
})

describe('what was sent back, over the contract of today', () => {
  // Two P, one C and one device of a model that no case below contracts, so 'gone' must vanish
  // each time.
  const sent = { host: [host('5710H1', 1)], device: [bound('P', 1), bound('P', 2), bound('C', 3), bound('gone', 4)] }
  it.each([
    ['a single device stays bound', [row(0, 'P')], [['P', 1]]],
    ['as many of a kind as before stay bound', [row(0, 'P', 2)], [['P', 1], ['P', 2]]],
    ['another number of them is bound anew', [row(3, 'C', 2)], [['C', ''], ['C', '']]],
    ['a single one that was not there before is blank', [row(2, 'N')], [['N', '']]],
    ['the rest comes in the order of the contract', [row(1, 'H1'), row(3, 'C'), row(0, 'P')], [['C', 3], ['P', 1]]],
  ])('%s', (_, rows, devices) => {
    // Most cases contract no host; the returned hosts are then used themselves, which keeps the
    // devices bound. With C contracted twice but returned once, the counts differ and both pieces
    // start blank.
    const renewed = renewedInstallation(sent, rows)
    expect(renewed.host).toMatchObject(sent.host)
    expect(renewed.device.map(({ deviceModel, aSector }) => [deviceModel, aSector])).toEqual(devices)
  })

  it('begins anew where the server told none', () => {
    expect(renewedInstallation({}, [row(1, 'H1'), row(0, 'P')])).toMatchObject({ host: [{ hostModel: 'H1' }], device: [{ deviceModel: 'P', connectHost: '' }] })
  })

  it('is a copy: binding one anew leaves the record as it was', () => {
    // Writes into the result on purpose; the next line would fail if the returned device object
    // were shared.
    renewedInstallation(sent, [row(0, 'P')]).device[0].installPosition = '后门'
    expect(sent.device[0].installPosition).toBe('大门')
  })
})

it('finds the zones of the very host among two of one model', () => {
  // Both hosts have model H1, so only the number can pick zones 2 and 3. An empty number finds no
  // host and gives an empty list.
  expect(zonesOf([host('a', 1), host('b', 2, 3)], 'b').map(({ devASector }) => devASector)).toEqual([2, 3])
  expect(zonesOf([host('a', 1)], '')).toEqual([])
})

it('takes a device out of a zone that its host no longer has', () => {
  const device = [bound('P', 1), bound('Q', 4)]
  // The host has zones 1 and 2, so P keeps zone 1 while Q, in zone 4, loses its zone but stays in
  // the list.
  expect(withKnownZones({ host: [host('5710H1', 1, 2)], device }).device.map(({ aSector }) => aSector)).toEqual([1, ''])
})

it('lays what was filled in over the devices of today: one more is blank, one less is gone', () => {
  // Three C today against two entered: the third has no partner and stays blank.
  const now = installationOf([row(1, 'H1'), row(3, 'C', 3)])
  const earlier = { host: [host('5710H1', 1)], device: [bound('C', 1), bound('C', 2), bound('gone', 3)] }
  const { host: [first], device } = filledIn(now, earlier)
  expect(first).toMatchObject({ transmissionMode: '网线', userName: '林记' })
  expect(device.map(({ deviceModel, aSector }) => [deviceModel, aSector])).toEqual([['C', 1], ['C', 2], ['C', '']])
})

// H1 alone on both sides is paired by model, so 'old' becomes '5710H1'. H2 finds no partner. With
// two H1 the number joins the key, and 'H1/5710H1' does not match 'H1/old', so the device is
// unbound but keeps its position.
it.each([
  ['whose number alone has changed keeps its entries and devices', [row(1, 'H1')], ['网线'], ['H1', '5710H1', 1]],
  ['of another model takes them along', [row(1, 'H2')], [''], ['', '', '']],
  ['that is one of two by now is not guessed', [row(1, 'H1'), row(1, 'H1')], ['', ''], ['', '', '']],
])('a host %s', (_, rows, links, binding) => {
  const earlier = { host: [host('old', 1)], device: [{ ...bound('P', 1), devPlantId: 'old' }] }
  const now = [...rows, row(0, 'P')]
  // Both ways of carrying entries over must treat a changed host alike.
  for (const { host, device: [{ connectHost, devPlantId, aSector, installPosition }] } of [filledIn(installationOf(now), earlier), renewedInstallation(earlier, now)]) {
    expect(host.map(({ transmissionMode }) => transmissionMode)).toEqual(links)
    expect([connectHost, devPlantId, aSector, installPosition]).toEqual([...binding, '大门'])
  }
})

it('leaves what nobody has touched as others have sent it since', () => {
  const before = { host: [host('5710H1', 1)], device: [bound('P', 1), bound('C', 1)] }
  const now = { host: [host('5710H1', 1, 2)], device: [bound('P', 2), bound('C', 2)] }
  // P is as in `before` and so counts as untouched; only C, with its new position, is an entry.
  const entered = { ...before, device: [before.device[0], { ...before.device[1], installPosition: '后门' }] }
  // The host and P come from `now`, while C keeps the entered zone 1 and position.
  expect(filledIn(now, entered, before)).toEqual({ host: now.host, device: [now.device[0], entered.device[1]] })
  // The first is disputed because C differs in all three versions. In the second nobody else
  // changed anything, and in the third today's devices are still unbound, so there is nothing to
  // overwrite.
  expect([isDisputed(now, entered, before), isDisputed(before, entered, before), isDisputed(installationOf([row(1, 'H1'), row(0, 'P'), row(3, 'C')]), entered, before)]).toEqual([true, false, false])
})
