/*
 * Serves the web pages that the app opens inside itself: a form for repairs and a list of shops in
 * the joint-defence circle. The `tomain` methods hand the app the address of a page, and `pages`
 * renders it. The repair form leads on to `repairSent`, which finds the sender by the access token
 * and files the request in `state.repairRequests`. Text from the state or the query passes through
 * `escaped` before it goes into the HTML.
 */
import { randomUUID } from 'node:crypto'
import { isCustomer } from './accounts'
import { hostsOwnedBy } from './hosts'
import type { State } from '../areas'
import type { Site } from './sites'
import { refuse, type Methods } from '../methods'
import { escaped, webPage, type Pages } from '../pages'

/**
 * Keyed by the number that the form carries in its hidden field `no`.
 */
export const seed = () => ({ repairRequests: new Map<string, { accId: string; text: string; pictures: string[] }>() })

/** What the app opens as pages of the web host: requests for repairs, and the joint-defence circle. */
export const methods: Methods = {
  BXFormapp_api_tomain: {
    answer: (_, { account }) => ({ url: `/bxformapp/userRepaireServiceMain?isrefresh=yes&acctype=${account.accType}&title=报修` }),
  },

  /** How many repairs and installations an account has asked for. */
  BXFormapp_api_main: {
    endpoint: 'either',
    answer({ accId }, { state, account }) {
      // This endpoint can be reached without a login, in which case the account is looked up by
      // the `accId` of the request.
      const asking = account ?? state.accounts.find((known) => known.accId === String(accId)) ?? refuse(404, '账号不存在')
      const hosts = hostsOwnedBy(state, asking.accId).map(({ userId }) => userId)
      // A customer's orders are found by the hosts they own, whoever entered them; for staff, the
      // orders they created themselves count. The creator's field has a name that begins with the
      // prefix of the order's kind, hence the computed key.
      return { BXcont: state.orders.filter(({ kind, record }) => ['2', '3'].includes(kind.formtype)
        && (isCustomer(asking) ? hosts.includes(record.user_id) : record[`${kind.prefix}createtor`] === asking.accId)).length }
    },
  },

  defenseCircle_api_tomain: { answer: () => ({ url: '/defenseCircleapp/homePage?from=app' }) },
}

/** Shops in service, those nearby first, with how far away they are if the position is known. */
function members({ sites }: State, query: URLSearchParams) {
  // `GPSX` is the longitude and `GPSY` the latitude. A missing value becomes 0 and unreadable text
  // NaN; both count as an unknown position.
  const [x, y] = [Number(query.get('GPSX')), Number(query.get('GPSY'))] as const
  const served = sites.filter(({ processNode }) => processNode === '601')
  if (!x || !y) return served.slice(0, 8).map((site) => ({ site, far: '' }))
  // Distance on a flat map, close enough within a city. A degree of latitude is about 111,320
  // metres, and a degree of longitude shrinks with the cosine of the latitude: at 30 degrees
  // north, 0.01 degrees east is about 964 metres, while 0.01 degrees north is about 1,113.
  const metres = ({ storeGpsx, storeGpsy }: Site) => Math.hypot((Number(storeGpsx) - x) * Math.cos((y * Math.PI) / 180), Number(storeGpsy) - y) * 111_320
  // Sorted before it is cut to eight, or nearer shops further down the list would be lost. Below a
  // kilometre the distance is rounded to tens with 10 as the least, so 964 reads 960米 and 3 reads
  // 10米; 1,113 reads 1.1公里.
  return served.map((site) => ({ site, metres: metres(site) })).toSorted((one, other) => one.metres - other.metres).slice(0, 8)
    .map(({ site, metres }) => ({ site, far: metres < 1000 ? `${Math.max(10, Math.round(metres / 10) * 10)}米` : `${(metres / 1000).toFixed(1)}公里` }))
}

/**
 * The form names no method, so the browser sends its fields in the query, which is where
 * `repairSent` reads them. That is why the access token travels as a hidden field. `no` is drawn
 * when the form is rendered, so reloading the result page repeats the same number, while opening
 * the form again gives a new one. `BX.IService.file` adds a hidden `picture` field per photo, and
 * these are collected with `getAll`.
 */
export const pages: Pages = {
  '/bxformapp/userRepaireServiceMain': (query) => webPage('报装/报修', `<form class="card" action="repairSent"><h1>报装/报修</h1><p>请描述设备的故障，服务人员会尽快与您联系。</p>
<textarea name="text" required aria-label="故障描述" rows="4" maxlength="500" placeholder="请输入故障描述"></textarea>
<input type="hidden" name="no" value="${randomUUID()}"><input type="hidden" name="accesstoken" value="${escaped(query.get('accesstoken') ?? '')}">
${query.get('isUni') ? `<button type="button" class="button plain" onclick="ask('getCameraMethod')">拍照</button><button type="button" class="button plain" onclick="ask('getGalleryMethod')">从相册选择</button><p id="pictures"></p>
<script>
const ask = (action) => parent.postMessage({ action }, '*')
const BX = { IService: { file(address) {
  const picture = new Image(160)
  picture.alt = address
  picture.src = '/internetmgr/api/file/img?url=' + encodeURIComponent(address)
  const named = Object.assign(document.createElement('input'), { type: 'hidden', name: 'picture', value: address })
  document.getElementById('pictures').append(picture, named)
} } }
// The app in a browser, on Android and on iOS; any other page may frame this one too.
const apps = [location.origin, 'https://localhost', 'capacitor://localhost']
addEventListener('message', ({ data, source, origin }) => { if (source === parent && apps.includes(origin) && data.script) new Function('BX', data.script)(BX) })
</script>` : ''}<button class="button">提交</button></form>`),
  '/bxformapp/repairSent'(query, state) {
    // The login decides whose request it is; the form itself carries no account id.
    const login = state.logins.get(query.get('accesstoken') ?? '')
    const text = query.get('text')?.trim()
    const told = (heading: string, note: string) => webPage('报装/报修', `<section class="card middle"><h1>${heading}</h1><p class="note">${note}</p></section>`)
    if (!login) return told('未能提交', '登录已失效，请重新登录后再试。')
    // Also catches text made of blanks, which `required` in the form lets through but `trim`
    // leaves empty.
    if (!text) return told('未能提交', '请返回填写故障描述。')
    // Shown again, the page sends nothing twice.
    state.repairRequests.set(query.get('no') ?? '', { accId: login.accId, text, pictures: query.getAll('picture') })
    return told('提交成功', '服务人员会尽快与您联系。')
  },
  '/defenseCircleapp/homePage': (query, state) => webPage('联防圈', '<h1>联防圈成员</h1>'
    + `<p class="note">${Number(query.get('GPSX')) ? '正在显示您附近的联防成员。' : '未获取到您的位置，无法显示距离。'}</p>`
    + `<ul class="card rows">${members(state, query).map(({ site, far }) => `<li><span><b>${escaped(site.storeName)}</b><small>${escaped(site.storeAddress.replace('浙江省杭州市', ''))}</small></span>${far && `<em>${far}</em>`}</li>`).join('')}</ul>`
    + '<a class="button plain" href="/web/defenseCircleapp/about">什么是联防圈</a>'),
  '/defenseCircleapp/about': () => webPage('联防圈说明', '<section class="card"><h1>联防圈说明</h1><p>邻近的商户互相照看，一处报警，周围的成员都会收到提醒。</p></section>'),
}
