/*
 * Pins where a completed shortcut leads, whether that target uses the position, when a packaged
 * picture replaces the server's icon, and how host states and their times read. The environment is
 * mocked, so the web base address is fixed.
 */
import { expect, test, vi } from 'vitest'

// `webAddress` reads only this setting, to put it before paths that don't start with "http".
vi.mock('@/common/server/environment', () => ({ configURL: { kServicewebBaseUrl: 'https://web' } }))
const { completeShortcut, packagedPicture, usesPosition } = await import('./shortcuts')
const { armText, hostDevices } = await import('./scenes')

const record = { shortcutsName: '', shortcutsIsh5: '1', shortcutsIcon: '/a/yh@3x.png' }

// Each row holds the fields laid over `record`, the expected target, and whether that target uses
// the position.
test.each([
  ['an order list', { shortcutsId: '1' }, '/pages/applicationCenter/dealform/dealform', true],
  ['the arming of the account', { shortcutsId: '21' }, '/pages/index/defence', false],
  ['the cameras of the scene', { shortcutsId: '20' }, '/pages/index/Video_List?searchtype=1&sceneId=14&isfromVideo=false', false],
  ['an unknown screen', { shortcutsId: '77' }, undefined, false],
  ['the repair page before its address is known', { shortcutsId: '31', shortcutsIsh5: '0', shortcutsName: '报修' }, undefined, false],
  ['a web page with a query of its own', { shortcutsId: '40', shortcutsIsh5: '0', shortcutsUrl: '/p?a=1&b=2' }, '/pages/myInfo/h5?url=%2Fp%3Fa%3D1%26b%3D2', false],
  ['the joint-defence circle', { shortcutsId: '32', shortcutsIsh5: '0', shortcutsUrl: '/defenseCircleapp/homePage' }, '/pages/myInfo/h5?url=%2FdefenseCircleapp%2FhomePage', true],
])('%s', (_, fields, clickUrl, gated) => {
  // The scene id 14 goes only into the target of shortcut 20.
  const shortcut = completeShortcut({ ...record, ...fields }, '14')
  expect(shortcut.clickUrl).toBe(clickUrl)
  expect(usesPosition(shortcut)).toBe(gated)
})

test('only the standard picture gives way to the packaged one', () => {
  expect(packagedPicture({ ...record, shortcutsId: '5' })).toBe('yh')
  expect(packagedPicture({ ...record, shortcutsId: '5', shortcutsIcon: 'https://cdn/own.png' })).toBeUndefined()
})

test('a host without a state is disarmed, and one without a time says so', () => {
  const list = [{ dev_id: '1', dev_arm: '' }, { dev_id: '2', dev_arm: 2 }]
  expect(hostDevices({ sceneId: '1', sceneType: 6, sceneShowname: '', sceneContent: { list } }).map(({ dev_arm }) => dev_arm)).toEqual([0, 2])
  expect([armText('disarmed', '2024-05-01'), armText('armed'), armText('unknown', '2024-05-01')]).toEqual(['撤防时间：2024-05-01', '布防时间：未知', '未知'])
})
