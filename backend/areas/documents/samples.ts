/*
 * Supplies the building blocks for the sample documents of the other areas: a filled-in site
 * record, times counted back from now, sites picked by node, and a way to take a document to a
 * chosen end. A caller begins a document with its data, then hands it to sendAs, which puts the
 * steps on it with fixed authors.
 */
import type { State } from '../../areas'
import { dateText } from '../days'
import { hostsOfSite } from '../hosts'
import { siteDevicesOf } from '../sites'
import type { Site } from '../sitesSeed'
import type { Params } from '../../methods'
import { kindOf, put, type Document } from './life'

const holders = ['店长', '值班经理', '夜班保安']

/** What was filled in on site for a document that has been sent. */
export function siteRecord(state: State, site: Site, author: string, at: Date): Params {
  const devices = siteDevicesOf(state, site.storeNo)
  // Devices with isMain 1 become host entries; the others are attached to the first of these, or
  // to empty names if the site has none.
  const panels = devices.filter(({ isMain }) => isMain === 1)
  // The author has to be an existing account, as its name and servicespId are read below without a
  // check.
  const account = state.accounts.find(({ accId }) => accId === author)!
  // A device row with quantity 2 yields two entries. Sector and position follow the row, not the
  // piece, so both entries of the first row get sector 1 and the same place.
  return {
    openTime: dateText(at),
    storeNo: site.storeNo, storeName: site.storeName, storeAddress: site.storeAddress,
    workspaceName: site.workspaceName, workspaceId: site.workspaceId,
    infoOpenPicUrl: ['验收单', '施工图纸', '防区布置图'].map((name) => `/kms/sample/${name}-${site.storeName}.svg`),
    customerLeftHead: '好邻居水果店', customerRightHead: '中国体育彩票',
    userSectorInfo: [{
      host: panels.map(({ deviceModel, devPlantId }) => ({
        hostModel: deviceModel, devPlantId, userName: hostsOfSite(state, site.storeNo)[0]?.userName ?? '',
        installationPosition: '收银台下方', transmissionMode: '网线,手机卡', mobileModePhone: '13957120416',
        installMobileCardTime: dateText(at), is_company_card: '是', is_router: '否', fixed_line_phone: '',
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

export const hours = (from: Date, count: number) => new Date(from.getTime() + count * 3600_000)
/**
 * Counts hours, not days, and reads the clock at each call; ago(24) is this time yesterday.
 */
export const ago = (count: number) => hours(new Date(), -count)

export const sitesAt = (state: State, node: string) => state.sites.filter(({ processNode }) => processNode === node)

/** Submitted by the manager, and since then refused, finished or voided, if `end` says so. */
export function sendAs(state: State, document: Document, end: string, at: Date) {
  const { steps, name } = kindOf(document)
  // The first `submit` move of the kind names the step, so the kind must have one under `new`.
  const submitted = steps.new.to!.submit!
  put(state, document, submitted, '1003', `提交${name}`, at)
  // An `end` without an entry here, such as check, gives undefined, and the document stays
  // submitted.
  const comment = { refuse: '驳回：资料与现场不符，请核对后重新提交', finish: '审批通过', cancel: '作废' }[end]
  // The closing step is made from the submitted one: a name ending in `_check` becomes one ending
  // in `_refuse`. This relies on `_check` being in the name, as replace would otherwise return it
  // unchanged. Three hours pass between the two steps.
  if (comment) put(state, document, submitted.replace('_check', `_${end}`), end === 'cancel' ? '1003' : '1002', comment, hours(at, 3))
}
