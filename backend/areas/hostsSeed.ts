import { day } from '../methods'

/** A patch of the city that a team looks after. Positions are GCJ-02 throughout. */
export interface WorkArea {
  spaceId: string
  spaceName: string
  area: { lat: number; lng: number }[]
}

/** An account's place in a work area. */
export interface Membership {
  spaceaccId: string
  accId: string
  workspaceId: string
  workspaceName: string
  /** 1 on duty, 0 off duty */
  accWorkspaceType: number
}

/** A shop or office under contract. */
export interface Site {
  id: string
  storeNo: string
  storeName: string
  /** '1' a shop of a chain */
  contractType: string
  /** 201, 301 … 502 opening, 601 in service, 602 paused, 999 stopped */
  processNode: string
  storeType: string
  storeAddress: string
  storeGpsx: string
  storeGpsy: string
  storeTel: string
  storeContacts: string
  workspaceId: string
  workspaceName: string
  openTime: string
  contractEndTime: string
  companyName: string
  companyCode: string
  warehouseId: string
  warehouseName: string
  isRent: number
  /** The customer's account, if it has one. */
  accId: string
}

/** What was installed at a site. */
export interface SiteDevice {
  deviceId: string
  storeNo: string
  model: string
  deviceModel: string
  category: string
  warehouseCategoryName: string[]
  productName: string
  productNo: string
  quantity: number
  newOrOld: string
  isRent: number
  isMain: number
  devPlantId: string
  serialNo: string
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

export const businessTypes = ['便利店', '餐饮', '珠宝', '服装', '药店', '办公', '仓储']
  .map((storeTypeName, place) => ({ storeType: String(place + 1), storeTypeName }))

const two = (part: number) => String(part).padStart(2, '0')
const daysFromNow = (days: number, hour = 9, minute = 0) => {
  const date = new Date(Date.now() + days * day)
  return `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())} ${two(hour)}:${two(minute)}:00`
}

const workAreas = (): WorkArea[] => [
  ['501', '武林工作区', [[120.147, 30.264], [120.168, 30.262], [120.178, 30.272], [120.175, 30.289], [120.149, 30.290]]],
  ['502', '西湖工作区', [[120.106, 30.250], [120.145, 30.246], [120.147, 30.264], [120.149, 30.290], [120.110, 30.288]]],
  ['503', '拱墅工作区', [[120.112, 30.291], [120.149, 30.291], [120.175, 30.290], [120.172, 30.330], [120.120, 30.334]]],
  ['504', '上城工作区', [[120.150, 30.228], [120.196, 30.234], [120.201, 30.258], [120.168, 30.261], [120.148, 30.262]]],
  ['505', '滨江工作区', [[120.154, 30.182], [120.214, 30.178], [120.222, 30.212], [120.190, 30.224], [120.158, 30.214]]],
].map(([spaceId, spaceName, corners]) => ({
  spaceId: spaceId as string,
  spaceName: spaceName as string,
  area: (corners as number[][]).map(([lng, lat]) => ({ lat: lat!, lng: lng! })),
}))

/** Account, its areas, those of them on duty. */
const teams: [string, string, string][] = [
  ['1002', '501,502,503,504,505', '501,502,503'],
  ['1003', '501,502,504', '501,502'],
  ['1004', '501,502,504', '501,502'],
  ['1005', '501,502,503,504,505', '501,502,503,504,505'],
  ['1007', '501,503', '501,503'],
  ['1008', '501,502,504', '501,504'],
  ['1009', '503,505', '503'],
  ['1010', '501,504,505', '501,504,505'],
  ['1011', '502,505', ''],
]

// Name, street, work area, business type, process node, customer's account, contact
const sites: [string, string, number, number, string, string, string][] = [
  ['锦绣便利店（武林店）', '下城区体育场路288号', 0, 1, '601', '1001', '陈美玲'],
  ['林记茶餐厅（延安路店）', '上城区延安路236号', 0, 2, '601', '1006', '林国栋'],
  ['林记茶餐厅（文三路店）', '西湖区文三路478号', 1, 2, '601', '1006', '林晓燕'],
  ['林记茶餐厅（江南大道店）', '滨江区江南大道588号', 4, 2, '601', '1006', '黄志明'],
  ['林记茶餐厅（大关店）', '拱墅区大关路96号', 2, 2, '602', '1006', '林晓燕'],
  ['周福珠宝（湖滨店）', '上城区平海路124号', 3, 3, '601', '', '周福生'],
  ['翠缘玉器行', '上城区河坊街171号', 3, 3, '601', '', '许翠兰'],
  ['康宁大药房（莫干山路店）', '拱墅区莫干山路789号', 2, 5, '601', '', '方卫东'],
  ['康宁大药房（教工路店）', '西湖区教工路155号', 1, 5, '601', '', '方卫东'],
  ['云杉服饰工作室', '下城区凤起路398号', 0, 4, '601', '', '何云杉'],
  ['老街口面馆', '上城区中山中路215号', 3, 2, '601', '', '沈长根'],
  ['每日鲜生活超市（古墩路店）', '西湖区古墩路701号', 1, 1, '601', '', '邵佳'],
  ['每日鲜生活超市（长河店）', '滨江区长河路351号', 4, 1, '601', '', '邵佳'],
  ['钱江律师事务所', '上城区庆春路118号嘉德广场12楼', 3, 6, '601', '', '蒋文博'],
  ['启明星少儿美术中心', '西湖区天目山路226号', 1, 6, '502', '', '俞静'],
  ['速达物流拱墅仓', '拱墅区石祥路59号3号库', 2, 7, '601', '', '鲁大勇'],
  ['西溪书房', '西湖区文二西路683号', 1, 4, '601', '', '叶书涵'],
  ['金禾烟酒商行', '拱墅区湖墅南路186号', 2, 1, '601', '', '金永康'],
  ['星光眼镜（西城店）', '西湖区丰潭路380号银泰城负一层B1-26号铺', 1, 4, '601', '', '徐莉'],
  ['滨江智造产业园一号门岗及配电房', '滨江区滨安路1180号', 4, 6, '601', '', '童建军'],
  ['阿强数码维修', '下城区教场路29号', 0, 4, '999', '', '吕强'],
  ['花间集花店', '上城区解放路85号', 3, 4, '601', '', '夏雨荷'],
  ['和睦社区卫生服务站', '拱墅区和睦路26号', 2, 5, '501', '', '杜海燕'],
  ['江边咖啡', '滨江区闻涛路1299号', 4, 2, '601', '', '顾晨'],
  ['锦绣便利店（朝晖店）', '下城区朝晖路179号', 0, 1, '401', '1001', '陈美玲'],
]

/** The one site whose order has no devices to check. */
const siteWithoutDevices = 23

// Name, street, work area, customer's account, contact: hosts that belong to no site
const homes: [string, string, number, string, string][] = [
  ['陈美玲家', '下城区朝晖六区38幢2单元501室', 0, '1001', '陈美玲'],
  ['罗先生住宅', '西湖区桂花城映霞苑7幢', 1, '', '罗永辉'],
  ['采荷三小门卫室', '上城区采荷路12号', 3, '', '汪校长'],
  ['白马湖画室', '滨江区白马湖路66号', 4, '', '冯小鱼'],
  ['半山临时工地', '拱墅区半山路210号', 2, '', '钟师傅'],
]

function placeIn({ area }: WorkArea, turn: number) {
  const middle = (key: 'lat' | 'lng') => area.reduce((sum, corner) => sum + corner[key], 0) / area.length
  const angle = turn * 2.4
  const reach = 0.003 + (turn % 6) * 0.0014
  return {
    x: (middle('lng') + Math.cos(angle) * reach * 1.15).toFixed(6),
    y: (middle('lat') + Math.sin(angle) * reach).toFixed(6),
  }
}

const phone = (turn: number) => `13${5 + (turn % 5)}${String(58127031 + turn * 1370417).slice(-8)}`

const equipment: [string, string, string, number][] = [
  ['DS-PWA32', '报警主机', '网络报警主机', 1],
  ['DS-PD2-D12', '红外探测器', '双鉴红外探测器', 3],
  ['DS-PD1-MC', '门磁', '卷帘门门磁', 2],
  ['DS-2CD3346', '摄像机', '400万半球摄像机', 2],
  ['DS-PDEB1', '紧急按钮', '有线紧急按钮', 1],
  ['DS-PS1-R', '声光警号', '室内声光警号', 1],
]

const cameraPlaces = ['收银台', '大门口', '仓库', '后门通道', '二楼走廊', '店堂全景']

export function seed() {
  const areas = workAreas()
  const areaOf = (place: number) => ({ workspaceId: areas[place]!.spaceId, workspaceName: areas[place]!.spaceName })

  const memberships: Membership[] = teams.flatMap(([accId, ids, duty]) => ids.split(',').map(id => ({
    spaceaccId: `${accId}${id}`,
    accId,
    workspaceId: id,
    workspaceName: areas.find(({ spaceId }) => spaceId === id)!.spaceName,
    accWorkspaceType: duty.split(',').includes(id) ? 1 : 0,
  })))

  const siteRecords = sites.map(([storeName, street, area, type, processNode, accId, storeContacts], turn): Site => {
    const { x, y } = placeIn(areas[area]!, turn)
    const opened = Number(processNode) > 600
    return {
      id: String(3001 + turn),
      storeNo: `HZ${String(2024001 + turn)}`,
      storeName,
      contractType: /（.+店）/.test(storeName) ? '1' : '0',
      processNode,
      storeType: String(type),
      storeAddress: `浙江省杭州市${street}`,
      storeGpsx: x,
      storeGpsy: y,
      storeTel: phone(turn),
      storeContacts,
      ...areaOf(area),
      openTime: opened ? daysFromNow(-700 + turn * 23, 10, turn) : '',
      contractEndTime: opened ? daysFromNow(turn % 8 === 7 ? -12 : 30 + turn * 17, 23, 59) : '',
      companyName: '安平安防服务有限公司',
      companyCode: 'AP301',
      warehouseId: '801',
      warehouseName: '杭州中心仓',
      isRent: turn % 3 === 1 ? 1 : 0,
      accId,
    }
  })

  const hosts: Host[] = []
  function addHost(userName: string, userAddress: string, area: number, accId: string, contact: string, site?: Site) {
    const turn = hosts.length
    const { x, y } = site ? { x: site.storeGpsx, y: site.storeGpsy } : placeIn(areas[area]!, turn + 3)
    const userArm = turn % 13 === 12 ? 2 : turn % 3 === 0 ? 1 : 0
    hosts.push({
      userId: String(20001 + turn),
      userPlatid: `5710${String(1001 + turn * 7)}`,
      userName,
      userAddress,
      userGpsx: x,
      userGpsy: y,
      userContactsname: contact,
      userContactsphone: site?.storeTel ?? phone(turn + 40),
      userContactsname2: turn % 4 === 3 ? '' : '值班室',
      userContactsphone2: turn % 4 === 3 ? '' : `0571-8${String(5120371 + turn * 3109)}`,
      ...areaOf(area),
      groupId: String(601 + area),
      storeNo: site?.storeNo ?? '',
      fileUrl: turn % 5 === 4 ? '' : `/kms/sample/防区图-${userName}.svg`,
      userArm,
      openState: { 401: '1', 501: '1', 602: '2', 999: '3' }[site?.processNode ?? ''] ?? '0',
      userPayment: turn % 9 === 8 ? 0 : 1,
      userOnline: turn % 11 === 10 ? 0 : 1,
      openTime: site ? site.openTime : daysFromNow(-400 + turn),
      accId,
      accName: { 1001: 'customer', 1006: 'owner' }[accId] ?? '',
      devId: String(40001 + turn),
      armTime: userArm === 2 ? '' : daysFromNow(-1 - (turn % 3), userArm ? 22 : 8, (turn * 7) % 60),
      armPerson: userArm === 2 ? '' : contact,
    })
  }
  siteRecords.forEach((site, turn) => {
    const area = sites[turn]![2]
    addHost(site.storeName, site.storeAddress, area, site.accId, site.storeContacts, site)
    if (turn % 5 < 2) addHost(`${site.storeName}仓库`, `${site.storeAddress}（后院）`, area, site.accId, site.storeContacts, site)
  })
  for (const [name, street, area, accId, contact] of homes) addHost(name, `浙江省杭州市${street}`, area, accId, contact)

  const siteDevices = siteRecords.flatMap((site, turn): SiteDevice[] => turn === siteWithoutDevices ? [] : equipment
    .filter((_, place) => place < 2 || (turn + place) % 4 !== 0)
    .map(([model, category, productName, quantity], place) => ({
      deviceId: `${site.id}${place + 1}`,
      storeNo: site.storeNo,
      model,
      deviceModel: model,
      category,
      warehouseCategoryName: ['安防设备', category],
      productName,
      productNo: `P${1000 + place * 11}`,
      quantity,
      newOrOld: (turn + place) % 5 === 4 ? '旧' : '新',
      isRent: site.isRent,
      isMain: category === '报警主机' ? 1 : 0,
      devPlantId: category === '报警主机' ? hosts.find(({ storeNo }) => storeNo === site.storeNo)!.userPlatid : '',
      serialNo: `SN${site.id}${place + 1}08`,
    })))

  const videoDevices: VideoDevice[] = []
  const channels: Channel[] = []
  hosts.forEach(({ userId, userName }, turn) => {
    if (turn % 7 === 6) return
    const recorder = turn % 3 === 0
    const device: VideoDevice = {
      id: String(50001 + turn),
      devId: String(50001 + turn),
      devPlatid: `J${String(38201754 + turn * 90713)}`,
      devName: turn % 6 === 5 ? '' : `${userName}${recorder ? '录像机' : '摄像机'}`,
      devtypeName: recorder ? '网络录像机' : '网络摄像机',
      devmodelName: recorder ? 'DS-7804N' : 'CS-C6N',
      userId,
      instdate: daysFromNow(-300 + turn),
      online: turn % 8 !== 7,
    }
    videoDevices.push(device)
    for (let number = 1; number <= (recorder ? 4 : 1); number++) channels.push({
      userId,
      devId: device.devId,
      devPlatid: device.devPlatid,
      channelNumber: two(number),
      channelName: cameraPlaces[(turn + number - 1) % cameraPlaces.length]!,
      online: device.online && number !== 4,
    })
  })

  return { workAreas: areas, memberships, sites: siteRecords, siteDevices, hosts, videoDevices, channels }
}
