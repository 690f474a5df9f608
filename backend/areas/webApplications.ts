import { isCustomer } from './accounts'
import { hostsOwnedBy } from './hosts'
import type { State } from '../areas'
import type { Site } from './sites'
import { refuse, type Methods } from '../methods'
import { escaped, webPage, type Pages } from '../pages'

/** What the app opens as pages of the web host: requests for repairs, and the joint-defence circle. */
export const methods: Methods = {
  BXFormapp_api_tomain: {
    answer: (_, { account }) => ({ url: `/bxformapp/userRepaireServiceMain?isrefresh=yes&acctype=${account.accType}&title=报修` }),
  },

  /** How many repairs and installations an account has asked for. */
  BXFormapp_api_main: {
    endpoint: 'either',
    answer({ accId }, { state, account }) {
      const asking = account ?? state.accounts.find((known) => known.accId === String(accId)) ?? refuse(404, '账号不存在')
      const hosts = hostsOwnedBy(state, asking.accId).map(({ userId }) => userId)
      return { BXcont: state.orders.filter(({ kind, record }) => ['2', '3'].includes(kind.formtype)
        && (isCustomer(asking) ? hosts.includes(record.user_id) : record[`${kind.prefix}createtor`] === asking.accId)).length }
    },
  },

  defenseCircle_api_tomain: { answer: () => ({ url: '/defenseCircleapp/homePage?from=app' }) },
}

/** Shops in service, those nearby first, with how far away they are if the position is known. */
function members({ sites }: State, query: URLSearchParams) {
  const [x, y] = [Number(query.get('GPSX')), Number(query.get('GPSY'))] as const
  const served = sites.filter(({ processNode }) => processNode === '601')
  if (!x || !y) return served.slice(0, 8).map((site) => ({ site, far: '' }))
  const metres = ({ storeGpsx, storeGpsy }: Site) => Math.hypot((Number(storeGpsx) - x) * Math.cos((y * Math.PI) / 180), Number(storeGpsy) - y) * 111_320
  return served.map((site) => ({ site, metres: metres(site) })).toSorted((one, other) => one.metres - other.metres).slice(0, 8)
    .map(({ site, metres }) => ({ site, far: metres < 1000 ? `${Math.max(10, Math.round(metres / 10) * 10)}米` : `${(metres / 1000).toFixed(1)}公里` }))
}

export const pages: Pages = {
  '/bxformapp/userRepaireServiceMain': (query) => webPage('报装/报修', `<section class="card"><h1>报装/报修</h1><p>请描述设备的故障，服务人员会尽快与您联系。</p>
<textarea aria-label="故障描述" rows="4" maxlength="500" placeholder="请输入故障描述"></textarea>
${query.get('isUni') ? `<button class="button" onclick="ask('getCameraMethod')">拍照</button><button class="button plain" onclick="ask('getGalleryMethod')">从相册选择</button><p id="pictures"></p>
<script>
const ask = (action) => parent.postMessage({ action }, '*')
const BX = { IService: { file(address) {
  const picture = new Image(160)
  picture.alt = address
  picture.src = '/internetmgr/api/file/img?url=' + encodeURIComponent(address)
  document.getElementById('pictures').append(picture)
} } }
// The app in a browser, on Android and on iOS; any other page may frame this one too.
const apps = [location.origin, 'https://localhost', 'capacitor://localhost']
addEventListener('message', ({ data, source, origin }) => { if (source === parent && apps.includes(origin) && data.script) new Function('BX', data.script)(BX) })
</script>` : ''}</section>`),
  '/defenseCircleapp/homePage': (query, state) => webPage('联防圈', '<h1>联防圈成员</h1>'
    + `<p class="note">${Number(query.get('GPSX')) ? '正在显示您附近的联防成员。' : '未获取到您的位置，无法显示距离。'}</p>`
    + `<ul class="card rows">${members(state, query).map(({ site, far }) => `<li><span><b>${escaped(site.storeName)}</b><small>${escaped(site.storeAddress.replace('浙江省杭州市', ''))}</small></span>${far && `<em>${far}</em>`}</li>`).join('')}</ul>`
    + '<a class="button plain" href="/web/defenseCircleapp/about">什么是联防圈</a>'),
  '/defenseCircleapp/about': () => webPage('联防圈说明', '<section class="card"><h1>联防圈说明</h1><p>邻近的商户互相照看，一处报警，周围的成员都会收到提醒。</p></section>'),
}
