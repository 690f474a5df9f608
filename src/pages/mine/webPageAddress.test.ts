/*
 * Pins which query a web page's path ends up with, and which paths may be joined to the web host.
 */
import { expect, test } from 'vitest'
import { addressOnHost, webPath } from './webPageAddress'

const login = { accId: '1004', token: 'abc' }
const repair = '/bxformapp/userRepaireServiceMain?isrefresh=yes'

// In the fourth case `url` and `other` are dropped, `acctype` is kept and the token comes last.
// The flag at the end of the fifth adds `isUni=1`.
test.each<[string, Record<string, string>, string, boolean?]>([
  ['/protocol1', {}, '/protocol1'],
  ['/userapp/user_account?userId=7', { accesstoken: 'abc' }, '/userapp/user_account?userId=7'],
  ['/supervision/app/index', {}, '/supervision/app/index?accid_key=1004&accesstoken=abc'],
  [repair, { url: repair, accesstoken: 'abc', acctype: '2', other: '1' }, `${repair}&acctype=2&accesstoken=abc`],
  [repair, { title: '报修' }, `${repair}&title=%E6%8A%A5%E4%BF%AE&isUni=1`, true],
])('%s with %o', (url, query, path, bridged = false) => {
  expect(webPath(url, query, login, bridged)).toBe(path)
})

// Plain joining would let a path starting with @ or a dot change the host, as in
// web.example.other.example, so these give nothing. A double slash stays a path on the host.
test.each([
  ['/a?b=1', 'https://web.example/a?b=1'],
  ['https://web.example/a', 'https://web.example/a'],
  ['//other.example/a', 'https://web.example//other.example/a'],
  ['https://other.example/a', undefined],
  ['@other.example/a', undefined],
  ['.other.example/a', undefined],
  ['javascript:alert(1)', undefined],
])('%s on the web host', (path, address) => {
  expect(addressOnHost(path, 'https://web.example')).toBe(address)
})
