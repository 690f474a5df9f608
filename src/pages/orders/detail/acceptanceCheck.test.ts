import { expect, test } from 'vitest'
import { buildGroups, checkRecord, groupsOfBoth, isComplete, withEntries, type SiteDevice, type TemplateEntry } from './acceptanceCheck'

const device = (deviceId: string, category?: string): SiteDevice => ({ deviceId, category, model: `M${deviceId}`, newOrOld: '新', quantity: 2 })
const entry = (category: string, name: string): TemplateEntry => ({ category, name, role: ['近景', '远景'] })
const shop = '门店全景'

test.each<[string, TemplateEntry[], SiteDevice[], string[]]>([
  ['no devices', [entry('红外', '探测器')], [], []],
  ['the template\'s order, then the devices\'', [entry('主机', '主机'), entry('红外', '探测器')], [device('1', '红外幕帘'), device('2', '主机'), device('3', '红外')], ['主机M2', '探测器M1', '探测器M3', shop]],
  ['a device that two entries cover', [entry('红外', '探测器'), entry('红外幕', '幕帘')], [device('1', '红外幕帘')], ['探测器M1', '幕帘M1', shop]],
  ['devices that no entry covers', [entry('红外', '探测器')], [device('1', '无线红外'), device('2')], [shop]],
  ['an empty template', [], [device('1', '红外')], [shop]],
])('groups of %s', (_, template, devices, names) => {
  expect(buildGroups(template, devices).map(({ name, model }) => name + model)).toEqual(names)
})

test('a check travels whole, is complete with every photo, and takes back what was entered', () => {
  const groups = buildGroups([entry('红外', '探测器')], [device('1', '红外')])
  expect(JSON.stringify(checkRecord('GC1', groups.slice(0, 1), false))).toBe(
    '{"form_showid":"GC1","form_type":"EpcForm","check_info":{"optionsVauleArr":[],"picData":[{"deviceId":"1","model":"M1","newOrOld":"新","category":"红外","name":"探测器",'
    + '"quantity":2,"fqNum":1,"checkAccept":"","checkAcceptDes":"","picList":[{"title":"近景","pic":"","pics":[]},{"title":"远景","pic":"","pics":[]}]}]},"checkStatus":"Storage"}')
  expect(checkRecord('GC1', [], true)).toEqual({ form_showid: 'GC1', form_type: 'EpcForm', check_info: { optionsVauleArr: [], picData: '' } })

  const entered = structuredClone(groups)
  for (const { picList } of entered) for (const slot of picList) slot.pic = '/kms/a.jpg'
  entered[0].fqNum = 7
  expect(isComplete(entered)).toBe(true)
  entered[1].picList[2].pic = ''
  expect(isComplete(entered)).toBe(false)
  const judged = [{ ...groups[0], checkAccept: '2' }, groups[1]]
  expect(withEntries(judged, entered)[0]).toMatchObject({ fqNum: 7, checkAccept: '2', picList: [{ pic: '/kms/a.jpg' }, { pic: '/kms/a.jpg' }] })
})

test('devices of one id, or without any, keep their own zones and photos', () => {
  const groups = buildGroups([entry('云', '云摄像机')], [device('', '云'), device('', '云'), { ...device('', '云'), newOrOld: '旧' }])
  const entered = structuredClone(groups)
  entered[1].fqNum = 12
  entered[2].picList[0].pic = '/kms/a.jpg'
  expect(withEntries(groups, entered)).toEqual(entered)
  // A server tells nothing of empty fields.
  const stored = groups.map((group) => ({ ...group, deviceId: undefined as never }))
  expect(withEntries(stored, entered).map(({ fqNum }) => fqNum)).toEqual([1, 12, 1, 1])
})

test('photos stay with their device when the office corrects its model', () => {
  const groups = buildGroups([entry('红外', '探测器')], [device('1', '红外'), device('2', '红外')])
  const entered = structuredClone(groups)
  entered[1].picList[0].pic = '/kms/a.jpg'
  const corrected = groups.map((group) => (group.deviceId === '2' ? { ...group, model: 'M2-B', newOrOld: '旧' } : group))
  expect(withEntries(corrected, entered)[1]).toMatchObject({ model: 'M2-B', picList: [{ pic: '/kms/a.jpg' }, { pic: '' }] })
})

/** Zone number and the two photos of each device, then the shop's three. */
test.each<[string, [now: string, mine: string, before: string], string | undefined, taken: string]>([
  ['each has photographed another device', ['1a. 1.. 1...', '1.. 1b. 1...', '1.. 1.. 1...'], '1a. 1b. 1...', '1a. 1b. 1...'],
  ['each has taken another view of one device', ['1a. 1.. 1...', '3.b 1.. 1...', '1.. 1.. 1...'], '3ab 1.. 1...', '3ab 1.. 1...'],
  ['one has taken a photo away', ['1ab 1.. 1...', '1.. 1.. 1...', '1a. 1.. 1...'], '1.b 1.. 1...', '1.b 1.. 1...'],
  ['both have photographed the same', ['1ac 1.. 1...', '1b. 1d. 1...', '1.. 1.. 1...'], undefined, '1bc 1d. 1...'],
  ['what only others have changed stays', ['1cb 1.. 1...', '1ad 1.. 1...', '1a. 1.. 1...'], undefined, '1cd 1.. 1...'],
])('an acceptance by two workers: %s', (_, [now, mine, before], both, taken) => {
  const groupsOf = (text: string) => text.split(' ').map((entered, place) => {
    const group = buildGroups([entry('红外', '探测器')], [device('1', '红外'), device('2', '红外')])[place]
    return { ...group, fqNum: Number(entered[0]), picList: group.picList.map((slot, turn) => ({ ...slot, pic: entered[turn + 1].replace('.', '') })) }
  })
  expect(groupsOfBoth(groupsOf(now), groupsOf(mine), groupsOf(before))).toEqual(both && groupsOf(both))
  expect(groupsOfBoth(groupsOf(now), groupsOf(mine), groupsOf(before), true)).toEqual(groupsOf(taken))
})
