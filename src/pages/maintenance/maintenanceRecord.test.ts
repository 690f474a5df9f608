import { expect, test } from 'vitest'
import { changesOf, hostFields, isUnchanged, layEntries, maintenanceData, siteFields, type MaintenanceForm } from './maintenanceRecord'

const form = (site: object = {}, host: object = {}, remark = ''): MaintenanceForm => ({
  site: siteFields({ storeNo: 'HZ1', storeName: '锦绣', storeTel: '138', storeGpsx: '120.1', ...site }),
  hosts: [hostFields({ user_id: '1', user_name: '前厅', user_platid: '5710' }), hostFields({ user_id: '2', user_name: '仓库', user_platid: '5711', user_address: '后院', ...host })],
  remark,
})

test.each([
  ['nothing', form(), true],
  ['the remark alone', form({}, {}, '换了手机'), true],
  ['a phone number', form({ storeTel: '139' }), false],
  ['a position picked on the map', form({ storeGpsx: 120.1 }), false],
  ['a deleted picture', form({}, { file_url: '/kms/1' }), false],
])('%s counts as unchanged: %s', (_, edited, unchanged) => {
  expect(isUnchanged(edited, form())).toBe(unchanged)
})

test('earlier entries come back without undoing what the site has changed since', () => {
  const now = form({ storeName: '新店名' }, { user_contactsname: '新人' })
  layEntries(now, form({ storeTel: '139' }, { user_address: '阁楼' }), form())
  expect(now).toEqual(form({ storeName: '新店名', storeTel: '139' }, { user_contactsname: '新人', user_address: '阁楼' }))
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
