/*
 * Builds the home screen for visitors, customers and staff: scenes, shortcuts, banners and
 * notices, along with pictures for them. The shortcuts table feeds most of it: offeredTo narrows
 * it to what an account may use, chosenBy applies the saved choice, and shortcutRecord gives the
 * form that is sent. The pages draw icons and public banners from the same tables that the answers
 * name them by, so a name must change on both sides. A saved choice lives in state.chosenShortcuts
 * and is checked against the offer when it is read.
 */
import { createRequire } from 'node:module'
import { hasRight, isCustomer, type Account } from './accounts'
import type { State } from '../areas'
import { goOn, inOrderOf } from './arming'
import { channelRecord, channelsOf, hostsOwnedBy, hostsSeenBy } from './hosts'
import { svg } from '../http'
import { samplePicture } from '../pictures'
import { refuse, timeText, type Methods, type Visit } from '../methods'
import { orderNotices } from './orders'
import type { Pages } from '../pages'

// Id, name, icon code, icon, colour; then the web page of those that are no screen of the app.
const shortcuts: [string, string, string, string, string, string?][] = [
  ['0', '业务工单', 'ywpd', 'briefcase', '#288eff'],
  ['1', '处警工单', 'cjgd', 'urgent', '#e5484d'],
  ['2', '工程工单', 'gcpd', 'building-community', '#7a6ff0'],
  ['3', '维修工单', 'wxgd', 'tool', '#d97200'],
  ['4', '巡检工单', 'xjpd', 'clipboard-check', '#14955a'],
  ['17', '派单应用', 'pdyy', 'send', '#288eff'],
  ['18', '派单历史', 'pdls', 'history', '#5b6b80'],
  ['5', '用户列表', 'yh', 'address-book', '#1593a6'],
  ['19', '报警历史', 'bjls', 'bell-ringing', '#e5484d'],
  ['20', '视频应用', 'spyy', 'device-cctv', '#1593a6'],
  ['21', '回控应用', 'hk', 'shield-lock', '#14955a'],
  ['22', '设备管理', 'sbgl', 'cpu', '#5b6b80'],
  ['31', '报修', 'bx', 'message-report', '#d97200', '/bxformapp/userRepaireServiceMain?isrefresh=yes'],
  ['32', '联防圈', 'lfq', 'users-group', '#288eff', '/defenseCircleapp/homePage'],
]
/**
 * Tells which shortcuts customers get, not their order; offeredTo keeps the order of the table.
 */
const customerShortcuts = ['21', '20', '19', '31', '32', '22']
/**
 * The scene ids sent to the app. Saving shortcuts compares with the first one as text, so a number
 * 12 would be refused.
 */
const scenes = { shortcuts: '12', host: '16', video: '14' }

/**
 * An account without an entry gets the default choice, while a saved empty list counts as a choice
 * and leaves the screen without shortcuts.
 */
export const seed = () => ({
  /** The shortcuts that an account has put on its home screen, in its order. */
  chosenShortcuts: new Map<string, string[]>(),
})

function offeredTo(account: Account) {
  // Shortcut id to the right it needs. Ids that are not listed here are open to all staff.
  const orders: Record<string, string> = { 0: '5104', 1: '5304', 2: '5204', 3: '5404', 4: '5504' }
  return shortcuts.filter(([id]) => isCustomer(account) ? customerShortcuts.includes(id) : !orders[id] || hasRight(account, orders[id]))
}

/**
 * A shortcut with a web page gets shortcutsIsh5 '0' and its address, the others '1' and an empty
 * address. The two bare commas skip the icon and the colour, which matter for drawing alone.
 */
const shortcutRecord = ([shortcutsId, shortcutsName, code, , , page]: (typeof shortcuts)[number]) => ({
  shortcutsId,
  shortcutsName,
  shortcutsIcon: `/web/shortcuts/${code}@3x.png`,
  shortcutsIsh5: page ? '0' : '1',
  shortcutsUrl: page ?? '',
  shortcutsType: '1',
  shortcutsCreatetime: '2023-03-01 09:00:00',
  shortcutsNewurl: '',
  shortcutsNewendtime: '',
})

function chosenBy(state: State, account: Account) {
  const offered = offeredTo(account)
  // The default is the head of the offer: 19, 20, 21 and 22 for a customer, the first nine for
  // staff.
  const ids = state.chosenShortcuts.get(account.accId) ?? offered.slice(0, isCustomer(account) ? 4 : 9).map(([id]) => id)
  // Going through the ids first keeps the account's own order. An id that is unknown or no longer
  // offered finds no match and drops out, so a lost right takes effect without touching the saved
  // list.
  return ids.flatMap((id) => offered.filter((shortcut) => shortcut[0] === id)).map(shortcutRecord)
}

/** Some of these calls come to the open endpoint, yet all carry the login. */
const accountOf = ({ account }: Visit) => account ?? refuse(1002, '登录已失效，请重新登录')

function ownScenes(state: State, { accId }: Account, now: Date) {
  // goOn runs for the hosts before they are read below, so the arm state and time in the answer
  // are those it leaves behind.
  for (const { devId } of hostsOwnedBy(state, accId)) goOn(state, devId, now)
  const hosts = inOrderOf(state, accId, hostsOwnedBy(state, accId))
  const channels = channelsOf(state, ...hosts.map(({ userId }) => userId))
  // A scene without hosts or channels is left out altogether. The first host in the account's
  // order lends its name to the host scene.
  return [
    ...(hosts.length ? [{
      sceneId: scenes.host, sceneType: 6, sceneShowname: hosts[0].userName, sceneIcon: '/web/shortcuts/hk@3x.png',
      sceneContent: { list: hosts.map(({ devId, userArm, armTime, userId, userName }) =>
        ({ dev_id: devId, dev_arm: userArm, operation_date: armTime, user_id: userId, dev_name: userName })) },
    }] : []),
    ...(channels.length ? [{
      sceneId: scenes.video, sceneType: 4, sceneShowname: '我的视频', sceneIcon: '/web/shortcuts/spyy@3x.png',
      sceneContent: { list: channels.map(channelRecord) },
    }] : []),
  ]
}

const publicShortcuts = ['21', '20', '19', '31', '32', '22', '0', '3', '17']
/**
 * Second file names for three icon codes, served by the pages below next to the plain code.
 */
const applicationPictures: Record<string, string> = { ywpd: 'ywgd', gcpd: 'gcgd', xjpd: 'xjgd' }
const publicBanners = ['全天守护，安心生活', '报警视频巡逻，一手掌握']
/** Pictures that people without a login get under a name of their own. */
const publicPictures: Record<string, string> = { 19: '报警历史', 20: '视频应用', 21: '回控', 22: '设备管理' }

export const methods: Methods = {
  sceneconfig_api_getnotloggedinfo: {
    endpoint: 'uncheck',
    // Six scenes with ids 1 to 6 and types 0 to 5. The first carries the shortcuts and the last
    // the banners; those between have empty content, since spreading false adds nothing.
    answer: () => Array.from({ length: 6 }, (_, place) => ({
      sceneId: String(place + 1),
      sceneType: place,
      sceneContent: {
        ...(place === 0 && {
          shortcutsList: shortcuts.filter(([id]) => publicShortcuts.includes(id)).map(shortcutRecord).map((record) => {
            // Four shortcuts point to a picture under another name here; the pages serve the same
            // drawing under both names.
            const name = publicPictures[record.shortcutsId]
            return name ? { ...record, shortcutsIcon: `/web/shortcuts/${name}@3x.png` } : record
          }),
        }),
        ...(place === 5 && { banner: publicBanners.map((_, turn) => ({ bannerurl: `/banners/${turn + 1}.svg` })) }),
      },
    })),
  },

  sceneconfig_api_getsceneconfig: {
    endpoint: 'either',
    answer(_, visit) {
      const account = accountOf(visit)
      // The scenes of own hosts and videos come before the shortcuts, and just for accounts of
      // accType 1.
      return [
        ...(account.accType === 1 ? ownScenes(visit.state, account, visit.now) : []),
        {
          sceneId: scenes.shortcuts, sceneType: 0, sceneShowname: '快捷功能', sceneIcon: '',
          sceneContent: { shortcutsList: chosenBy(visit.state, account) },
        },
      ]
    },
  },

  sceneconfig_api_getshortcutslistconfig: {
    endpoint: 'either',
    answer: (_, visit) => ({ sceneShortcutsList: offeredTo(accountOf(visit)).map(shortcutRecord) }),
  },

  sceneconfig_api_saveshortcutsconfig: {
    endpoint: 'either',
    answer({ shortcutsjson }, visit) {
      // The choice arrives as JSON in base64. Text that is no valid JSON throws here, before
      // anything is saved.
      const choice = JSON.parse(Buffer.from(String(shortcutsjson), 'base64').toString())
      if (choice.sceneid !== scenes.shortcuts) refuse(404, '场景不存在')
      // The order of the ids is kept: '21,20' is stored as 21, then 20. Without the filter an
      // empty text would be stored as one empty id instead of an empty list.
      visit.state.chosenShortcuts.set(accountOf(visit).accId, String(choice.shortcutsids).split(',').filter(Boolean))
    },
  },

  file_api_downloadBanner: {
    answer: (_, { account }) => ({
      banner: (isCustomer(account) ? ['安心打烊，全天守护', '远程布防，一键完成'] : ['快速响应，守护平安', '规范巡检，防患未然'])
        .map((text) => ({ fileUrl: `/kms/sample/banner-${text}.svg` })),
    }),
  },

  form_api_homePageFormNotice: {
    answer: (_, { state, account, now }) => {
      const watched = hostsSeenBy(state, account)
      // The first host that is disarmed and has openState '0' makes the one reminder. Hosts that a
      // stop document set to '2' or '3' are passed over.
      const unarmed = watched.find(({ userArm, openState }) => userArm === 0 && openState === '0')
      const reminders = unarmed
        ? [{ dopeType: '9', userNameAndAddress: `${unarmed.userName} ${unarmed.userAddress}`, createTime: timeText(now), formNumber: 0, devid: unarmed.devId }]
        : []
      return [...orderNotices(state, account), ...reminders]
    },
  },

  account_api_updateGpsByAccid: {
    answer({ gpsx, gpsy }, { account }) {
      account.gps_x = String(gpsx)
      account.gps_y = String(gpsy)
    },
  },
}

/**
 * An ES module has no require of its own. This one reads the icon set when the first icon is drawn
 * and takes it from the module cache after that.
 */
const load = createRequire(import.meta.url)

function drawShortcut(icon: string, colour: string) {
  // The icon name must exist in the set, or taking its body throws when the picture is asked for.
  const { body } = load('@iconify-json/tabler/icons.json').icons[icon]
  // A tabler icon is 24 units wide: scaled by 1.0833 it measures 26, and the shift of 11 leaves
  // equal margins in the 48 unit square. The colour on the group reaches the strokes through
  // currentColor.
  return svg(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48" width="144" height="144">`
    + `<rect width="48" height="48" rx="15" fill="${colour}"/><g transform="translate(11 11) scale(1.0833)" color="#fff">${body}</g></svg>`)
}

/**
 * Where a code has no second name both names are equal, and the object keeps one entry. The values
 * are functions, so nothing is drawn until a path is requested.
 */
export const pages: Pages = {
  ...Object.fromEntries(shortcuts.flatMap(([id, , code, icon, colour]) =>
    [code, publicPictures[id] ?? code].map((name) => [`/shortcuts/${name}@3x.png`, () => drawShortcut(icon, colour)]))),
  // The application centre of people without a login names some of them otherwise.
  ...Object.fromEntries(shortcuts.flatMap(([, , code, icon, colour]) =>
    [code, applicationPictures[code] ?? code].map((name) => [`/applicationmanagement/public/images/applyIcon/${name}@3x.png`, () => drawShortcut(icon, colour)]))),
  ...Object.fromEntries(publicBanners.map((text, turn) => [`/banners/${turn + 1}.svg`, () => svg(samplePicture(`banner-${text}`))])),
}
