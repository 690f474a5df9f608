import type { ProviderApplication } from './providerRecords'

interface ApplicationTip {
  text: string
  withdraw: string
  resends: boolean
}

const texts: Record<'join' | 'end', Record<number, string>> = {
  join: {
    0: '您的申请正在创建中',
    1: '您的申请尚在审核中，请稍后查看',
    3: '您的申请未通过审核,退回理由为',
    4: '您的申请审批作废',
  },
  end: {
    0: '您的解约申请正在创建中',
    1: '您的解约申请尚在审核中，请稍后查看',
    3: '您的解约申请未通过审核,退回理由为',
    4: '您的解约申请审批作废',
  },
}

export const endsContract = ({ applyType }: ProviderApplication) => Number(applyType) === 5

/** What stands over the profile of the provider that an open application is addressed to. */
export function applicationTip(application: ProviderApplication | undefined, servicespid: string): ApplicationTip | undefined {
  if (!application || String(application.servicespId) !== String(servicespid)) return undefined
  const status = Number(application.applyStatus)
  const text = texts[endsContract(application) ? 'end' : 'join'][status]
  if (!text) return undefined
  return {
    text: status === 3 ? text + (application.applyReason ?? '') : text,
    withdraw: endsContract(application) ? '取消解约' : '取消申请',
    resends: status >= 3 && !endsContract(application),
  }
}

/** The way on from a provider's page; an accepted application only renames a button that is there. */
export function wayOn(application: ProviderApplication | undefined, before?: string) {
  if (!application) return '申请开通'
  if (Number(application.applyStatus) !== 2) return '更多服务商'
  return before && !endsContract(application) ? '申请解约/更多服务商' : before
}

/** A new application, the old one once more, or nothing while one is under way or accepted. */
export function howToApply(application: ProviderApplication | undefined) {
  if (!application) return 'new'
  return Number(application.applyType) === 2 && [3, 4].includes(Number(application.applyStatus)) ? 'again' : undefined
}
