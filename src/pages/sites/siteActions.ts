/** What can be started at a site, in the order of the bar. */
const siteActions = ['加装', '减装', '信息维护', '变更', '续签'] as const
export type SiteAction = (typeof siteActions)[number]

const tips: Partial<Record<SiteAction, string>> = {
  减装: '目前中心已验收，无法减装设备，请在网点开通后再进行减装操作。',
  变更: '网点未开通或存在待生效的合同，无法申请变更。',
  续签: '网点未开通或存在待生效的合同，无法申请续签。',
}

/** By process node: what is blocked there. A node that isn't here offers nothing at all. */
const blocked: Record<string, SiteAction[]> = {
  401: ['减装', '变更', '续签'],
  501: ['减装', '变更', '续签'],
  502: ['减装'],
  601: [],
}

/** The bar of a site; a blocked action tells why. */
export const actionsAt = (node: unknown) =>
  blocked[String(node)] && siteActions.map((name) => ({ name, tip: blocked[String(node)].includes(name) ? tips[name] : undefined }))
