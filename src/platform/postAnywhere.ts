import { CapacitorHttp } from '@capacitor/core'
import { HttpFailure, postForm } from './http'
import { isNative } from './os'

/**
 * Posts to a server that the build's settings don't name. A phone sends it itself, since the web
 * view may only reach the servers of the settings.
 */
export async function postAnywhere(address: string, fields: Record<string, string>, ms = 10_000) {
  const headers = { 'Content-Type': 'application/x-www-form-urlencoded' }
  if (!isNative) return postForm(address, fields, headers, ms)
  const { status, data } = await CapacitorHttp.post({
    url: address,
    headers,
    data: new URLSearchParams(fields).toString(),
    responseType: 'text',
    connectTimeout: ms,
    readTimeout: ms,
  })
  if (status !== 200) throw new HttpFailure('status', status)
  return typeof data === 'string' ? data : JSON.stringify(data)
}
