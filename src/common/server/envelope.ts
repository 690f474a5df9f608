import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

export interface Login {
  accid: unknown
  accesstoken: string
}

interface Keys {
  appKey: string
  appSecret: string
}

export type Params = Record<string, unknown>

const byName = new Intl.Collator('en')

/** Lowercase hexadecimal SHA-256 of the text's UTF-8 bytes. */
export const sha256_digest = (text: string) => bytesToHex(sha256(utf8ToBytes(text)))

/** The sorted, unquoted text of the parameters that the server signs too. */
function signedPart(params: Params) {
  const names = Object.keys(params).filter((name) => params[name] !== '' && params[name] !== null && params[name] !== undefined)
  names.sort((a, b) => byName.compare(a.toLowerCase(), b.toLowerCase()))
  const sorted = Object.fromEntries(names.map((name) => [name, params[name]]))
  return JSON.stringify(sorted).replaceAll('"', '').slice(1, -1)
}

/** The signed text that every call posts as `strData`. */
export function requestEnvelope(params: Params, method: string, id: string, { accid, accesstoken }: Login, keys: Keys, now = Date.now()) {
  const time = Math.floor(now / 1000) * 1000
  const tail = `method:${method},time:${time},macaddress:,accid:${accid},accesstoken:${accesstoken},logintype:1,Appsecret:${keys.appSecret}`
  const sign = sha256_digest(`${signedPart(params)},${tail}`)
  return JSON.stringify({
    params,
    id,
    method,
    system: { Appkey: keys.appKey, accesstoken, accid, logintype: 1, macaddress: '', sign, time, ver: '' },
  })
}

/** X-SIGN: the digest over the envelope between two secrets, each UTF-16 unit written as \uXXXX. */
export function envelopeSignature(envelope: string, { appSecret }: Keys) {
  const text = appSecret + envelope + appSecret
  let escaped = ''
  for (let index = 0; index < text.length; index++) escaped += `\\u${`00${text.charCodeAt(index).toString(16)}`.slice(-4)}`
  return sha256_digest(escaped)
}
