import { daily, daysFromNow } from './days'
import { businessName, homeOf, personName } from './names'
import { devicesOf, isBuilt, namedSites, phone, placeIn, sampleSites, type Site, type SiteDevice } from './sitesSeed'
import { addressIn, scatter, workAreas } from './workAreas'

/** An account's place in a work area. */
interface Membership {
  spaceaccId: string
  accId: string
  workspaceId: string
  workspaceName: string
  /** 1 on duty, 0 off duty */
  accWorkspaceType: number
}

/** A customer's alarm host. */
export interface Host {
  userId: string
  userPlatid: string
  userName: string
  userAddress: string
  userGpsx: string
  userGpsy: string
  userContactsname: string
  userContactsphone: string
  userContactsname2: string
  userContactsphone2: string
  workspaceId: string
  workspaceName: string
  groupId: string
  storeNo: string
  fileUrl: string
  /** 0 disarmed, 1 armed, 2 unknown */
  userArm: number
  /** '0' in service, '1' not opened, '2' paused, '3' stopped, '4' gone */
  openState: string
  userPayment: number
  userOnline: number
  openTime: string
  /** The customer's account, if it has one, and its name. */
  accId: string
  accName: string
  /** The alarm panel, as the arming screens name it, and who armed or disarmed it last. */
  devId: string
  armTime: string
  armPerson: string
}

/** A camera or recorder on the video cloud, bound to a host. */
export interface VideoDevice {
  id: string
  devId: string
  devPlatid: string
  devName: string
  devtypeName: string
  devmodelName: string
  userId: string
  instdate: string
  online: boolean
}

export interface Channel {
  userId: string
  devId: string
  devPlatid: string
  /** Two digits: '01' */
  channelNumber: string
  channelName: string
  online: boolean
}

/** Account, its areas, those of them on duty. */
const teams: [string, string, string][] = [
  ['1002', '501,502,503,504,505', '501,502,503'],
  ['1003', '501,502,504', '501,502'],
  ['1004', '501,502,504', '501,502'],
  ['1005', '501,502,503,504,505', '501,502,503,504,505'],
  ['1007', '501,502,503,504,505', '501,502,503,504,505'],
  ['1008', '501,502,504', '501,504'],
  ['1009', '503,505', '503'],
  ['1010', '501,504,505', '501,504,505'],
  ['1011', '502,505', ''],
]

// Name, street, work area, customer's account, contact: hosts that belong to no site
const homes: [string, string, number, string, string][] = [
  ['陈美玲家', '下城区朝晖六区38幢2单元501室', 0, '1001', '陈美玲'],
  ['罗先生住宅', '西湖区桂花城映霞苑7幢', 1, '', '罗永辉'],
  ['采荷三小门卫室', '上城区采荷路12号', 3, '', '汪校长'],
  ['白马湖画室', '滨江区白马湖路66号', 4, '', '冯小鱼'],
  ['半山临时工地', '拱墅区半山路210号', 2, '', '钟师傅'],
]

/** The hosts with a name of their own come first; sample orders and walks are about them. */
export const namedHostCount = homes.length + namedSites.reduce((sum, _, turn) => sum + hostsAt(turn), 0)
const hostCount = 2000

/** Some sites have a second host, in their store room. */
function hostsAt(site: number) {
  return site % 5 < 2 ? 2 : 1
}

const cameraPlaces = ['收银台', '大门口', '仓库', '后门通道', '二楼走廊', '店堂全景']

export const seed = daily(() => {
  const areas = workAreas()
  const areaOf = (place: number) => ({ workspaceId: areas[place].spaceId, workspaceName: areas[place].spaceName })

  const memberships: Membership[] = teams.flatMap(([accId, ids, duty]) => ids.split(',').map((id) => ({
    spaceaccId: `${accId}${id}`,
    accId,
    workspaceId: id,
    workspaceName: areas.find(({ spaceId }) => spaceId === id)!.spaceName,
    accWorkspaceType: duty.split(',').includes(id) ? 1 : 0,
  })))

  const { named, made } = sampleSites(areas)
  const hosts: Host[] = []
  function addHost(userName: string, userAddress: string, area: number, accId: string, contact: string, { x, y }: { x: string; y: string }, site?: Site) {
    const turn = hosts.length
    const userArm = turn % 13 === 12 ? 2 : turn % 3 === 0 ? 1 : 0
    hosts.push({
      userId: String(20001 + turn),
      userPlatid: String(57101001 + turn * 7),
      userName,
      userAddress,
      userGpsx: x,
      userGpsy: y,
      userContactsname: contact,
      userContactsphone: site?.storeTel ?? phone(turn + 40),
      userContactsname2: turn % 4 === 3 ? '' : '值班室',
      userContactsphone2: turn % 4 === 3 ? '' : `0571-8${String(5120371 + turn * 3109).slice(-7)}`,
      ...areaOf(area),
      groupId: String(601 + area),
      storeNo: site?.storeNo ?? '',
      fileUrl: turn % 5 === 4 ? '' : `/kms/sample/防区图-${userName}.svg`,
      userArm,
      openState: { 401: '1', 501: '1', 502: '1', 602: '2', 999: '3' }[site?.processNode ?? ''] ?? '0',
      userPayment: turn % 9 === 8 ? 0 : 1,
      userOnline: turn % 11 === 10 ? 0 : 1,
      openTime: site ? site.openTime : daysFromNow(-400 + (turn % 390)),
      accId,
      accName: { 1001: 'customer', 1006: 'owner' }[accId] ?? '',
      devId: String(40001 + turn),
      armTime: userArm === 2 ? '' : daysFromNow(-1 - (turn % 3), userArm ? 22 : 8, (turn * 7) % 60),
      armPerson: userArm === 2 ? '' : contact,
    })
  }

  const siteDevices: SiteDevice[] = []
  function addSite(site: Site, turn: number) {
    const area = areas.findIndex(({ spaceId }) => spaceId === site.workspaceId)
    const lies = { x: site.storeGpsx, y: site.storeGpsy }
    siteDevices.push(...devicesOf(site, turn, String(57101001 + hosts.length * 7)))
    addHost(site.storeName, site.storeAddress, area, site.accId, site.storeContacts, lies, site)
    if (hostsAt(turn) > 1) addHost(`${site.storeName}${/仓$|库$/.test(site.storeName) ? '门卫室' : '仓库'}`, `${site.storeAddress}（后院）`, area, site.accId, site.storeContacts, lies, site)
  }
  named.forEach(addSite)
  for (const [name, street, area, accId, contact] of homes) addHost(name, `浙江省杭州市${street}`, area, accId, contact, placeIn(areas[area], hosts.length + 3))

  made.forEach((site, turn) => isBuilt(site) && addSite(site, named.length + turn))
  // The others are homes, and businesses from before there were sites.
  for (let turn = 5000; hosts.length < hostCount; turn++) {
    const area = Math.floor(scatter(turn, 51) * areas.length)
    const contact = personName(turn)
    const lies = addressIn(area, turn)
    const home = scatter(turn, 52) < 0.4 ? homeOf(contact, turn) : undefined
    addHost(home?.name ?? businessName(1 + (turn % 7), lies.street, turn), lies.address + (home?.estate ?? ''), area, '', contact, lies)
  }

  const videoDevices: VideoDevice[] = []
  const channels: Channel[] = []
  hosts.forEach(({ userId, userName }, turn) => {
    // One host in seven has no camera; of the many others one in four has some.
    if (turn % 7 === 6 || (turn >= namedHostCount && turn % 4)) return
    const recorder = turn % 3 === 0
    const device: VideoDevice = {
      id: String(50001 + turn),
      devId: String(50001 + turn),
      devPlatid: `J${38201754 + turn * 90713}`,
      devName: turn % 6 === 5 ? '' : `${userName}${recorder ? '录像机' : '摄像机'}`,
      devtypeName: recorder ? '网络录像机' : '网络摄像机',
      devmodelName: recorder ? 'AP-R4' : 'AP-PT2',
      userId,
      instdate: daysFromNow(-300 + (turn % 290)),
      online: turn % 8 !== 7,
    }
    videoDevices.push(device)
    for (let number = 1; number <= (recorder ? 4 : 1); number++) channels.push({
      userId,
      devId: device.devId,
      devPlatid: device.devPlatid,
      channelNumber: `0${number}`,
      channelName: cameraPlaces[(turn + number - 1) % cameraPlaces.length],
      online: device.online && number !== 4,
    })
  })

  return { workAreas: areas, memberships, sites: [...named, ...made], siteDevices, hosts, videoDevices, channels }
})
