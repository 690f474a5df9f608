/** One photo that a device needs. */
interface CheckSlot {
  title: string
  pic: string
  pics: string[]
}

/** A device of the site with its zone and photos, and how the acceptance judged it. */
export interface CheckGroup {
  deviceId: string
  model: string
  newOrOld: string
  category: string
  name: string
  quantity: number
  fqNum: number
  /** "1" passed, empty not judged yet */
  checkAccept: string
  checkAcceptDes: string
  picList: CheckSlot[]
}

export interface TemplateEntry {
  /** beginning of the device categories that it covers */
  category: string
  name: string
  role: string[]
}

export type SiteDevice = Pick<CheckGroup, 'deviceId' | 'model' | 'newOrOld' | 'quantity'> & { category?: string }

const groupOf = (device: Partial<CheckGroup>, name: string, role: string[] = []): CheckGroup => ({
  deviceId: device.deviceId ?? '',
  model: device.model ?? '',
  newOrOld: device.newOrOld ?? '',
  category: device.category ?? '',
  name,
  quantity: device.quantity ?? 1,
  fqNum: 1,
  checkAccept: '',
  checkAcceptDes: '',
  picList: role.map((title) => ({ title, pic: '', pics: [] })),
})

/** The template's order first, then the devices'; the shop itself comes last. A site without devices has none. */
export function buildGroups(template: TemplateEntry[], devices: SiteDevice[]): CheckGroup[] {
  if (!devices.length) return []
  const groups = template.flatMap(({ category, name, role }) =>
    devices.filter((device) => (device.category ?? '').startsWith(category)).map((device) => groupOf(device, name, role)))
  return [...groups, groupOf({ model: '门店全景' }, '', ['相邻店铺门头', '店内全景', '店内后方'])]
}

export const isComplete = (groups: CheckGroup[]) => groups.every(({ picList }) => picList.every(({ pic }) => pic))

const withPictureLists = (group: CheckGroup) =>
  ({ ...group, picList: group.picList.map((slot) => ({ ...slot, pics: slot.pic ? [slot.pic] : [] })) })

/** The record that stores the check; a finish names no state and, without groups, an empty text. */
export const checkRecord = (showid: string, groups: CheckGroup[], finishing: boolean) => ({
  form_showid: showid,
  form_type: 'EpcForm',
  check_info: { optionsVauleArr: [], picData: finishing && !groups.length ? '' : groups.map(withPictureLists) },
  ...(finishing ? {} : { checkStatus: 'Storage' }),
})

const isEntered = ({ fqNum, picList }: CheckGroup) => fqNum !== 1 || picList.some(({ pic }) => pic)

/** The office may correct what a device is, but not its id. A site may have several of one id, or without any: equal ones count by their turn. */
function namesOf(groups: CheckGroup[]) {
  const turns = new Map<string, number>()
  return groups.map(({ deviceId, name, model, newOrOld, category, picList }) => {
    const id = JSON.stringify([...(deviceId ? [deviceId] : [model || '', newOrOld || '', category || '']), name || '', picList.length])
    turns.set(id, (turns.get(id) ?? 0) + 1)
    return `${id}${turns.get(id)}`
  })
}

/** Zones and photos alone, by their devices. */
export function enteredIn(groups: CheckGroup[] = []) {
  const names = namesOf(groups)
  return groups.flatMap((group, place) => (isEntered(group) ? [[names[place], group.fqNum, group.picList.map(({ pic }) => pic || '')]] : []))
}

/**
 * Every zone number and photo that the worker has changed since `before`, over those of others; nothing when both
 * have changed the same, unless the worker wants his own there.
 */
export function groupsOfBoth(now: CheckGroup[], mine: CheckGroup[], before: CheckGroup[] = [], wantsOwn = false) {
  const finder = (groups: CheckGroup[]) => {
    const names = namesOf(groups)
    return (name: string) => groups[names.indexOf(name)]
  }
  const [ownOf, oldOf] = [finder(mine), finder(before)]
  let clash = false
  function pick<Value>(theirs: Value, own: Value, old: Value) {
    if (own === old || own === theirs) return theirs
    clash ||= theirs !== old
    return own
  }
  const names = namesOf(now)
  const merged = now.map((group, place) => {
    const [own, old] = [ownOf(names[place]), oldOf(names[place])]
    if (!own) return group
    const picList = group.picList.map((slot, turn) => ({ ...slot, pic: pick(slot.pic || '', own.picList[turn].pic || '', old?.picList[turn].pic || '') }))
    return { ...group, fqNum: pick(group.fqNum, own.fqNum, old?.fqNum ?? 1), picList }
  })
  return clash && !wantsOwn ? undefined : merged
}

/** What the worker entered earlier, laid over the groups as the server has them now. */
export function withEntries(groups: CheckGroup[], entered: CheckGroup[] = []) {
  const names = namesOf(entered)
  return namesOf(groups).map((name, place) => {
    const [group, kept] = [groups[place], entered[names.indexOf(name)]]
    return kept ? { ...group, fqNum: kept.fqNum, picList: kept.picList } : group
  })
}
