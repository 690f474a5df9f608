export type PermissionKind = 'camera' | 'storage' | 'location' | 'microphone'

/** What a phone's refusal does to a feature: nothing unless told, else a hint, an end, or both. */
export interface Refused {
  hint?: boolean
  stop?: boolean
}

export interface ConsentFeature {
  kind: PermissionKind
  /** key under which the user's consent is kept; without one the feature only asks the phone */
  flag?: string
  title?: string
  text?: string
  banner: { title: string; text: string }
  /** which answers to the consent go into the log of uses */
  logs?: 'refusals' | 'answers'
  /** Android, the question has just been answered */
  refusedNow?: Refused
  /** Android, refused at an earlier time */
  refusedBefore?: Refused
  refusedOnIos?: Refused
  /** Android is asked at every use, not only once */
  everyTime?: boolean
  /** iOS is asked as Android is; elsewhere its state is only read */
  asksIos?: boolean
  /** the consent belongs to Android alone, and the phone asks by itself */
  consentOnly?: boolean
  /** the state of the notification permission is brought up to date as well */
  notifications?: boolean
}

const titles = { camera: '申请获取相机权限', storage: '申请获取存储权限', location: '申请获取定位权限', microphone: '申请获取麦克风权限' }
const names = { camera: '相机权限', storage: '存储权限', location: '定位权限', microphone: '麦克风权限' }
const outside = {
  camera: '未涉及三方SDK使用权限',
  storage: '未涉及三方SDK使用权限',
  microphone: '未涉及三方SDK使用权限',
  location: '涉及高德SDK、个推SDK使用位置权限，高德SDK同时读取设备信息',
}

const consent = (flag: string, kind: PermissionKind, label: string, purpose: string, colon = '') => ({
  flag,
  kind,
  title: titles[kind],
  text: [
    `【${label}】需要您开启并授权汐棠云使用以下系统权限${colon}`,
    `${names[kind]}：${purpose},${outside[kind]}`,
    '您可以在【个人中心】-【通用设置】-【系统管理权限】中随时关闭该权限',
  ].join('\n'),
})

const locationBanner = (purpose: string) => ({
  title: '位置权限使用说明',
  text: `为了${purpose},涉及高德SDK、个推SDK使用位置权限`,
})
const pictureBanner = {
  title: '相机/相册/录制视频权限使用说明',
  text: '为了帮您实现头像/图片上传/扫码/拍摄等功能,未涉及三方SDK使用权限',
}
const scanBanner = { title: '相机权限使用说明', text: '实现您扫码,拍摄等功能,未涉及三方SDK使用权限' }

const upload = '为了帮您实现图片上传功能'
const photograph = '用于上传图片时拍摄照片功能'
const orderPlace = '用于派工单获取位置信息'
const sitePlace = '为了网点地址选择等功能获取位置信息'
const mapPlace = '为了实现地图标注主机信息'
const orderBanner = locationBanner('派工单、工单打卡签到获取位置信息')
const siteBanner = locationBanner('网点地址选择等功能获取位置信息')

const hint = { hint: true }
const stop = { stop: true }
const hintAndStop = { hint: true, stop: true }

/** Every feature that uses a permission of the phone: how it asks, and what follows from a refusal. */
const table = {
  operationsAlbum: { ...consent('storagePermission4', 'storage', '运营中心', upload), banner: pictureBanner, logs: 'refusals' },
  operationsCamera: { ...consent('permissionCamera3', 'camera', '运营中心', photograph), banner: pictureBanner, logs: 'refusals' },
  orderAlbum: { ...consent('storagePermission2', 'storage', '工单', upload), banner: pictureBanner, logs: 'refusals' },
  orderCamera: {
    ...consent('permissionCamera2', 'camera', '工单', photograph),
    title: '申请相机权限', banner: pictureBanner, logs: 'refusals', everyTime: true, refusedNow: hintAndStop,
  },
  watermarkCamera: {
    ...consent('permissionCamera5', 'camera', '水印相机', photograph),
    banner: pictureBanner, logs: 'refusals', everyTime: true, refusedNow: hintAndStop,
  },
  watermarkLocation: {
    ...consent('locationPermission4', 'location', '水印相机', '开启后才能在照片上显示真实地点水印'),
    banner: locationBanner('能在照片上显示真实地点水印'), logs: 'refusals', asksIos: true,
  },
  headAlbum: { ...consent('storagePermission1', 'storage', '个人中心', '为了帮您实现头像上传功能'), banner: pictureBanner, logs: 'refusals' },
  headCamera: { ...consent('permissionCamera1', 'camera', '个人中心', '用于设置头像时拍摄照片功能'), banner: pictureBanner, logs: 'refusals' },

  orderPages: { ...consent('locationPermission1', 'location', '工单', orderPlace), banner: orderBanner, logs: 'answers', notifications: true },
  visitorPages: { kind: 'location', banner: orderBanner },
  dispatchAddress: {
    ...consent('locationPermission1', 'location', '工单', orderPlace),
    banner: locationBanner('派工单地址选择等功能获取位置信息'), refusedNow: hint, refusedOnIos: hint,
  },
  designAddress: { ...consent('locationPermission3', 'location', '运营中心', sitePlace), banner: siteBanner, logs: 'answers', refusedOnIos: hint },
  maintenanceAddress: {
    ...consent('locationPermission3', 'location', '运营中心', sitePlace),
    banner: siteBanner, refusedNow: hintAndStop, refusedBefore: hintAndStop, refusedOnIos: hint,
  },

  scanDevice: {
    ...consent('permissionCamera4', 'camera', '扫码添加', '用于扫描添加监控设备功能'),
    banner: scanBanner, refusedNow: stop, refusedBefore: hintAndStop,
  },
  scanSiteDevice: { kind: 'camera', banner: scanBanner, refusedBefore: hintAndStop },

  electronicMap: {
    ...consent('locationPermission2', 'location', '电子地图', mapPlace, '：'),
    banner: locationBanner('实现地图标注主机信息'), logs: 'answers', notifications: true,
  },
  visitorMap: { kind: 'location', banner: locationBanner('实现地图标注主机信息') },
  circle: { ...consent('locationPermission1', 'location', '工单', mapPlace, '：'), banner: orderBanner, consentOnly: true },
} satisfies Record<string, ConsentFeature>

export type FeatureKey = keyof typeof table
export const consentFeatures: Record<FeatureKey, ConsentFeature> = table

/** Where the phone's own answer to each permission is kept. */
export const answerKeys: Record<PermissionKind, string> = {
  camera: 'permissionCamera',
  storage: 'storagePermission',
  location: 'locationPermission',
  microphone: 'CallPermission',
}
