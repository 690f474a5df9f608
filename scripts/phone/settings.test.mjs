/*
 * Passes one set of settings that brings up each kind of complaint: a sample's key, addresses that
 * lead to a local back-end, and plain http.
 */
import { expect, test } from 'vitest'
import { phoneSettings } from './settings.mjs'

test('a build for phones knows no local back-end, and says what it misses', () => {
  const samples = { VITE_APP_KEY: 'sample', VITE_PLACE_ADDRESS: '/phone/place' }
  const { values, open } = phoneSettings({
    ...samples,
    VITE_APP_SECRET: 'own', VITE_LOGIN_SECRET: 'own',
    VITE_ONLINE_SERVER: 'http://localhost:8080',
    VITE_ONLINE_WEB: 'http://web.example.cn',
    VITE_VIDEO_ADDRESS: 'https://video.example.cn',
    VITE_MAP_TILES: 'https://tiles.example.cn/{z}/{x}/{y}.png',
  }, samples)
  expect(values).toMatchObject({ VITE_PLACE_ADDRESS: '', VITE_ONLINE_SERVER: '', VITE_VIDEO_ADDRESS: 'https://video.example.cn' })
  // Empty and sample settings come first, in the order of `uses`, and those with http after them.
  // The local server is emptied before that check, so it is named once.
  expect(open.map((line) => line.split(' ')[0])).toEqual(['VITE_APP_KEY', 'VITE_ONLINE_SERVER', 'VITE_PLACE_ADDRESS', 'VITE_ONLINE_WEB'])
})
