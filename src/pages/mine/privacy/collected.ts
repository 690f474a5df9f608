/*
 * Builds the lists that tell users which of their data the app holds, as headed rows. The user's
 * items take their values from the account and the storage at the moment of the call, while the
 * device's items and places are fixed texts saying that nothing was collected.
 */
import { maskName, maskPhone } from '@/common/format/masks'
import { account } from '@/common/server/session'
import { storage } from '@/platform/storage/storage'
import type { DisclosedItem } from './disclosure'

/**
 * Only the presence of a truthy value under the key counts, not what it says.
 */
const state = (key: string) => (storage.get(key) ? '已搜集' : '未搜集')

const item = (title: string, purpose: string, use: string, value: string, source: string): DisclosedItem =>
  ({ title, rows: [['使用目的', purpose], ['使用场景', use], ['信息内容', value], ['信息来源', source]] })

/** What the app knows about its user, masked; the portrait's value is a picture. */
export function collectedOfUser(phone: string): DisclosedItem[] {
  const { accPhone, accId, ainfoRealname, accName } = account()
  const shown = '工单管理展示、客户管理展示（已搜集）'
  return [
    item('1、电话号码', '账号登录、身份验证', '账号登录、身份验证（已搜集）', maskPhone(accPhone), '管理员录入'),
    item('2、uid', '展示用户id', shown, maskPhone(accId), '管理员录入'),
    item('3、真实姓名', '展示用户姓名', shown, maskName(ainfoRealname || accName), '管理员或用户录入'),
    item('4、头像', '完善网络身份标识、展示昵称', '个人中心展示（已搜集）', '', '用户录入'),
    item('5、设备信息', '提供运维服务和保障产品正常运行', '汐棠云登陆时（已搜集）', phone || '-', '自动获取'),
    item('6、位置信息', '使用基于位置的服务', `工单签到，用户点击时获取（${state('locationPermission')})`, '-', '自动获取'),
    item('7、音频信息', '远程对讲', `云台控制远程对讲时（${state('CallPermission')})`, '-', '自动获取'),
  ]
}

const uncollected = (title: string, purpose: string): DisclosedItem =>
  ({ title, rows: [['使用目的', purpose], ['使用场景', '使用APP过程中'], ['收集情况', '未收集'], ['信息内容', '-']] })

const identify = '用于识别设备，进行信息推送和安全保障等功能'
const compatible = '用于兼容性判断和安全保障等功能'

/**
 * The numbers come from the place in the finished list, so Android's extra entry stands last and
 * shifts no other: seven identifiers, then 8 and 9, then ANDROIDID as 10.
 */
export const collectedOfDevice = (os: string) => [
  ...['IMEI', 'IDFA', 'BASSID', 'MAC', 'OAID', 'SSID', 'ICCID'].map((name) => [name, identify]),
  ['设备型号和名称', compatible],
  ['设备制造商', compatible],
  ...(os === 'android' ? [['ANDROIDID', identify]] : []),
].map(([name, purpose], place) => uncollected(`${place + 1}、${name}`, purpose!))

export const collectedPlaces = [uncollected('1、位置信息', '用于外派工单打卡等功能')]
