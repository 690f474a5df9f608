/*
 * Turns a stored record into sections of labelled rows, pictures and cards that a page can show as
 * they stand. `siteSections` covers the basics and what was noted on site, `zoneSections` the
 * hosts with their zones and the devices. Both pass values on with a text to show in their place,
 * so gaps in the record need no handling of their own. Nothing here fetches or changes data.
 */
import type { Fact } from '@/components/facts'
import type { RecordCard, RecordSection } from '@/components/documents/recordSections'
import type { Contact, StoredReport } from '../steps/report'
import type { Installation } from '../steps/sectorInfo'

/** What was filled in for an opening or a resumption. */
export type SiteRecord = StoredReport & {
  /**
   * Shown as 否 for 0 or '0' alone; a record without the field reads 是, contrary to how `yes`
   * treats a gap.
   */
  isMonitorAccount?: number | string
  monitorAccount?: string
  isBurglarAlarm?: number | string
}

const none = '-'
/**
 * Adds the dash as third member, the text for a missing value: ['备注', x] becomes ['备注', x, '-'].
 */
const orNone = (rows: [string, unknown][]): Fact[] => rows.map(([label, value]) => [label, value, none])
/**
 * Number() lets 1 and '1' both count as yes. Null becomes 0 and undefined NaN, so an unanswered
 * question reads as the second text.
 */
const yes = (value: unknown, text = '是', other = '否') => (Number(value) === 1 ? text : other)

/**
 * The default steps in for undefined but not for null, which is why the callers write `??
 * undefined`. With it a missing contact still gives its four rows.
 */
const contactRows = ({ name, post, contactInformation, remark }: Partial<Contact> = {}, phoneless = none): Fact[] => [
  ['姓名', name, none],
  ['职务', post, none],
  ['联系方式', contactInformation, phoneless],
  ['备注', remark, none],
]

/** `firstHolder` is the address code that the first password holder has. */
export function siteSections(record: SiteRecord, firstHolder: number): { basics: RecordSection[]; onSite: RecordSection[] } {
  // Either may be undefined when fewer than two contacts are stored. Further down, holders are
  // numbered from `firstHolder`: with 2, the first card reads 地址码 2# and the next 地址码 3#.
  const [first, second] = record.contactInformation ?? []
  return {
    basics: [
      {
        title: '报警系统基本资料',
        rows: orNone([
          ['开通时间', record.openTime],
          ['网点编号', record.storeNo],
          ['网点名称', record.storeName],
          ['网点地址', record.storeAddress],
          ['工作区', record.workspaceName],
          ['面对客户处左边门头', record.customerLeftHead],
          ['面对客户处右边门头', record.customerRightHead],
          ['是否有监控账号', String(record.isMonitorAccount) === '0' ? '否' : '是'],
          ['监控账号', record.monitorAccount],
        ]),
      },
      { title: '上传图片', pictures: record.infoOpenPicUrl ?? [] },
    ],
    onSite: [
      {
        title: '现场信息',
        rows: orNone([
          ['现场辅助电源', yes(record.filedAuxPowerSupply, '有', '无')],
          ['客户每天离开后是否关闭报警电源', yes(record.isBurglarAlarm)],
          ['晚间客户收否留人', yes(record.isKeepPeople)],
          ['后方检查路径描述', record.rearDetectionPath],
          ['备注', record.customerComments],
        ]),
      },
      { title: '负责人信息', rows: orNone([['现场负责人姓名', record.leadingCadreName], ['负责人联系方式', record.leadingCadreInformation]]) },
      { title: '第一联系人', rows: contactRows(first ?? undefined) },
      { title: '第二联系人', rows: contactRows(second ?? undefined, '') },
      {
        title: '密码持有人信息',
        cards: (record.passwordHolderInfo ?? []).map(({ ContactsName, ContactsTell, passwordBZ }, index) => ({
          title: `地址码 ${index + firstHolder}#`,
          rows: orNone([['持有人姓名', ContactsName], ['联系方式', ContactsTell], ['备注', passwordBZ]]),
        })),
      },
    ],
  }
}

/** Hosts with their zones, then what hangs on them. */
export function zoneSections({ host = [], device = [] }: Partial<Installation> = {}): RecordSection[] {
  // Empty parts fall out before joining: H1 and 林记 give "H1 · 林记", H1 alone gives "H1", and
  // neither gives the dash. The host's own card comes first, then one card for each zone.
  const hosts = host.map((entry): RecordSection => ({
    title: [entry.hostModel, entry.userName].filter(Boolean).join(' · ') || none,
    cards: [
      {
        title: '主机',
        rows: orNone([
          ['安装位置', entry.installationPosition],
          ['主机型号', entry.hostModel],
          ['通讯传输方式', entry.transmissionMode],
          ['IP地址', entry.ipAddress],
          ['无线手机卡号码', entry.mobileModePhone],
          ['安装手机卡日期', entry.installMobileCardTime],
          ['是否公司配卡', entry.is_company_card],
          ['是否有4G路由器', entry.is_router],
          ['固化联网电话', entry.fixed_line_phone],
        ]),
      },
      ...(entry.aSector ?? []).map(({ devASector, alarmSetting }): RecordCard => ({
        title: `防区${devASector ?? ''}`,
        rows: orNone([['警情设定', alarmSetting], ['设备防区', devASector]]),
      })),
    ],
  }))
  // The category names are joined into one path with slashes; without them the row shows the dash.
  const devices = device.map(({ deviceModel, warehouseCategoryName, connectHost }): RecordCard => ({
    title: deviceModel ?? none,
    note: connectHost,
    rows: [['类别', warehouseCategoryName?.join('/'), none]],
  }))
  // The device section is there even when no device is, and then has an empty list of cards.
  return [...hosts, { title: '设备信息', cards: devices }]
}
