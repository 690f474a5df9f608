/*
 * Pins the exact link of each listed map app for one destination, its coordinates given as
 * strings.
 */
import { expect, test } from 'vitest'
import { navigationApps } from './navigationApps'

test('the map apps get the whole address, building signs included', () => {
  const links = navigationApps.map(({ link }) => link({ longitude: '113.6', latitude: '34.7', address: '路 3#楼&A座' }))
  // encodeURI alone would leave # and & as they are; %23 and %26 come from the replacements after
  // it.
  const address = '%E8%B7%AF%203%23%E6%A5%BC%26A%E5%BA%A7'
  expect(links).toEqual([
    'qqmap://map/geocoder?coord=34.7,113.6&referer=xxx',
    `baidumap://map/marker?location=34.7,113.6&title=${address}&coord_type=gcj02&src=andr.baidu.openAPIdemo`,
    `androidamap://viewMap?sourceApplication=appname&poiname=${address}&lat=34.7&lon=113.6&dev=0`,
  ])
})
