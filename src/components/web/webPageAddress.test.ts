/*
 * Checks which login details end up in a web page's address, that a picture's address survives
 * being written into a script, and that addresses are kept to the web host.
 */
import { expect, test } from 'vitest'
import { addressOnHost, pictureScript, webPath } from './webPageAddress'

const login = { accId: '1004', token: 'abc' }
const repair = '/bxformapp/userRepaireServiceMain?isrefresh=yes'

// The repair fields follow the helper's own order, not the query's; `url` and `other` are dropped.
test.each([
  ['/protocol1', {}, '/protocol1'],
  ['/userapp/user_account?userId=7', { accesstoken: 'abc' }, '/userapp/user_account?userId=7'],
  ['/supervision/app/index', {}, '/supervision/app/index?accid_key=1004&accesstoken=abc'],
  [repair, { url: repair, accesstoken: 'abc', acctype: '2', other: '1' }, `${repair}&acctype=2&accesstoken=abc`],
])('%s with %o', (url, query, path) => {
  expect(webPath(url, query, login)).toBe(path)
})

test('the repair page with the photo bridge knows of it; no address breaks out of the script', () => {
  expect(webPath(repair, { acctype: '2' }, login, true)).toBe(`${repair}&acctype=2&isUni=1`)
  const address = "/kms/a');steal('\\</script>"
  // The script is really run against a stub `BX`, so its escapes must decode to the same text.
  let handed = ''
  // oxlint-disable-next-line no-new-func
  new Function('BX', pictureScript(address))({ IService: { file: (text: string) => (handed = text) } })
  expect(handed).toBe(address)
  expect(pictureScript(address)).not.toContain('</script')
})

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
