/*
 * Turns one table of third-party kits into the disclosure for a single platform. `sharedWith`
 * picks the platform's kits in the order of the table, and `itemOf` lays each out as labelled
 * rows, mostly closed by the text from `rulesText`. The phrases and partial entries above the
 * table are shared building blocks, so a change to one of them shows in every kit that is built
 * from it.
 */
import type { DisclosedItem } from './disclosure'

type Platform = 'android' | 'ios'

/**
 * Title, use and purpose are required. For what else is left out, `itemOf` and `rulesText` put an
 * empty text or 无.
 */
interface Kit {
  title: string
  /** left out: both */
  only?: Platform
  recipient?: string
  packages?: string
  /** what it gets; two texts where the platforms differ */
  data?: string | Record<Platform, string>
  use: string
  purpose: string
  permission?: string
  /** where the party publishes its privacy rules */
  rules?: string
  /** on a line of its own, with this lead-in */
  rulesBelow?: string
  /**
   * Switches the item to a short form, in which recipient, packages, data, permission and rules
   * don't appear even if they are given.
   */
  reason?: string
}

/**
 * Kept apart from the kits because several of them share an address, such as the two entries each
 * for huawei, xiaomi and alibaba.
 */
const rules = {
  jpush: 'https://www.jiguang.cn/license/privacy',
  huawei: 'https://consumer.huawei.com/cn/privacy/privacy-policy/',
  xiaomi: 'https://dev.mi.com/console/doc/detail?pId=1822',
  vivo: 'https://www.vivo.com.cn/about-vivo/privacy-policy',
  oppo: 'https://privacy.oppo.com/cn/policy/',
  meizu: 'https://www.meizu.com/legal.html',
  getui: 'https://docs.getui.com/privacy/',
  framework: 'https://ionic.io/privacy',
  amap: 'https://lbs.amap.com/pages/privacy/',
  tencent: 'https://www.tencent.com/zh-cn/privacy-policy.html',
  tbs: 'https://x5.tencent.com/docs/privacy.html',
  fresco: 'https://frescolib.org/',
  glide: 'https://bumptech.github.io/glide/',
  alibaba: 'https://terms.alicdn.com/legal-agreement/terms/privacy/privacy.html',
}

const fineLocation = 'ACCESS_FINE_LOCATION访问精准定位(android.permission.ACCESS_FINE_LOCATION)'
const identifiers = '设备标识符（IMEI、IDFA、Android ID、MAC、OAID等相关信息）'
/**
 * Differs from the text above only by BSSID.
 */
const identifiersBssid = '设备标识符（IMEI、IDFA、Android ID、BSSID、MAC、OAID等相关信息）'
const appFacts = '应用信息（应用崩溃信息、通知开关状态、软件列表等相关信息）'
const deviceFacts = '设备参数及系统信息（设备类型、设备型号、操作系统及硬件相关信息）'
const sim = 'SIM卡信息（ICCID）'
/**
 * Takes out the name together with the separator after it, so IDFA、Android ID、MAC becomes
 * IDFA、MAC. A string pattern replaces the first match only, which is enough while a text names it
 * once; a name at the end of a list, with no separator behind it, would stay.
 */
const onIos = (text: string) => text.replace('Android ID、', '')
/**
 * The order of the arguments is the order in the text. Both platforms get the same parts, and iOS
 * loses just the Android ID.
 */
const both = (...parts: string[]) => ({ android: parts.join('、'), ios: onIos(parts.join('、')) })

/**
 * Its data is one plain text with Android ID in it, which fits the Android kits that take it
 * unchanged. The first kit, shown on both platforms, puts a pair from `both` in its place.
 */
const push = { data: [identifiers, appFacts, deviceFacts].join('、'), use: '使用APP过程中接收消息推送', purpose: '向用户推送工单消息' }
const place = { data: both(identifiersBssid, 'SSID', sim, 'Wi-Fi信息', '位置信息', '传感器信息'), use: '工单打卡签到、轨迹标记等场景', purpose: '显示位置信息，地图标记' }
const amap = { recipient: '高德软件有限公司', packages: 'com.amap.api, com.loc, com.autonavi', rulesBelow: rules.amap }
const framework = { recipient: 'Ionic', packages: 'com.getcapacitor', rulesBelow: rules.framework }
/**
 * Spread before an entry's own fields, so that one of them can replace the purpose, as chromium
 * does.
 */
const byFramework = { use: 'Ionic框架使用', purpose: '推送、即时通讯功能使用、辅助开发、其他' }
/**
 * Plain text rather than a pair: the kits that use it are all marked as Android's.
 */
const basics = [identifiers, sim, appFacts, deviceFacts].join('、')

/**
 * The order here is the order that the user reads. In each entry the shared parts are spread first
 * and its own fields follow, since the later of two equal keys wins; turned round, the push
 * defaults would overwrite the longer data of 个推SDK.
 */
const kits: Kit[] = [
  {
    ...push, title: '极光推送SDK', recipient: '深圳市和讯华谷信息技术有限公司', packages: 'cn.jiguang.sdk:jpush\ncn.jiguang.sdk:jcore',
    data: both(identifiers, appFacts, deviceFacts, '位置信息'), rulesBelow: rules.jpush,
  },
  { ...push, title: '华为推送SDK', only: 'android', recipient: '华为终端有限公司', packages: 'com.huawei.hms', rules: rules.huawei },
  { ...push, title: '小米推送SDK', only: 'android', recipient: '小米科技有限公司', packages: 'com.xiaomi.mipush', rules: rules.xiaomi },
  { ...push, title: 'VIVO推送SDK', only: 'android', recipient: '广东天宸网络科技有限公司', packages: 'com.vivo.push', rules: rules.vivo },
  { ...push, title: 'OPPO推送SDK', only: 'android', recipient: '广东欧珀移动通信有限公司', packages: 'com.heytap.msp', rules: rules.oppo },
  { ...push, title: '魅族推送SDK', only: 'android', recipient: '魅族科技', packages: 'com.meizu.cloud', rules: rules.meizu },
  {
    ...push, title: '个推SDK', only: 'android', recipient: '每日互动股份有限公司', packages: 'com.igexin',
    data: `${push.data}、SSID、Wi-Fi信息、BSSID、位置信息`, permission: fineLocation, rules: rules.getui,
  },
  {
    ...framework, title: 'Ionic', data: '常用设备ICCID、个人位置（终点）、运动与健身、录音、设备制造商', use: '多端开发框架', purpose: 'App开发框架',
  },
  {
    ...framework, title: 'Capacitor SDK', data: '设备识别码（IMEI、Android ID、DEVICE_ID、IDFA）、SIM卡IMSI信息、OAID',
    use: '多端开发框架', purpose: '使用APP过程中有异常报错时，可以跟踪设备出错信息',
  },
  { ...place, ...amap, title: '高德猎鹰' },
  { ...place, ...amap, title: '高德定位', permission: fineLocation },
  {
    title: '微信开放平台', recipient: '腾讯控股有限公司', packages: 'com.tencent.mm', rulesBelow: rules.tencent,
    data: {
      android: [identifiersBssid, 'SSID', appFacts, deviceFacts, '位置信息', 'Wi-Fi信息', '相册', '任务列表'].join('、'),
      ios: onIos([identifiersBssid, 'SSID', sim, 'Wi-Fi信息', '位置信息'].join('、')),
    },
    use: '开票详情页微信分享二维码图片', purpose: '支持微信好友分享',
  },
  {
    title: '腾讯TBS浏览服务', only: 'android', recipient: '深圳市腾讯计算机系统有限公司', packages: 'com.tencent.tbs、com.tencent.smtt', rules: rules.tbs,
    data: [identifiersBssid, appFacts, deviceFacts, '剪贴板', 'SSID', sim, 'Wi-Fi信息'].join('、'), use: '在线查看文档', purpose: '文件预览',
  },
  {
    title: '华为HMS-Core、华为数据分析、华为情景感知服务、华为推送服务', only: 'android', recipient: '华为终端有限公司', packages: 'com.huawei.hms', rules: rules.huawei,
    data: '设备型号、系统版本、手机型号、发布渠道、页面代码数据', use: '消息推送达到统计', purpose: '数据收集，进行数据分析，提升产品体验',
  },
  ...['Facebook', 'Fresco'].map((title): Kit => ({
    title, only: 'android', recipient: 'Facebook', packages: 'com.facebook.fresco', rules: rules.fresco,
    data: '存储的个人文件', use: '加载图片', purpose: '用于加载原生渲染页面的图片',
  })),
  { title: 'bouncycastle、Apache、三星安卓', only: 'android', use: '辅助开发', purpose: '提升产品的用户体验' },
  { title: 'Glide图片加载', only: 'android', packages: 'com.bumptech.glide', rules: rules.glide, data: '相册', use: '图片预览', purpose: '用于图片预览使用' },
  { title: 'GSON', only: 'android', use: '数据交互解析', purpose: '与服务端进行数据交互使用的解析器' },
  { title: 'okhttp', only: 'android', use: '网络请求框架', purpose: '与服务端进行数据交互使用' },
  { title: 'ColorOS', only: 'android', recipient: '广东欧珀移动通信有限公司', packages: 'com.heytap.msp', use: '消息推送使用', purpose: '开启oppo厂商消息推送' },
  { ...byFramework, title: '阿里云UTDID', only: 'android', recipient: '阿里百川', packages: 'com.taobao', data: basics, rules: `\n${rules.alibaba}` },
  {
    ...byFramework, title: '阿里百川', only: 'android', recipient: '阿里巴巴集团的无线开放平台', packages: 'com.taobao', rules: `\n${rules.alibaba}`,
    data: '位置信息、剪贴板、文件存储、应用列表、任务列表、IMEI、网络信息、设备信息（IMEI、MAC、ANDROID_ID、DEVICE_ID、IMSI）、手机状态、IP地址、设备型号',
  },
  ...['mozilla', '优视科技', '设备制造商'].map((title): Kit => ({ ...byFramework, title, only: 'android', data: basics })),
  { title: '米聊', only: 'android', recipient: '小米科技有限公司', rules: rules.xiaomi, use: '小米推送使用', purpose: '推送、即时通讯功能使用' },
  {
    ...byFramework, title: 'chromium', only: 'android', purpose: '推送、即时通讯功能使用',
    data: `设备标识符（IMEI、IDFA、Android ID、IMSI、MAC、OAID等相关信息）、SSID、${sim}、Wi-Fi信息`,
  },
  {
    title: 'SDCycleScrollView框架、SDWebImage框架', only: 'ios', use: '首页轮播图、图片展示', purpose: '加载图片显示',
    reason: '可以加载网络图片，并且对网络图片的缓存进行管理',
  },
  { title: 'AFNetworking框架', only: 'ios', use: '网络请求框架', purpose: '网络请求', reason: '用于网络请求，对于网络请求能更好的进行管理' },
]

/**
 * `rulesBelow` wins over `rules`, and a kit with neither ends in 无. An address in `rules` may
 * start with a line break, as the two alibaba entries do, to stand on its own line after the same
 * lead-in.
 */
function rulesText({ rules: address, rulesBelow }: Kit) {
  if (rulesBelow) return `第三方个人信息处理规则\n隐私政策：${rulesBelow}`
  return `第三方个人信息处理规则：${address ?? '无'}`
}

function itemOf(kit: Kit, platform: Platform): DisclosedItem {
  const { title, recipient = '', packages = '', data = '', use, purpose, permission = '无', reason } = kit
  // Both forms of the item show these two rows, in the short one at the top and in the full one
  // after the personal information.
  const aims: DisclosedItem['rows'] = [['使用场景', use], ['对外共享个人信息的目的', purpose]]
  // Leaves before the closing text is made, so such an item has none.
  if (reason) return { title, rows: [...aims, ['对外共享个人信息的目的/理由', reason]] }
  // The places of these rows matter to the test, which finds the personal information by its
  // index, 2.
  return {
    title,
    rows: [
      ['接收方类型或身份', recipient],
      ['开源库包名', packages],
      ['个人信息', typeof data === 'string' ? data : data[platform]],
      ...aims,
      ['第三方调用的敏感权限', permission],
      ['共享方式', 'SDK本机采集'],
    ],
    closing: rulesText(kit),
  }
}

/** Who else gets personal information from the app on this kind of phone. */
export function sharedWith(os: string): DisclosedItem[] {
  // Whatever isn't exactly `android` gets the iOS list, an unknown system too.
  const platform = os === 'android' ? 'android' : 'ios'
  // Filtering comes first, so `itemOf` sees only kits that belong to the platform; a kit without
  // `only` passes for both.
  return kits.filter(({ only }) => !only || only === platform).map((kit) => itemOf(kit, platform))
}
