/*
 * Registers accounts and resets passwords, both confirmed by a code sent to a phone. `sendCode`
 * keeps one code per phone in `state.codes`, and `checkCode` compares it without using it up. That
 * lets the app check a code in one request and send the same code again with the registration or
 * the new password, which then deletes it. The checks rely on `refuse` ending the answer, so
 * nothing after a refusal runs.
 */
import { randomInt } from 'node:crypto'
import { setPassword } from './accounts'
import type { State } from '../areas'
import { refuse, type Methods } from '../methods'

const lasts = 30 * 60_000

export const seed = () => ({
  /** The code last sent to each phone. */
  codes: new Map<string, { code: string; until: number; checked?: boolean }>(),
})

/** Short messages appear on the console. */
export function sendCode(state: State, phone: unknown, now: Date) {
  // The upper bound of `randomInt` is exclusive, so this gives 100000 to 999999: six digits with
  // no leading zero to lose.
  const code = String(randomInt(100_000, 1_000_000))
  // A second request replaces the first code, which stops working at once.
  state.codes.set(String(phone), { code, until: now.getTime() + lasts })
  console.info(`短信 ${phone}：验证码 ${code}`)
}

/** Ends with a refusal unless this code was sent to the phone within the last half hour. */
export function checkCode(state: State, phone: unknown, code: unknown, now: Date) {
  const sent = state.codes.get(String(phone))
  if (!sent || sent.code !== String(code) || sent.until < now.getTime()) refuse(2002, '验证码错误或已过期')
  sent.checked = true
}

const ofPhone = (state: State, phone: unknown) => state.accounts.find(({ accPhone }) => accPhone === String(phone))

export const methods: Methods = {
  account_api_getAccountByAccountPhone: {
    endpoint: 'either',
    answer({ phone }, { state }) {
      const account = ofPhone(state, phone) ?? refuse(2001, '该手机号未注册')
      return { accId: account.accId }
    },
  },

  account_api_verifyCode: {
    endpoint: 'either',
    answer({ phone }, { state, now }) {
      if (!/^1\d{10}$/.test(String(phone))) refuse(400, '手机号格式错误')
      sendCode(state, phone, now)
    },
  },

  account_api_checkVeifyCode: {
    endpoint: 'either',
    answer({ phone, verifycode }, { state, now }) {
      checkCode(state, phone, verifycode, now)
    },
  },

  account_api_forgetPassword: {
    endpoint: 'uncheck',
    answer({ accid, newpwd, verifycode }, { state, now }) {
      // The account comes first because the code is looked up under its stored phone, not under a
      // number from the request.
      const account = state.accounts.find(({ accId }) => accId === String(accid)) ?? refuse(2001, '账号不存在')
      checkCode(state, account.accPhone, verifycode, now)
      // Deleted after the check, so the code cannot set another password.
      state.codes.delete(account.accPhone)
      setPassword(state, account.accId, newpwd)
    },
  },

  account_api_registAccount: {
    endpoint: 'uncheck',
    answer({ accountname, phone, password, verifycode }, { state, now }) {
      const name = String(accountname)
      if (!/^\w{6,}$/.test(name)) refuse(400, '帐号名须为字母、数字和下划线的组合，最短6位')
      if (state.accounts.some(({ accName }) => accName === name)) refuse(2003, '帐号名已被使用')
      if (ofPhone(state, phone)) refuse(2004, '该手机号已注册')
      // Comes after the checks of name and phone: a refusal there leaves the code in place for
      // another try.
      checkCode(state, phone, verifycode, now)
      state.codes.delete(String(phone))
      // One above the highest number in use: with 1001 and 1006 the next is 1007. The ids have to
      // be numeric, or the result is NaN.
      const accId = String(Math.max(...state.accounts.map((account) => Number(account.accId))) + 1)
      // The first account of type 1 serves as the template. A field that is not overridden below
      // is carried over from it, so a new personal field of `Account` needs its own line here.
      state.accounts.push({
        ...state.accounts.find(({ accType }) => accType === 1)!,
        accId,
        accName: name,
        accPhone: String(phone),
        ainfoRealname: '',
        ainfoNickname: name,
        ainfoSex: '',
        fileUrl: '',
        right: '',
      })
      state.passwords.set(accId, String(password))
    },
  },

  /** Tells a phone that looks for its server where the server and its pictures are. */
  visitorapp_api_ipeffective: {
    endpoint: 'uncheck',
    answer: (_, { address }) => ({ xitangServerIP: address, picServerIP: address }),
  },
}
