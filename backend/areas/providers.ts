/*
 * Answers the search for service providers, their evaluations and an account's application to one
 * of them. The providers are computed once, at load, from fixed tables, while applications and
 * evaluations live in the state that `seed` builds. Applications are keyed by account, so there is
 * at most one each: applying needs the place to be free, resubmitting needs it taken, terminating
 * overwrites it and cancelling empties it.
 */
import type { State } from '../areas'
import { holds, pageOf, refuse, timeText, type Methods, type Params } from '../methods'

interface Application {
  applyType: number
  applyStatus: number
  servicespId: string
  applyReason: string
  applyContent: Record<string, string>
}

const services = ['联网报警', '视频监控', '人防巡逻', '消防维保', '门禁考勤', '电子巡检', '设备租赁', '系统集成'].map((serviceName, place) => ({ serviceId: String(place + 1), serviceName }))

const names: [string, string, string][] = [
  ['安平安防服务有限公司', 'AP01', '杭州市上城区延安路 200 号'],
  ['钱江联网报警中心', 'QJ07', '杭州市滨江区江南大道 588 号'],
  ['西溪卫士安防科技', 'XX12', '杭州市西湖区文二西路 712 号'],
  ['运河保安服务集团', 'YH03', '杭州市拱墅区湖墅南路 260 号'],
  ['临平平安守护安全技术服务有限责任公司', 'LP21', '杭州市临平区南苑街道迎宾路 501 号'],
  ['萧然智慧安防', 'XR09', '杭州市萧山区市心中路 819 号'],
]

/**
 * The six names are gone through round after round, and each round adds another branch. Place 13
 * takes the second name in round 2, which gives the third branch entry, the code QJ072 and the id
 * 314; round 0 adds nothing to name or code.
 */
const providers = Array.from({ length: 34 }, (_, place) => {
  const [name, code, address] = names[place % names.length]
  const round = Math.floor(place / names.length)
  const branch = ['', '城东分公司', '下沙分公司', '之江分公司', '余杭分公司', '富阳分公司'][round]
  // Remainders vary the values without chance, so they are alike at each start. Levels stay within
  // 7 to 10, the longitude moves by at most 0.16 and the latitude by at most 0.105, and each
  // provider offers four of the eight services.
  return {
    servicespId: String(301 + place),
    servicespName: name + branch,
    servicespCode: code + (round || ''),
    servicespAddress: address,
    servicespPhone: `0571880${String(12345 + place * 317)}`,
    accEmail: `service${place + 1}@anfang.example`,
    servicespLevel: (place * 7) % 4 + 7,
    servicespScope: '杭州市区及周边',
    servicespNote: '24 小时接警，专业队伍就近出警，设备终身维护。',
    servicespGpsx: Number((120.1551 + ((place * 37) % 41 - 20) * 0.008).toFixed(6)),
    servicespGpsy: Number((30.2741 + ((place * 23) % 31 - 15) * 0.007).toFixed(6)),
    services: services.filter((_, kind) => (place + kind * 3) % 4 < 2),
  }
})

/**
 * The fifteen evaluations are built newest first: the month falls from 11 to 7 with the text, the
 * day from 24 to 8 with the person. New ones are put in front, so the list needs no sorting when
 * it is paged.
 */
export const seed = () => ({
  /** One application to a provider for each account. */
  applications: new Map<string, Application>(),
  evaluations: ['响应很快，十分钟就到现场了。', '安装师傅很专业，讲解也耐心。', '夜里误报也有人电话确认，放心。'].flatMap((evaluantionContent, place) =>
    ['陈美玲', '林国栋', '何云杉', '夏雨荷', '沈长根'].map((person, turn) => ({
      servicespId: '301',
      headPortraitUrl: `/kms/sample/portrait-${person}.svg`,
      accLoginname: person,
      evaluantionDatetime: `2026-${String(11 - place * 2).padStart(2, '0')}-${String(24 - turn * 4).padStart(2, '0')} 1${turn}:2${place}:08`,
      evaluantionContent,
    }))),
})

const providerOf = (id: unknown) => providers.find(({ servicespId }) => servicespId === String(id)) ?? refuse(404, '服务商不存在')
/**
 * Good only for comparing, as it is in degrees; a longitude difference of 0.01 counts as 0.0086.
 * Without coordinates it is NaN, which `sort` treats as equal, so the providers keep their order.
 */
const distance = (params: Params, { servicespGpsx, servicespGpsy }: (typeof providers)[number]) =>
  Math.hypot((servicespGpsx - Number(params.gpsx)) * 0.86, servicespGpsy - Number(params.gpsy))

/**
 * The provider is looked up first, so an unknown one ends in a 404 and leaves an earlier
 * application untouched. `set` replaces the whole entry, which puts `applyStatus` back to 1.
 */
function apply(state: State, accId: string, params: Params, content: Record<string, string>) {
  const { servicespId } = providerOf(params.servicespid)
  state.applications.set(accId, { applyType: 2, applyStatus: 1, servicespId, applyReason: '', applyContent: content })
}

export const methods: Methods = {
  serversp_api_searchServerspByCondition: {
    answer(params) {
      // Empty parts are dropped, so a missing `service` gives an empty list and `every` lets each
      // provider through. Several names, split by commas, must all be offered.
      const wanted = String(params.service ?? '').split(',').filter(Boolean)
      // `filter` makes a new array, so sorting it does not reorder the shared `providers`.
      const found = providers
        .filter(({ servicespName, services: offered }) => holds(params.keyword, servicespName)
          && wanted.every((name) => offered.some(({ serviceName }) => serviceName === name)))
        .sort((one, other) => params.sorttype === '2' ? other.servicespLevel - one.servicespLevel : distance(params, one) - distance(params, other))
      return { map: { result: pageOf(found, params.start, params.limit) }, page: { countSize: found.length } }
    },
  },
  server_api_findServers: { answer: () => ({ map: { result: services } }) },
  servicesp_api_searchServerspByServicespId: { answer: ({ servicespid }) => providerOf(servicespid) },
  servicesp_api_searchServerspEvaluation: {
    answer: ({ servicespid, start, limit }, { state }) => ({
      map: { result: pageOf(state.evaluations.filter(({ servicespId }) => servicespId === String(servicespid)), start, limit) },
    }),
  },
  servicesp_api_submitServerspEvaluation: {
    answer({ servicespid, accountnickname, content }, { state, account, now }) {
      state.evaluations.unshift({
        servicespId: String(servicespid), headPortraitUrl: account.fileUrl, accLoginname: String(accountnickname), evaluantionDatetime: timeText(now), evaluantionContent: String(content),
      })
    },
  },

  servicesp_api_applyServerspStatus: { answer: (_, { state, account }) => state.applications.get(account.accId) ?? refuse(2002, '没有申请记录') },
  servicesp_api_addServicesp: {
    answer(params, { state, account }) {
      if (state.applications.has(account.accId)) refuse(2003, '您已提交过申请')
      apply(state, account.accId, params, { typeUser: '1', realName: params.realname, num: params.idcard, cellphone: params.phone, userplid: params.userplid, remark: params.remark })
    },
  },
  service_api_reSubmit: {
    answer(params, { state, account }) {
      if (!state.applications.has(account.accId)) refuse(2002, '没有申请记录')
      // The first application reads `idcard` and `phone`, this one `num` and `cellphone`; both end
      // up under the same keys of `applyContent`.
      const { typeUser, realname, num, cellphone, userplid, remark } = params
      apply(state, account.accId, params, { typeUser, realName: realname, num, cellphone, userplid, remark })
    },
  },
  servicesp_api_cancelServersp: {
    answer(_, { state, account }) {
      // `delete` returns false when there was no entry, so one call both tests and cancels.
      if (!state.applications.delete(account.accId)) refuse(2002, '没有申请记录')
    },
  },
  servicesp_api_terminateServersp: {
    answer({ servicespid }, { state, account }) {
      const { servicespId } = providerOf(servicespid)
      // This needs no earlier application and replaces one if it exists. The entry then blocks a
      // new application with 2003 until it is cancelled.
      state.applications.set(account.accId, { applyType: 5, applyStatus: 1, servicespId, applyReason: '', applyContent: {} })
    },
  },
}
