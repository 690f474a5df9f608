import { postServer, Refusal } from '@/common/server/server'
import { account } from '@/common/server/session'
import { endsContract } from './applicationState'

export interface ProviderRow {
  servicespId: string
  servicespName: string
  servicespGpsx: number | string
  servicespGpsy: number | string
  servicespLevel: number | string
  services?: Service[]
}

export interface Service {
  serviceName: string
}

export interface ProviderProfile extends ProviderRow {
  servicespCode: string
  servicespAddress: string
  servicespPhone: string
  accEmail: string
  servicespScope: string
  servicespNote: string
}

/** The account's application to a provider: 2 to join it, 5 to end the contract. */
export interface ProviderApplication {
  applyType: number
  /** 0 being made, 1 under review, 2 accepted, 3 returned, 4 voided */
  applyStatus: number
  servicespId: string
  applyReason?: string
  applyContent?: { typeUser?: string; realName?: string; num?: string; cellphone?: string; userplid?: string; remark?: string }
}

export const serviceNames = (services?: Service[]) => (Array.isArray(services) ? services.map(({ serviceName }) => serviceName).join('、') : '')

/** What a provider's QR code says. */
export const codeText = (servicespid: string, { servicespCode }: ProviderProfile) => `Xitang servicesp ${servicespid} ${servicespCode}`

/** Any refusal means that there is none; a lost connection throws. */
export async function readApplication(busy?: string) {
  const { code, data } = await postServer<ProviderApplication>('applyServerspStatus_Api', { accid: account().accId }, { busy })
  return Number(code) === 200 && data ? data : undefined
}

/** Whether the account has none of this kind any more. Throws as long as that is unknown: a server in trouble refuses as well. */
export async function isWithdrawn(ofEnding: boolean) {
  const reply = await postServer<ProviderApplication>('applyServerspStatus_Api', { accid: account().accId }, { busy: '核对中', quiet: true })
  const code = Number(reply.code)
  if (code >= 500 && code < 600) throw new Refusal(reply)
  return code !== 200 || !reply.data || endsContract(reply.data) !== ofEnding
}
