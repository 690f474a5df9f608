/*
 * Answers the app's requests for its home page, the settings of an account and the newest app
 * version, all out of the state that `seed` sets up. The settings are kept as whole strings in
 * maps keyed by `accId`: a setter replaces the string, and the matching getter falls back to a
 * fixed default until one is stored. The version answer and the page at the end belong together,
 * since the page serves the download that the answer can point to.
 */
import { waitingCounts } from './documents'
import { unpaidOrders } from './payments/orders'
import type { Methods } from '../methods'
import type { Pages } from '../pages'

export const seed = () => ({
  homeConfiguration: {
    showOperationCenter: true,
    showStorefrontPostSale: true,
  },
  generalSettings: new Map<string, string>(),
  soundMethods: new Map<string, string>(),
  messageSettings: new Map<string, string>(),
  /** Raise `version` to have the update offered. */
  newestVersion: { version: '3.3.15', isfore: 0, content: '优化使用体验\n修复已知问题', url: '' },
})

export const methods: Methods = {
  basic_app_queryHomePageConfig: {
    // Counted anew for each request. `waitingCounts` is given the account, while `contractPay`
    // counts the unpaid orders of the whole state; standing last, it wins over a key of that name
    // from the spread.
    answer: (_, { state, account }) => ({
      ...state.homeConfiguration,
      todoCounts: { ...waitingCounts(state, account), contractPay: unpaidOrders(state).length },
    }),
  },

  account_api_getGeneralSettings: {
    answer: (_, { state, account }) => state.generalSettings.get(account.accId) ?? '0,1,0,1,1,5',
  },
  account_api_setGeneralSettings: {
    answer({ generalSettings }, { state, account }) {
      state.generalSettings.set(account.accId, String(generalSettings))
    },
  },

  account_app_querySoundMethod: {
    answer: (_, { state, account }) => ({ soundmethod: state.soundMethods.get(account.accId) ?? '1,0,0,0,0,0' }),
  },
  account_app_setSoundMethod: {
    answer({ accsoundmethod }, { state, account }) {
      state.soundMethods.set(account.accId, String(accsoundmethod))
    },
  },

  account_app_queryMsgParam: {
    answer: (_, { state, account }) => ({ msgparam: state.messageSettings.get(account.accId) ?? '1,1,1,1,1,1,1,1,1' }),
  },
  account_app_setMsgParam: {
    answer({ msgparam }, { state, account }) {
      state.messageSettings.set(account.accId, String(msgparam))
    },
  },

  file_api_checkVersion: {
    endpoint: 'either',
    // `||` lets an empty `url` fall back as well. The fallback is the key in `pages` with `/web`
    // before it, so the two have to change together.
    answer: (_, { state, address }) => ({ ...state.newestVersion, url: state.newestVersion.url || `${address}/web/app/newest.apk` }),
  },
}

export const pages: Pages = {
  /** A stand-in for the newest app: an empty archive, padded so that its download can be watched. */
  '/app/newest.apk': () => ({
    type: 'application/vnd.android.package-archive',
    body: Buffer.concat([Buffer.from('PK\x03\x04'), Buffer.alloc(600_000, 7), Buffer.from('PK\x05\x06'), Buffer.alloc(18)]),
  }),
}
