import type { State } from '../../areas'
import { hostsOfSite } from '../hosts'
import { siteDevicesOf } from '../sites'
import { awaitsOpening, type Site } from '../sitesSeed'
import { timeText, type Params } from '../../methods'
import { begin, kindOf, put, type Document } from './life'

const hour = 3600_000
const holders = ['店长', '值班经理', '夜班保安']

/** What was filled in on site for a document that has been sent. */
function siteRecord(state: State, site: Site, author: string, at: Date): Params {
  const devices = siteDevicesOf(state, site.storeNo)
  const panels = devices.filter(({ isMain }) => isMain === 1)
  const account = state.accounts.find(({ accId }) => accId === author)!
  return {
    openTime: timeText(at).slice(0, 10),
    storeNo: site.storeNo, storeName: site.storeName, storeAddress: site.storeAddress,
    workspaceName: site.workspaceName, workspaceId: site.workspaceId,
    infoOpenPicUrl: ['验收单', '施工图纸', '防区布置图'].map(name => `/kms/sample/${name}-${site.storeName}.svg`),
    customerLeftHead: '好邻居水果店', customerRightHead: '中国体育彩票',
    userSectorInfo: [{
      host: panels.map(({ deviceModel, devPlantId }) => ({
        hostModel: deviceModel, devPlantId, userName: hostsOfSite(state, site.storeNo)[0]?.userName ?? '',
        installationPosition: '收银台下方', transmissionMode: '网线,手机卡', mobileModePhone: '13957120416',
        installMobileCardTime: timeText(at).slice(0, 10), is_company_card: '是', is_router: '否', fixed_line_phone: '',
        aSector: [{ devASector: 1, alarmSetting: '延时' }, { devASector: 2, alarmSetting: '瞬时' }, { devASector: 3, alarmSetting: '24小时' }],
      })),
      device: devices.filter(({ isMain }) => isMain !== 1).flatMap(({ deviceModel, warehouseCategoryName, quantity }, turn) =>
        Array.from({ length: quantity }, () => ({
          deviceModel, warehouseCategoryName, connectHost: panels[0]?.deviceModel ?? '', devPlantId: panels[0]?.devPlantId ?? '',
          aSector: (turn % 3) + 1, installPosition: ['大门上方', '后门', '仓库'][turn % 3],
        }))),
    }],
    filedAuxPowerSupply: 1, isKeepPeople: 0, rearDetectionPath: '从西侧小巷进入，经垃圾房到后门', customerComments: '后门钥匙在物业',
    leadingCadreName: site.storeContacts, leadingCadreInformation: site.storeTel,
    contactInformation: [
      { name: site.storeContacts, post: '店长', contactInformation: site.storeTel, remark: '' },
      { name: '吴建华', post: '副店长', contactInformation: '13857126031', remark: '周末值班' },
    ],
    passwordHolderInfo: holders.map((ContactsName, turn) => ({ isExpanded: true, ContactsName, ContactsTell: `1385712${7301 + turn}`, passwordBZ: '' })),
    creatorName: account.accName, creator: author, servicespId: account.servicespId, is_monitor_account: 0,
  }
}

export const ago = (hours: number) => new Date(Date.now() - hours * hour)

export function openingSamples(state: State) {
  // The first three and every other one are the manager's; the rest wait for those who may take one over.
  state.sites.filter(awaitsOpening).forEach((site, turn) => {
    const age = 30 + turn * 17
    const creator = turn < 3 || turn % 2 ? '1003' : ['1002', '1005'][(turn / 2) % 2]!
    const opening = begin(state, 'opening', { storeNo: site.storeNo, creator }, ago(age))
    put(state, opening, 'sf_info_open', '1005', '工程完工，待上报资料', ago(age))
    const stage = turn % 5
    if (stage !== 1 && stage !== 2) return
    opening.data = siteRecord(state, site, creator, ago(age - 4))
    put(state, opening, 'sf_info_open_approve', creator, '提交网点开通', ago(age - 4))
    if (stage === 1) put(state, opening, 'sf_info_open_refuse', '1002', '驳回：门头照不清晰，请重新拍摄后提交', ago(age - 20))
  })
}

export const sitesAt = (state: State, node: string) => state.sites.filter(({ processNode }) => processNode === node)

export function resumptionSamples(state: State) {
  const served = sitesAt(state, '601')
  const paused = sitesAt(state, '602')

  const resumptions: [Site | undefined, '1' | '2' | '3', string][] = [
    [paused[0], '3', 'refuse'], [paused[1], '2', 'refuse'], [paused[2], '3', 'check'], [paused[3], '2', 'check'], [paused[4], '1', 'check'],
    [served[8], '3', 'finish'], [served[10], '2', 'finish'], [paused[5], '3', 'cancel'], [paused[6], '1', 'refuse'],
  ]
  resumptions.forEach(([site, heavyServiceType, end], turn) => {
    if (!site) return
    const at = ago(20 + turn * 31)
    const whole = siteRecord(state, site, '1003', at)
    const { openTime, storeNo, storeName, storeAddress, workspaceName, workspaceId, infoOpenPicUrl, creatorName, creator, servicespId } = whole
    const place = { heavyServiceType, storeGpsx: site.storeGpsx, storeGpsy: site.storeGpsy }
    const data = heavyServiceType === '3'
      ? { openTime, storeNo, storeName, storeAddress, workspaceName, workspaceId, ...place, infoOpenPicUrl, creatorName, creator, servicespId }
      : { ...whole, ...place }
    sendAs(state, begin(state, 'resumption', { storeNo, creator: '1003', data }, at), end, at)
  })
}

export function maintenanceSamples(state: State) {
  const served = sitesAt(state, '601')
  const changes: [number, Params, string][] = [
    [0, { storeTel: '13957124409' }, 'refuse'], [4, { storeContacts: '周晓芸', storeTel: '13857120077' }, 'check'],
    [6, { storeName: '翠缘玉器行（河坊街店）' }, 'finish'], [2, { storeContacts: '黄志远' }, 'cancel'],
  ]
  changes.forEach(([place, changed, end], turn) => {
    const site = served[place]
    if (!site) return
    const { storeNo, storeGpsy, storeTel, storeContacts, storeAddress, storeName, workspaceName, storeGpsx, workspaceId } = site
    const hostData = hostsOfSite(state, storeNo).map(host => ({
      user_contactsphone: host.userContactsphone, file_url: host.fileUrl, user_id: host.userId, user_name: host.userName,
      user_address: host.userAddress, user_contactsname: host.userContactsname, user_platid: host.userPlatid,
    }))
    const before = { storeNo, storeGpsy, storeTel, storeContacts, storeAddress, storeName, workspaceName, storeGpsx, workspaceId, storeId: site.id, hostData, maintainNo: '', hostOther: '' }
    const after = {
      ...before, ...changed, hostOther: turn ? '' : '客户换了手机号码',
      hostData: hostData.map(host => changed.storeTel ? { ...host, user_contactsphone: changed.storeTel } : host),
    }
    const at = ago(9 + turn * 53)
    sendAs(state, begin(state, 'maintenance', { storeNo, creator: '1003', data: { after, before } }, at), end, at)
  })
}

/** Submitted by the manager, and since then refused, finished or voided, if `end` says so. */
export function sendAs(state: State, document: Document, end: string, at: Date) {
  const { steps, name } = kindOf(document)
  const submitted = steps.new.to!.submit!
  put(state, document, submitted, '1003', `提交${name}`, at)
  const comment = { refuse: '驳回：资料与现场不符，请核对后重新提交', finish: '审批通过', cancel: '作废' }[end]
  if (comment) put(state, document, submitted.replace('_check', `_${end}`), end === 'cancel' ? '1003' : '1002', comment, new Date(at.getTime() + 3 * hour))
}
