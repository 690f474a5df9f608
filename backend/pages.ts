import type { State } from './areas'
import { html, type Content } from './http'

/** Server-hosted web pages by path, also reached below /web. */
export type Pages = Record<string, (query: URLSearchParams, state: State) => Content>

export const webPage = (title: string, body: string) => html(`<!doctype html>
<html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1">
<title>${title}</title>
<style>
body{margin:0 auto;max-width:680px;padding:20px 18px 48px;color:#2b3038;font:16px/1.75 system-ui,"PingFang SC","Noto Sans CJK SC",sans-serif}
h1{font-size:22px;margin:8px 0 4px}h2{font-size:17px;margin:28px 0 4px}p{margin:8px 0}.note{color:#69707a;font-size:14px}
</style>
<body>${body}</body></html>`)

const agreement = (title: string, opening: string, sections: [string, string][]) => webPage(title,
  `<h1>${title}</h1><p class="note">示例文本，仅供本地使用</p><p>${opening}</p>`
  + sections.map(([heading, text], place) => `<h2>${place + 1}. ${heading}</h2><p>${text}</p>`).join(''))

export const agreementPages: Pages = {
  '/protocol1': () => agreement('汐棠云隐私政策', '我们重视您的个人信息。本政策说明汐棠云收集哪些信息、如何使用，以及您如何管理这些信息。', [
    ['我们收集的信息', '登录时使用您的账号与手机号码；处理工单时使用您拍摄的照片；经您同意后使用位置信息，用于签到、导航和联防。'],
    ['系统权限', '相机、相册、位置、电话和通知权限仅在相应功能中申请。您可以拒绝，其他功能不受影响。'],
    ['信息的使用', '信息仅用于报警通知、工单处理和设备管理，不会用于与服务无关的用途。'],
    ['信息的保存与保护', '信息保存在服务商的服务器上，传输时经过签名校验，仅授权人员可以查看。'],
    ['您的权利', '您可以在【个人中心】-【通用设置】中查看和关闭权限、查看使用记录，或撤回对本政策的同意。'],
  ]),
  '/protocol2': () => agreement('汐棠云服务协议', '欢迎使用汐棠云。使用前请阅读本协议；登录即表示您同意以下内容。', [
    ['服务内容', '汐棠云为客户提供布防撤防、视频查看和报警通知，为服务人员提供工单处理与网点管理。'],
    ['账号', '请妥善保管账号和密码。发现账号被他人使用时，请立即修改密码并联系服务商。'],
    ['使用规范', '请勿查看或传播与您无关的视频和客户资料，请勿干扰报警设备的正常运行。'],
    ['服务中断', '网络、供电或设备故障可能影响通知的送达。紧急情况下请直接拨打报警电话。'],
    ['协议变更', '协议内容变更时，我们会在应用内通知您。'],
  ]),
}
