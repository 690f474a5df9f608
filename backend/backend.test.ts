/*
 * Starts the back-end once and talks to it over HTTP as a client would, signing requests with code
 * of its own rather than the back-end's. A request goes through `signed`, which makes the inner
 * sign and the header, and then `post`, which sends it and merges HTTP status and reply. `signIn`
 * leaves account and token in the shared `signedIn`, from which later requests are signed, so it
 * must run before a call that needs a login. The back-end is reset before each test, but
 * `signedIn` keeps its last value.
 */
import { createHash } from 'node:crypto'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { startBackend } from './server'
import { checkSignatures, readEnvelope } from './signature'

// Hoisted above the imports, because the settings are read from the environment as soon as their
// module loads. Values in `process.env` also win over those of local .env files.
vi.hoisted(() => Object.assign(process.env, {
  VITE_APP_KEY: 'sampleakey',
  VITE_APP_SECRET: '0123456789abcdef0123456789abcdef',
  VITE_LOGIN_SECRET: 'samplepx12345+',
}))

const backend = await startBackend()
beforeEach(() => backend.reset())
afterAll(() => backend.close())

/**
 * Must equal VITE_APP_SECRET above, which is written out again because the hoisted block runs
 * before this constant exists.
 */
const secret = '0123456789abcdef0123456789abcdef'
const sha256 = (text: string) => createHash('sha256').update(text).digest('hex')
let signedIn = { accid: '', accesstoken: '' }

/** `plain` is the parameters' part of the sign text, written out by the test. */
function signed(method: string, params: object, plain: string) {
  // Whole seconds, written in milliseconds: 1700000000999 becomes 1700000000000.
  const time = Math.floor(Date.now() / 1000) * 1000
  const { accid, accesstoken } = signedIn
  // The order of the fields is part of what is signed. Without parameters `plain` is empty and the
  // text begins with the comma.
  const sign = sha256(`${plain},method:${method},time:${time},macaddress:,accid:${accid},accesstoken:${accesstoken},logintype:1,Appsecret:${secret}`)
  const system = { Appkey: 'sampleakey', accesstoken, accid, logintype: 1, macaddress: '', sign, time, ver: '' }
  const strData = JSON.stringify({ params, id: '001', method, system })
  // Puts the 32 characters of the secret before and after the text, hence the 64. It goes by
  // UTF-16 units, so a character outside the basic plane counts as two.
  const units = Array.from({ length: strData.length + 64 }, (_, at) => (secret + strData + secret).charCodeAt(at))
  // Each unit is hashed as a backslash, a u and four hex digits: '{' as 007b, 中 as 4e2d. The
  // header fits this exact `strData`, so that string has to be sent unchanged.
  return { strData, header: sha256(units.map((unit) => `\\u${unit.toString(16).padStart(4, '0')}`).join('')) }
}

/**
 * The fields of the reply are spread last, so one named `status` would replace the HTTP status. A
 * dropped connection makes `fetch` reject.
 */
async function post(endpoint: string, { strData, header }: ReturnType<typeof signed>) {
  const reply = await fetch(`${backend.url}/internetmgr/api/service/${endpoint}.do`, {
    method: 'POST',
    headers: { 'X-SIGN': header },
    body: new URLSearchParams({ strData }),
  })
  return { status: reply.status, ...await reply.json() }
}

/**
 * Clears the old login first, so that the request is signed with empty account and token. An empty
 * `pushid` stays among the parameters but is left out of the sign text.
 */
async function signIn(accname: string, pushid = '') {
  signedIn = { accid: '', accesstoken: '' }
  const accpwd = sha256('123456a')
  const reply = await post('uncheck', signed(
    'account_api_login',
    { accname, accpwd, appkey: 'sampleakey', appsecret: 'samplepx12345+', logintype: 1, mac: '00-00', pushid },
    `accname:${accname},accpwd:${accpwd},appkey:sampleakey,appsecret:samplepx12345+,logintype:1,mac:00-00${pushid && `,pushid:${pushid}`}`,
  ))
  signedIn = { accid: reply.data?.accId, accesstoken: reply.accesstoken }
  return reply
}

const askHome = () => post('check', signed('basic_app_queryHomePageConfig', {}, ''))

test('accepts a request signed elsewhere, and nothing that differs from it', () => {
  // `String.raw` keeps the backslash before the inner quote; without it the JSON would break and
  // the fixed hashes would no longer fit. The empty note, the nested object and the Chinese sign
  // are all covered by them.
  const strData = String.raw`{"params":{"gpsX":0,"note":"","gpsAddress":{"b":"\"x","a":[]},"accid":"中1"},"id":"001","method":"form_dictionary","system":{"Appkey":"sampleakey","accesstoken":"t0","accid":"1001","logintype":1,"macaddress":"","sign":"2cd2dcb3f0619a575ca4f8ee1af8094d8de60a357b2c47e49309780ea2b447c9","time":1700000000000,"ver":""}}`
  const header = '505e9ac0cc85d70b86036e83568740347d08d412a7c17c80b60172b147e15722'
  // Returns a function for `toThrow` to call, and sets the clock to the signed time, so that the
  // fixed request does not age.
  const check = (text: string, sign: string, now = 1700000000000) => () => checkSignatures(text, readEnvelope(text), sign, new Date(now))

  expect(check(strData, header)).not.toThrow()
  expect(check(strData.replace('中1', '中2'), header)).toThrow('签名错误')
  expect(check(strData, header.replace('505e', '005e'))).toThrow('签名错误')
  expect(check(strData, header, 1700000000000 + 25 * 3600_000)).toThrow('请求时间已过期')
})

test('refuses changed parameters although the header fits them', async () => {
  expect(await post('uncheck', signed('YS7_api_getYS7Token', { accid: '1' }, 'accid:1'))).toMatchObject({ code: 200 })
  // The header is computed over the changed parameters and fits; the inner sign was made for accid
  // 1, and that is what gets refused.
  expect(await post('uncheck', signed('YS7_api_getYS7Token', { accid: '2' }, 'accid:1'))).toMatchObject({ code: 1001, msg: '签名错误' })
})

test('a token opens the checked address until logout, expiry or reset', async () => {
  expect(await askHome()).toMatchObject({ code: 1002 })
  expect(await signIn('manager')).toMatchObject({ code: 200, data: { accType: 2, ainfoRealname: '李志强' } })
  expect(await askHome()).toMatchObject({ code: 200, data: { showOperationCenter: true } })
  // The login is still good here: the method is refused because it is asked for at the wrong
  // endpoint.
  expect(await post('uncheck', signed('basic_app_queryHomePageConfig', {}, ''))).toMatchObject({ code: 405 })

  const own = signedIn
  // A living token counts only together with its own account id.
  signedIn = { ...own, accid: '1001' }
  expect(await askHome()).toMatchObject({ code: 1002 })
  signedIn = own
  await post('unchecktoken', signed('account_api_logout', { accid: own.accid }, `accid:${own.accid}`))
  expect(await askHome()).toMatchObject({ code: 1002 })

  // Set before signing in, so that the new token has already expired and the test need not wait.
  backend.state.loginLasts = -1
  await signIn('manager')
  expect(await askHome()).toMatchObject({ code: 1002 })
})

test('forced failures are met in turn, then the true answer', async () => {
  await signIn('customer')
  backend.force('basic_app_queryHomePageConfig', { code: 1003, msg: '已在别处登录' })
  backend.force('any', { status: 500, message: '维护中' })
  // 'any' fits whichever method comes next, and each forced failure is used up by one request.
  backend.force('any', { drop: true })
  expect(await askHome()).toMatchObject({ code: 1003, msg: '已在别处登录' })
  expect(await askHome()).toMatchObject({ status: 500, message: '维护中' })
  await expect(askHome()).rejects.toThrow()
  expect(await askHome()).toMatchObject({ code: 200 })
  // The first 200 is the sign-in. The forced HTTP error and the dropped request carry no reply
  // code, so they are logged with undefined.
  expect(backend.calls.map(({ code }) => code)).toEqual([200, 1003, undefined, undefined, 200])
})

test('an uploaded picture comes back byte for byte', async () => {
  await signIn('patrol')
  // 13, 10 is a line break and 45, 45 two hyphens, so the picture looks like multipart separators
  // inside and ends in a line break that must survive. 0xff is not valid UTF-8 and would be lost
  // if the body passed through text.
  const bytes = Uint8Array.from([0xff, 0xd8, 13, 10, 45, 45, 13, 10, 0, 13, 10])
  const { strData, header } = signed('file_api_updataFlie', { accid: '1004' }, 'accid:1004')
  const body = new FormData()
  body.set('strData', strData)
  body.set('type', '1')
  body.set('img', new Blob([bytes], { type: 'image/jpeg' }), 'img')
  // No Content-Type is given, because `fetch` has to write it with the boundary it chose for the
  // form.
  const upload = await fetch(`${backend.url}/internetmgr/api/file/uploadFile.do`, { method: 'POST', headers: { 'X-SIGN': header }, body })
  const { data } = await upload.json()
  expect(data).toMatchObject({ url: expect.stringContaining('kms'), id: expect.any(String) })
  const picture = await fetch(`${backend.url}/internetmgr/api/file/img?url=${encodeURIComponent(data.url)}&x-oss-process=image/resize,l_200`)
  expect(new Uint8Array(await picture.arrayBuffer())).toEqual(bytes)
})

test('a push reaches the phone that signed in last, also one that connects later', async () => {
  await signIn('customer', 'phone-a')
  await signIn('patrol', 'phone-a')
  // The second sign-in took phone-a over, so nothing rings for the customer. The patrol's push
  // counts 1 although no stream is open yet: it waits for the phone.
  expect(backend.push('customer', { msgType: '2' })).toBe(0)
  expect(backend.push('patrol', { msgType: '3', uuid: 'u1' }, { tapped: true })).toBe(1)
  const stream = (await fetch(`${backend.url}/phone/push?id=phone-a`)).body!.pipeThrough(new TextDecoderStream()).getReader()
  let heard = ''
  // The stream may hand over its opening line and the waiting event in separate pieces, so it is
  // read until the id turns up.
  while (!heard.includes('u1')) heard += (await stream.read()).value
  expect(heard).toContain('event: message\ndata: {"tapped":true,"message":{"uuid":"u1","msgType":"3"}}\n\n')
  await stream.cancel()
})

// Zoom 18 has 2 ** 18 = 262144 tiles a side, so 218000 and 107000 exist. The other two fail by a
// column far outside and by the zoom.
test.each([['18/218000/107000', 200], ['18/99999999999999999999/1', 404], ['99/1/1', 404]])('draws only tiles that the map has: %s', async (tile, status) => {
  expect((await fetch(`${backend.url}/phone/tiles/${tile}.svg`)).status).toBe(status)
})
