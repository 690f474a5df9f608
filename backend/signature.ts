/*
 * Takes the signed envelope out of a call's text and checks it before the method is looked at.
 * readEnvelope parses the parts; checkSignatures then compares two SHA-256 digests, one over the
 * raw text against the header, one over the sorted parameters against system.sign, and ends with
 * the app key and the clock. An unreadable envelope is refused with 400, a failed check with 1001.
 */
import { createHash } from 'node:crypto'
import { settings } from './environment'
import { day, refuse, type Params } from './methods'

interface Envelope {
  params: Params
  id: string
  method: string
  system: { Appkey: string; accesstoken: string; accid: string | number; sign: string; time: number }
}

export const digest = (text: string) => createHash('sha256').update(text, 'utf8').digest('hex')

export function readEnvelope(strData: string): Envelope {
  try {
    const { params, id, method, system } = JSON.parse(strData)
    if (typeof method === 'string' && system && typeof system === 'object') return { params: params ?? {}, id, method, system }
  } catch { /* told below */ }
  return refuse(400, '请求格式错误')
}

/** Refuses whatever the operator's server would refuse before it looks at the method. */
export function checkSignatures(strData: string, { params, method, system }: Envelope, headerSign: unknown, now: Date) {
  // A phone that only looks for its server sends no headers yet.
  const headless = method === 'visitorapp_api_ipeffective' && headerSign === undefined
  if (!headless && headerSign !== headerSignature(strData)) refuse(1001, '签名错误')
  const tail = `method:${method},time:${system.time},macaddress:,accid:${system.accid},accesstoken:${system.accesstoken}`
    + `,logintype:1,Appsecret:${settings.appSecret}`
  if (system.sign !== digest(`${plainText(params)},${tail}`)) refuse(1001, '签名错误')
  if (system.Appkey !== settings.appKey) refuse(1001, '应用标识错误')
  // The negated less-than also refuses a missing time, which makes the difference NaN.
  if (!(Math.abs(now.getTime() - system.time) < day)) refuse(1001, '请求时间已过期')
}

function headerSignature(strData: string) {
  let units = ''
  const salted = settings.appSecret + strData + settings.appSecret
  for (let at = 0; at < salted.length; at++) units += '\\u' + `00${salted.charCodeAt(at).toString(16)}`.slice(-4)
  return digest(units)
}

/**
 * { b: 'x', A: 1, c: '' } gives A:1,b:x.
 */
function plainText(params: Params) {
  const filled = Object.entries(params).filter(([, value]) => value !== '' && value !== null)
  filled.sort(([one], [other]) => one.toLowerCase().localeCompare(other.toLowerCase(), 'en'))
  return filled.map(([name, value]) => `${name}:${JSON.stringify(value).replaceAll('"', '')}`).join(',')
}
