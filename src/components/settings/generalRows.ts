import type { SettingGroup, SettingRow } from './settingRows'

type Row = [key: string, label: string]

/** The general settings as every user sees them; the visitor's lack some rows. */
const table = [
  { rows: [['videoOpen', '允许服务商查看监控视频'], ['playback', '报警历史视频回放时间段']], note: '服务商可在需要时调取您的视频进行查看' },
  { rows: [['wifiReminder', '非Wi-Fi网络提醒'], ['dataLimit', '流量限额提醒']], note: '非Wi-Fi模式下查看视频，当流量到达限额时系统会自动发出提醒' },
  { rows: [['startsWithPhone', '开机自动接收报警']], note: '手机开机后将后台自动登录汐棠云，并接收应用消息' },
  { rows: [['keepsDeviceFacts', '保存设备参数信息']], note: '手机自动保存设备参数信息，您可以更便捷的查看视频' },
  { rows: [['clearCache', '清除缓存']], note: '清除手机缓存，释放手机空间' },
  { rows: [['messageTS', '消息通知推送']], note: '消息推送关闭后，无法接收到工单推送消息' },
  { rows: [['messageGX', '个性化推荐']], note: '关闭个性化推荐后，您仍会看到广告，但相关性会下降，建议开启以过滤更多不感兴趣的广告' },
  { title: '个人信息清单', rows: [['permissions', '系统管理权限'], ['collected', '个人信息收集清单'], ['shared', '第三方信息共享清单']] },
  { title: '授权管理', rows: [['withdrawPrivacy', '撤回隐私政策授权'], ['withdrawExtended', '撤回收集非必要个人信息功能'], ['useLog', '权限访问记录']] },
] as const satisfies { title?: string; rows: Row[]; note?: string }[]

type GeneralRow = (typeof table)[number]['rows'][number][0]

/** Rows that the page says nothing about are left out, and groups that have no other. */
export const generalRows = (given: Partial<Record<GeneralRow, Omit<SettingRow, 'label'>>>): SettingGroup[] =>
  table.map(({ rows, ...group }) => ({ ...group, rows: rows.flatMap(([key, label]) => (given[key] ? [{ label, ...given[key] }] : [])) }))
    .filter(({ rows }) => rows.length > 0)
