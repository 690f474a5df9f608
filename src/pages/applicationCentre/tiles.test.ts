/*
 * Checks where tiles lead, which of them are shown, and the exact text in which a changed
 * configuration is sent.
 */
import { expect, test } from 'vitest'
import { frameJson, shownGroups, tileTarget, withTile, type Tile } from './tiles'

/**
 * Fills in a visible tile that opens a screen of the app; each test overrides only the fields it
 * is about.
 */
const tile = (fields: Partial<Tile>): Tile =>
  ({ id: 'a', name: '', icon: '', appisshow: 1, ishtml5: 0, url: '', pageUrl: '', index: 0, appshowindex: '0', appgroupid: '1', appgroupindex: 0, ...fields })

const area = '/pages/applicationCenter'
// Customers go by the tile's name, with `pageUrl` as fallback, and are never asked for a position;
// for others `ishtml5` chooses between the id and the encoded `url`.
test.each<[string, Partial<Tile>, boolean, string, boolean]>([
  ['an order list', { id: 'xjform', name: '巡检工单', ishtml5: '0' }, false, `${area}/xjform/xjform`, true],
  ['a screen without a mark', { id: 'user', name: '主机', ishtml5: '' }, false, `${area}/user/user`, false],
  ['a web page', { name: '督导', ishtml5: 1, url: '/s/index?a=1&b=2' }, false, '/pages/myInfo/h5?url=%2Fs%2Findex%3Fa%3D1%26b%3D2', false],
  ['the joint-defence circle', { name: '联防圈', ishtml5: '1', url: '/circle' }, false, '/pages/myInfo/h5?url=%2Fcircle', true],
  ["a customer's fixed screen", { name: '回控应用', pageUrl: 'elsewhere' }, true, '/pages/index/defence', false],
  ["a customer's other tile", { name: '业务工单', pageUrl: 'busform/busform' }, true, 'busform/busform', false],
])('%s opens', (_, fields, customer, address, asksPosition) => {
  expect(tileTarget(tile(fields), customer)).toEqual({ address, asksPosition })
})

// The first group goes because its one tile is hidden, and an empty `appisshow` counts as 0, so
// one tile in one group remains.
test('hidden tiles and groups without any other are left out', () => {
  const shown = tile({ appisshow: '1' })
  expect(shownGroups([[tile({ appisshow: 0 })], [shown, tile({ appisshow: '' })]])).toEqual([[shown]])
})

// Both tiles named 主机 end at 0 although they stand in different groups, while `b` keeps its '1' as
// text.
test('tiles of one name change together, the others are saved as they were loaded', () => {
  const configuration = {
    frameId: '9', frameParam1: '甲', frameType: 1, frameWorkid: undefined,
    frameXml: { myapp: [[tile({ name: '主机', appisshow: '1' }), tile({ id: 'b', appisshow: '1' })], [tile({ id: 'c', name: '主机', appisshow: 0 })]] },
  }
  const sent = Buffer.from(frameJson(withTile(configuration, '主机', false)), 'base64').toString('utf8')
  // What follows `appisshow` is the same in all three tiles.
  const rest = '"appshowindex":"0","appgroupid":"1","appgroupindex":0}'
  // Compared as text, so field order matters too. The groups are joined into one list, name, icon
  // and addresses are dropped, and the undefined `frameWorkid` is sent as null.
  expect(sent).toBe('{"frameId":"9","frameParam1":"甲","frameType":1,"frameWorkid":null,"frameXml":{"myapp":['
    + `{"index":0,"id":"a","appisshow":0,${rest},{"index":0,"id":"b","appisshow":"1",${rest},{"index":0,"id":"c","appisshow":0,${rest}]}}`)
})
