/*
 * Checks how a maintenance form is compared, how earlier entries are laid over newer data, and how
 * changes are listed. The forms have one site and two hosts, so a test names just what differs.
 */
import { expect, test } from 'vitest'
import { reactive } from 'vue'
import { changesOf, entriesOf, hostFields, isUnchanged, layEntries, maintenanceData, siteFields, type MaintenanceForm } from './maintenanceRecord'

/**
 * `host` changes the second host alone, hence the prefix '2/' in the keys below. Fields not named
 * become ''.
 */
const form = (site: object = {}, host: object = {}, remark = ''): MaintenanceForm => ({
  site: siteFields({ storeNo: 'HZ1', storeName: '锦绣', storeTel: '138', storeGpsx: '120.1', ...site }),
  hosts: [hostFields({ user_id: '1', user_name: '前厅', user_platid: '5710' }), hostFields({ user_id: '2', user_name: '仓库', user_platid: '5711', user_address: '后院', ...host })],
  remark,
})

// The map gives the number 120.1 where the form had the text '120.1'; compared as JSON, the two
// differ.
test.each([
  ['nothing', form(), true],
  ['the remark alone', form({}, {}, '换了手机'), true],
  ['a phone number', form({ storeTel: '139' }), false],
  ['a position picked on the map', form({ storeGpsx: 120.1 }), false],
  ['a deleted picture', form({}, { file_url: '/kms/1' }), false],
])('%s counts as unchanged: %s', (_, edited, unchanged) => {
  expect(isUnchanged(edited, form())).toBe(unchanged)
})

// The last column names the fields that keep the others' value. In the last row only storeGpsx has
// moved, from 120.1 to 121 against the user's 120.5, yet storeAddress stays back with it.
test.each<[string, object, object, string[]]>([
  ['other fields', { storeName: '新店名' }, { user_contactsname: '新人' }, []],
  ['the same to the same', { storeTel: '139' }, { user_address: '阁楼' }, []],
  ['the same field of a host', {}, { user_address: '地下室' }, ['2/user_address']],
  ['the place of an address', { storeGpsx: '121' }, {}, ['storeAddress', 'storeGpsx']],
])('entries lie over what others have changed meanwhile: %s', (_, site, host, theirs) => {
  // toRefs expects a reactive object, which `form` alone doesn't give.
  const entries = (...changes: object[]) => entriesOf(reactive(form(...changes)))
  const mine = { storeTel: '139', storeGpsx: 120.5, storeAddress: '新路1号', '2/user_address': '阁楼' }
  const now = entries(site, host)
  expect(layEntries(now, mine, entries()).toSorted()).toEqual(theirs)
  const laid = Object.fromEntries(Object.entries(mine).filter(([key]) => !theirs.includes(key)))
  // layEntries has written into `now`, so the expected values start from fresh entries.
  expect(now).toEqual({ ...entries(site, host), ...laid })
})

test('only what changed is shown; a host that lost a value is named without a row', () => {
  const changes = (edited: MaintenanceForm) => changesOf(maintenanceData(edited, 3001), maintenanceData(form(), 3001))
  expect(changes(form({ storeTel: '139' }))).toEqual({ site: [['联系人电话', '变更后：139']], hosts: [], remark: '' })
  expect(changes(form({}, { user_address: '' }, '搬了'))).toEqual({
    site: [], hosts: [{ title: '主机：仓库(5711)', rows: [], picture: '' }], remark: '搬了',
  })
  expect(changes(form({}, { file_url: '/kms/2', user_contactsname: '李' })).hosts).toEqual([
    { title: '主机：仓库(5711)', rows: [['主机联系人', '变更后：李']], picture: '/kms/2' },
  ])
})
