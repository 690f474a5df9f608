import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import { satellitePosition } from '@/platform/position'
import { storage } from '@/platform/storage/storage'
import { loginQuery } from './webPageAddress'

/** The joint-defence circle on the web host. It wants to know where the phone is; without an answer it gets zeros. */
export async function circlePath(mayLocate: () => boolean | Promise<boolean>) {
  const accId = account().accId ?? ''
  const { url } = await callServer<{ url: string }>('defenseCircle_api_tomain', { accId }, { id: '006', busy: '加载中', needsData: true })
  const nowhere = { longitude: '0.000000', latitude: '0.000000' }
  const { longitude, latitude } = (await mayLocate()) ? await satellitePosition().catch(() => nowhere) : nowhere
  return `${url}&${loginQuery({ accId, token: storage.get<string>('accesstoken') })}&GPSX=${longitude}&GPSY=${latitude}`
}
