/*
 * Keeps the accounts, their passwords and their logins, and answers sign-in, sign-out, push
 * registration and profile requests. The seed derives full account records from a short table of
 * samples. A successful sign-in stores a Login under a random token in state.logins, and later
 * calls receive that same object as the visit's login. Other areas use the exported helpers to
 * find accounts, test rights and change passwords.
 */
import { randomUUID } from 'node:crypto'
import type { State } from '../areas'
import { day, refuse, wholeReply, type Methods } from '../methods'
import { settings } from '../environment'
import { digest } from '../signature'

export interface Account {
  accId: string
  /** 0 office, 1 customer, 2 patrol, 3 dispatch, 4 customer with the staff tabs */
  accType: number
  accName: string
  accPhone: string
  accEmapLevel: number
  accLocusId: string
  accOnjob: number
  accLogintype: number
  servicespId: string
  servicespName: string
  servicespYS7AppKey2: string
  ainfoRealname: string
  ainfoNickname: string
  ainfoSex: string
  ainfoHeadportraitid: string
  /** the account of a customer's safety officer */
  ainfoSafetymanid: string
  idCard: string
  fileUrl: string
  right: string
  currMainDeviceid: string
  gps_x: string
  gps_y: string
}

export interface Login {
  accId: string
  pushId: string
  /**
   * Expiry in milliseconds since the epoch: the moment of sign-in plus loginLasts.
   */
  until: number
}

export const samplePassword = '123456a'

const orderRights = '5104,5204,5304,5404,5504'
const deviceRights = '2004,2005,2007,2008'
const operationsRights = '250411,250412,25012'

interface Sample {
  id: string
  kind: number
  name: string
  person: string
  right: string
  shows: string
}

export const sampleAccounts: Sample[] = [
  { id: '1001', kind: 1, name: 'customer', person: '陈美玲', right: '2008', shows: '客户：首页、联防圈、应用中心、个人中心' },
  { id: '1002', kind: 0, name: 'office', person: '周建国', right: `${orderRights},${deviceRights},${operationsRights}`, shows: '平台管理员：与客户相同的标签栏' },
  { id: '1003', kind: 2, name: 'manager', person: '李志强', right: `${orderRights},${deviceRights},${operationsRights}`, shows: '服务人员：含运营中心' },
  { id: '1004', kind: 2, name: 'patrol', person: '王小军', right: `${orderRights},2004,2008`, shows: '巡逻员：无运营中心' },
  { id: '1005', kind: 3, name: 'dispatcher', person: '赵雅琴', right: `${orderRights},${deviceRights},25012`, shows: '调度员：无运营中心' },
  { id: '1006', kind: 4, name: 'owner', person: '林国栋', right: '2008,250411', shows: '连锁客户：服务人员的标签栏' },
  { id: '1007', kind: 2, name: 'sunwei', person: '孙伟', right: `${orderRights},2004`, shows: '工程人员' },
  { id: '1008', kind: 2, name: 'qianlin', person: '钱琳', right: `${orderRights},2004`, shows: '维修人员' },
  { id: '1009', kind: 2, name: 'wuhao', person: '吴浩', right: `${orderRights},2004`, shows: '巡检人员' },
  { id: '1010', kind: 2, name: 'zhengyu', person: '郑宇', right: `${orderRights},2004`, shows: '处警人员' },
  { id: '1011', kind: 2, name: 'ouyang', person: '欧阳若兰', right: `${orderRights},2004`, shows: '业务人员，离岗' },
  { id: '1012', kind: 1, name: 'newcomer', person: '', right: '', shows: '刚注册的客户：没有主机，资料未填' },
]

/**
 * Fills a whole record from a sample row. The person && guards leave phone, provider, sex and
 * portrait empty for a row without a person, such as newcomer. Coordinates scatter by place in the
 * table: place 0 gives gps_x 120.1551 - 5 * 0.006 = 120.125100.
 */
function accountOf({ id, kind, name, person, right }: Sample, place: number): Account {
  return {
    accId: id,
    accType: kind,
    accName: name,
    accPhone: person && `138571${id}${place % 10}`,
    accEmapLevel: kind === 1 || kind === 4 ? 0 : 1,
    accLocusId: kind === 2 ? `70${id}` : '',
    accOnjob: name === 'ouyang' ? 0 : 1,
    accLogintype: 1,
    servicespId: person && '301',
    servicespName: person && '安平安防服务有限公司',
    servicespYS7AppKey2: 'sample-video-key',
    ainfoRealname: person,
    ainfoNickname: person.slice(-2),
    ainfoSex: person && ('陈赵钱欧'.includes(person[0]) ? '女' : '男'),
    ainfoHeadportraitid: '',
    ainfoSafetymanid: kind === 1 || kind === 4 ? '1004' : '',
    idCard: '',
    fileUrl: person && `/kms/sample/portrait-${person}.svg`,
    right,
    currMainDeviceid: '',
    gps_x: (120.1551 + ((place * 7) % 11 - 5) * 0.006).toFixed(6),
    gps_y: (30.2741 + ((place * 5) % 11 - 5) * 0.005).toFixed(6),
  }
}

/**
 * loginLasts is part of the state and is read at sign-in, so a changed value affects later logins
 * and not those already stored.
 */
export const seed = () => ({
  accounts: sampleAccounts.map(accountOf),
  passwords: new Map(sampleAccounts.map(({ id }) => [id, digest(samplePassword)])),
  logins: new Map<string, Login>(),
  loginLasts: 30 * day,
})

/** Takes an account id or an account name. */
export const findAccount = (state: State, key: unknown) =>
  state.accounts.find((account) => account.accId === String(key) || account.accName === key)

export const isCustomer = ({ accType }: Account) => accType === 1 || accType === 4
/**
 * Customers leave through refuse; for staff it returns undefined, so it stands as a bare statement
 * ahead of the guarded work.
 */
export const staffOnly = (account: Account) => void (isCustomer(account) && refuse(403, '没有权限'))
/**
 * Splits before comparing, so a code has to match whole: '2008,250411' has the right 250411 but
 * not 2504.
 */
export const hasRight = ({ right }: Account, code: string) => right.split(',').includes(code)

/** A new password ends every login of the account. */
export function setPassword(state: State, accId: string, password: unknown) {
  // Stored as given, without a digest. It must already be in the form that clients send as accpwd,
  // which for the samples is digest(samplePassword).
  state.passwords.set(accId, String(password))
  // A Map allows deleting the current key during iteration, so no copy of the logins is needed.
  for (const [token, login] of state.logins) if (login.accId === accId) state.logins.delete(token)
}

/** A phone rings for the account that signed in on it last. */
function claimPhone(state: State, login: Login, pushId: string) {
  // Without an id the login keeps the pushId it had.
  if (!pushId) return
  // Clearing comes before setting, because the login may itself be in the map with this id and
  // would otherwise lose it again.
  for (const other of state.logins.values()) if (other.pushId === pushId) other.pushId = ''
  login.pushId = pushId
}

export const methods: Methods = {
  account_api_login: {
    endpoint: 'uncheck',
    answer({ accname, accpwd, appkey, appsecret, pushid }, { state, now }) {
      if (appkey !== settings.appKey || appsecret !== settings.loginSecret) refuse(1001, '应用标识错误')
      // A name match wins over a phone match. The accPhone test keeps an account without a phone
      // from being found by an empty accname.
      const account = state.accounts.find(({ accName }) => accName === accname) ?? state.accounts.find(({ accPhone }) => accPhone && accPhone === accname)
      // An unknown account and a wrong password get the same reply, so the caller cannot tell
      // which it was.
      if (!account || state.passwords.get(account.accId) !== accpwd) refuse(1005, '账号或密码错误')
      const accesstoken = randomUUID().replaceAll('-', '')
      const login: Login = { accId: account.accId, pushId: '', until: now.getTime() + state.loginLasts }
      claimPhone(state, login, String(pushid ?? ''))
      state.logins.set(accesstoken, login)
      return wholeReply({ data: account, accesstoken })
    },
  },

  account_api_logout: {
    endpoint: 'unchecktoken',
    answer(_, { state, login }) {
      // The map is keyed by token but the visit carries the Login object, so the entry is found by
      // identity. Without a login nothing matches and the call still succeeds.
      for (const [token, other] of state.logins) if (other === login) state.logins.delete(token)
    },
  },

  account_app_pushId: {
    endpoint: 'unchecktoken',
    answer({ pushid }, { state, login }) {
      if (!login) refuse(1002, '登录已失效')
      claimPhone(state, login, String(pushid ?? ''))
    },
  },

  account_api_getAccountInfo: {
    answer({ accid }, { state }) {
      // Only the first id of a comma-separated list counts: '1003,1004' answers for 1003.
      const first = String(accid ?? '').split(',')[0]
      return state.accounts.find(({ accId }) => accId === first) ?? refuse(404, '账号不存在')
    },
  },

  account_api_modifyAccount: {
    answer({ realname, cardid, sex, nickname, headportraitid, url }, { account }) {
      // Fields that are absent keep their value through ??, whereas an empty string overwrites it,
      // so a client can clear a field.
      Object.assign(account, {
        ainfoRealname: realname ?? account.ainfoRealname,
        idCard: cardid ?? account.idCard,
        ainfoSex: sex ?? account.ainfoSex,
        ainfoNickname: nickname ?? account.ainfoNickname,
        ainfoHeadportraitid: headportraitid ?? account.ainfoHeadportraitid,
        fileUrl: url ?? account.fileUrl,
      })
    },
  },
}
