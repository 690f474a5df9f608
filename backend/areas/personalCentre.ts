/*
 * Lets an account holder see their panels, set a reminder time, choose the main panel, and change
 * phone number or password. Panel requests use the signed-in account and look panels up through
 * panelsOf, while the two account requests identify the account by id and current password through
 * provenAccount.
 */
import { setPassword, type Account } from './accounts'
import type { State } from '../areas'
import { hostsOwnedBy } from './hosts'
import { refuse, type Methods } from '../methods'

export const seed = () => ({
  /** When a customer wants to hear that a panel is not armed, by the panel's id. */
  remindTimes: new Map<string, string>(),
})

/**
 * Panels without a stored reminder time get an empty one.
 */
const panelsOf = (state: State, account: Account) =>
  hostsOwnedBy(state, account.accId).map(({ userId, userName, userPlatid, devId }) => ({
    userId, devId, devName: userName, devPlatid: userPlatid, devRemindTime: state.remindTimes.get(devId) ?? '',
  }))

/**
 * Searches only the account's own panels, so a panel of someone else is answered like one that
 * does not exist.
 */
const findPanel = (state: State, account: Account, devId: unknown) =>
  panelsOf(state, account).find((panel) => panel.devId === String(devId)) ?? refuse(404, '设备不存在')

/** These two go to the address without a login: the password says who it is. */
function provenAccount(state: State, accid: unknown, password: unknown) {
  // An unknown account and a wrong password end in the same refusal.
  const account = state.accounts.find(({ accId }) => accId === String(accid))
  return account && state.passwords.get(account.accId) === password ? account : refuse(1005, '原密码错误')
}

export const methods: Methods = {
  userapp_api_getUserAlarmDevices: {
    answer: (_, { state, account }) => ({ list: panelsOf(state, account) }),
  },
  userapp_api_modifyDeviceRemindTime: {
    answer({ devId, remindTime }, { state, account }) {
      state.remindTimes.set(findPanel(state, account, devId).devId, String(remindTime ?? ''))
    },
  },

  user_api_getMainDeviceByAccId: {
    answer: (_, { state, account }) => ({ deviceinfo: panelsOf(state, account) }),
  },
  user_api_changeMainDevice: {
    answer({ deviceid }, { state, account }) {
      account.currMainDeviceid = findPanel(state, account, deviceid).devId
    },
  },

  account_api_modifyPhoneNum: {
    endpoint: 'uncheck',
    answer({ accid, password, phone }, { state }) {
      const account = provenAccount(state, accid, password)
      // The new number must have passed its code check beforehand.
      if (!state.codes.get(String(phone))?.checked) refuse(2002, '请先验证手机号')
      if (state.accounts.some(({ accPhone }) => accPhone === String(phone))) refuse(2004, '该手机号已注册')
      // Used up only after the checks above, so a refusal keeps the verification for another try.
      state.codes.delete(String(phone))
      account.accPhone = String(phone)
    },
  },
  account_api_modifyPassword: {
    endpoint: 'uncheck',
    answer({ accid, oldpwd, newpwd }, { state }) {
      const { accId } = provenAccount(state, accid, oldpwd)
      setPassword(state, accId, newpwd)
    },
  },
}
