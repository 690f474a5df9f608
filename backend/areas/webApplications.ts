import { isCustomer } from './accounts'
import { hostsOwnedBy } from './hosts'
import { refuse, type Methods } from '../methods'
import { webPage, type Pages } from '../pages'

/** What the app opens as pages of the web host: requests for repairs, and the joint-defence circle. */
export const methods: Methods = {
  BXFormapp_api_tomain: {
    answer: (_, { account }) => ({ url: `/bxformapp/userRepaireServiceMain?isrefresh=yes&acctype=${account.accType}&title=报修` }),
  },

  /** How many repairs and installations an account has asked for. */
  BXFormapp_api_main: {
    endpoint: 'either',
    answer({ accId }, { state, account }) {
      const asking = account ?? state.accounts.find(known => known.accId === String(accId)) ?? refuse(404, '账号不存在')
      const hosts = hostsOwnedBy(state, asking.accId).map(({ userId }) => userId)
      return { BXcont: state.orders.filter(({ kind, record }) => ['2', '3'].includes(kind.formtype)
        && (isCustomer(asking) ? hosts.includes(record.user_id) : record[`${kind.prefix}createtor`] === asking.accId)).length }
    },
  },

  defenseCircle_api_tomain: { answer: () => ({ url: '/defenseCircleapp/homePage?from=app' }) },
}

export const pages: Pages = {
  '/bxformapp/userRepaireServiceMain': (query) => webPage('报装/报修', `<h1>报装/报修</h1><p>请描述设备的故障，服务人员会尽快与您联系。</p>
${query.get('isUni') ? `<p><button onclick="ask('getCameraMethod')">拍照</button> <button onclick="ask('getGalleryMethod')">从相册选择</button></p><p id="pictures"></p>
<script>
const ask = (action) => parent.postMessage({ action }, '*')
const BX = { IService: { file(address) {
  const picture = new Image(160)
  picture.alt = address
  picture.src = '/internetmgr/api/file/img?url=' + encodeURIComponent(address)
  document.getElementById('pictures').append(picture)
} } }
addEventListener('message', ({ data, source }) => { if (source === parent && data.script) new Function('BX', data.script)(BX) })
</script>` : ''}`),
  '/defenseCircleapp/homePage': query => webPage('联防圈', '<h1>联防圈</h1>'
    + `<p>${Number(query.get('GPSX')) ? '正在显示您附近的联防成员。' : '未获取到您的位置，显示全部联防成员。'}</p>`
    + '<p><a href="/web/defenseCircleapp/about">什么是联防圈</a></p>'),
  '/defenseCircleapp/about': () => webPage('联防圈说明', '<h1>联防圈说明</h1><p>邻近的商户互相照看，一处报警，周围的成员都会收到提醒。</p>'),
}
