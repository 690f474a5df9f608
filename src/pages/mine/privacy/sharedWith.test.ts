/*
 * Pins the titles and the order of the iOS list, and that Android ID is named in Android's data
 * alone.
 */
import { expect, test } from 'vitest'
import { sharedWith } from './sharedWith'

test('each platform discloses its own kits, with its own data', () => {
  expect(sharedWith('ios').map(({ title }) => title)).toEqual([
    '极光推送SDK', 'Ionic', 'Capacitor SDK', '高德猎鹰', '高德定位', '微信开放平台', 'SDCycleScrollView框架、SDWebImage框架', 'AFNetworking框架',
  ])
  // The first item is the push kit; its third row holds the personal information, with the value
  // after the label.
  const data = (os: string) => sharedWith(os)[0].rows[2][1]
  expect(data('android')).toContain('Android ID')
  expect(data('ios')).not.toContain('Android ID')
})
