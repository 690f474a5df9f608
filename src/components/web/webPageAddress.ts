interface Login {
  accId: string
  token: string
}

const repairPage = '/bxformapp/userRepaireServiceMain?isrefresh=yes'
const repairFields = ['acctype', 'title', 'accid_key', 'accesstoken']

const titles: Record<string, string> = { '/protocol': '汐棠云服务协议', '/cancellation': '账号注销' }

/** `bridged`: the page may ask the app for photos. */
export const webTitle = (url: string, bridged = false) => titles[url] ?? (bridged && url === repairPage ? '报装/报修' : undefined)

export const loginQuery = ({ accId, token }: Login) => `accid_key=${encodeURIComponent(accId)}&accesstoken=${encodeURIComponent(token)}`

/** The page's path with what it needs to know; `query` holds what an opener passed beside the path. */
export function webPath(url: string, query: Record<string, string>, login: Login, bridged = false) {
  if (url === '/supervision/app/index' && !bridged) return `${url}?${loginQuery(login)}`
  if (url !== repairPage) return url
  return url + repairFields.filter((name) => name in query).map((name) => `&${name}=${encodeURIComponent(query[name])}`).join('') + (bridged ? '&isUni=1' : '')
}

/** A stored picture's address as the page's script takes it. */
export const pictureScript = (address: string) => `BX.IService.file('${address.replace(/[\\'<>\u2028\u2029\r\n]/g, (sign) => `\\u${sign.charCodeAt(0).toString(16).padStart(4, '0')}`)}')`

/** Only pages of the web host are shown: they may be given the login. */
export function addressOnHost(path: string, host: string) {
  try {
    const address = new URL(path.startsWith('http') ? path : host + path)
    return address.origin === new URL(host).origin ? address.href : undefined
  } catch {
    return undefined
  }
}
