/*
 * Turns a stored design into the form's content and the form back into the record that is sent,
 * and tells whether a stored design equals a sent one. The userType is not sent: a frame contract
 * number marks a chain, and designOf derives the type from it. A new site's record is built from
 * the form, whereas a renewal or change takes the site's own data and devices from what was
 * stored. useDesign relies on isStored to learn whether a submission has arrived, so a field
 * renamed in a record must still match the name under which it is stored.
 */
import { isGiven } from '@/components/form/rows'
import { agrees } from '@/components/agrees'
import type { StoredDesign } from '@/components/designs/storedDesign'
import { dateOf } from '@/common/format/dates'
import { account } from '@/common/server/session'
import { deviceRows, equipmentOf, type StoredDevice } from '@/domain/equipment'
import type { FrameSize } from '@/domain/records'
import { emptyDesign, type Design } from './design'

/** A design as it is sent. */
export interface DesignRecord {
  /**
   * Names just the fields that are read again after the record is built; the builders return many
   * more. An empty contractNo means a new design, which useDesign then looks for by its storeName.
   */
  design: { contractNo: string; storeName?: string; frameContractNo?: string; frameContractSpec?: unknown; serviceMonth?: unknown }
  device: StoredDevice[]
}

/**
 * Number('') is 0, which would turn an unanswered question into the answer 本地, so a blank stays
 * blank.
 */
const numberOr = (value: unknown) => (isGiven(value) ? Number(value) : '')

/** The days that a frame contract runs. */
export const periodOf = (startTime: unknown, endTime: unknown) => (startTime ? `${dateOf(startTime)}~${dateOf(endTime)}` : '--')

/** What the form begins with: the stored design, with the fields that were null emptied. */
export function designOf({ design, info, device }: StoredDesign, { today }: { today?: string } = {}): Design {
  // Either half may be absent or null; the fallbacks then give an empty form with no devices.
  const { frameContractNo, frameContractSpec: spec, ...stored } = design ?? {}
  const { storeAddress, storePics, ...site } = info ?? {}
  const text = (value: unknown) => String(value ?? '')
  return {
    ...emptyDesign(frameContractNo ? 1 : 0),
    storeName: text(site.storeName), storeAddress: text(storeAddress),
    storeGpsx: site.storeGpsx ?? '', storeGpsy: site.storeGpsy ?? '',
    workspaceName: text(site.workspaceName), workspaceId: text(site.workspaceId),
    storeType: text(site.storeType), storeTypeName: text(site.storeTypeName),
    isRent: Number(site.isRent) === 1 ? 1 : 0,
    companyCode: stored.companyCode ?? '', companyName: text(stored.companyName),
    frameContractNo: text(frameContractNo), frameContractSpec: spec ?? '', frameName: text(spec?.frameSpecName ?? spec?.content),
    period: frameContractNo && stored.endTime ? periodOf(today ?? stored.startTime, stored.endTime) : '',
    ...equipmentOf(device ?? []),
    isOtherPlace: numberOr(site.isOtherPlace ?? stored.isOtherPlace),
    serviceLevel: text(site.serviceLevel), spareCard: stored.spareCard ?? '',
    constructionRemark: text(site.constructionRemark),
    indemnityAmount: stored.indemnityAmount ?? '', projectCost: stored.projectCost ?? '',
    months: frameContractNo ? '' : text(stored.serviceMonth), storedMonths: frameContractNo ? '' : text(stored.serviceMonth),
    standardAmount: stored.standardAmount ?? '', amount: stored.amount ?? '',
    storePics: storePics ?? [], remark: text(stored.remark),
  }
}

/**
 * A single shop's record leaves both keys out altogether instead of sending them empty.
 */
const frameOf = ({ userType, frameContractNo }: Design, frameContractSpec: unknown) => (userType === 1 ? { frameContractNo, frameContractSpec } : {})

/** The record of a new site's design; `known` names one that came back. */
export const newSiteRecord = (form: Design, known: { contractNo?: string; storeNo?: string; contractType?: string }) => ({
  design: {
    storeName: form.storeName, storeAddress: form.storeAddress, storeGpsx: form.storeGpsx, storeGpsy: form.storeGpsy,
    workspaceName: form.workspaceName, workspaceId: form.workspaceId,
    storePics: form.storePics, serviceLevel: form.serviceLevel, amount: form.amount,
    companyCode: form.companyCode, companyName: form.companyName,
    constructionRemark: form.constructionRemark, talkerName: '',
    contractNo: known.contractNo ?? '', contractType: known.contractType ?? 'create', storeNo: known.storeNo ?? '',
    indemnityAmount: form.indemnityAmount, isRent: form.isRent, projectCost: form.projectCost,
    serviceMonth: form.userType === 1 ? '1' : form.months,
    remark: form.remark, standardAmount: form.standardAmount, operator: account().accId,
    isOtherPlace: form.isOtherPlace, otherCost: '0', storeType: form.storeType,
    ...frameOf(form, form.frameContractSpec && (form.frameContractSpec.frameSpecNo ?? form.frameContractSpec)),
  },
  device: deviceRows(form),
})

/** The record of a renewal or change; the site's devices go back just as they came. */
export const renewalRecord = (form: Design, known: { contractNo: string; contractType: string }, { design, info, device }: StoredDesign) => ({
  design: {
    storeName: info?.storeName, storeAddress: info?.storeAddress, storeGpsx: info?.storeGpsx, storeGpsy: info?.storeGpsy,
    workspaceName: info?.workspaceName, workspaceId: info?.workspaceId,
    serviceLevel: form.serviceLevel, contractNo: known.contractNo, storeNo: design?.storeNo,
    companyCode: form.companyCode, companyName: form.companyName,
    indemnityAmount: form.indemnityAmount, spareCard: design?.spareCard, projectCost: form.projectCost,
    serviceMonth: form.userType === 1 ? '' : form.months,
    remark: form.remark, standardAmount: form.standardAmount, amount: form.amount, operator: account().accId,
    isOtherPlace: design?.isOtherPlace, otherCost: '0', contractType: known.contractType, storeType: form.storeType, isRent: info?.isRent,
    ...frameOf(form, form.frameContractSpec),
  },
  device: device ?? [],
})

/**
 * Drops blank fields, so a number sent as '' does not clash with the one stored later. Zero is
 * kept and compared.
 */
const given = (fields: object) => Object.fromEntries(Object.entries(fields).filter(([, value]) => isGiven(value)))
/**
 * A new site sends the size's number, a renewal the whole object. Both { frameSpecNo: 'KJ1-2' }
 * and 'KJ1-2' become 'KJ1-2', so the two forms can be compared; a size without a number is
 * compared as it is.
 */
const specOf = (spec: unknown) => (spec as Partial<FrameSize> | undefined)?.frameSpecNo ?? spec

/** Whether a stored design is the very one that was sent, by all that its record gives. */
export function isStored({ design, device }: DesignRecord, found: StoredDesign) {
  // These two are taken out because which of them counts depends on the kind of site: a chain is
  // compared by its size, a single shop by its months.
  const { frameContractSpec, serviceMonth, ...rest } = design
  // A chain runs as long as its frame contract, whatever months are sent.
  const sent = { ...rest, ...(design.frameContractNo ? { frameContractSpec: specOf(frameContractSpec) } : { serviceMonth }) }
  // The order of the spreads matters: where the site's record and the design share a name, the
  // design's value must win, and the reduced size must replace the one just spread. Devices are
  // compared by four fields only, so whatever else the server returns about them makes no
  // difference, but one device more does.
  return agrees(given(sent), { ...found.info, ...found.design, frameContractSpec: specOf(found.design?.frameContractSpec) })
    && agrees(device.map(({ isNew, quantity, deviceModel, warehouseCategoryName }) => given({ isNew, quantity, deviceModel, warehouseCategoryName })), found.device)
}
