/*
 * Changes the details of a site and its hosts by way of a document. A commit stores the wished
 * values as `after` beside the earlier ones as `before`, and the effect handed to usualSteps
 * copies `after` onto the site and hosts in the state; committing alone writes to neither here.
 * The host query answers with the same snake_case names that the effect reads from `hostData`. The
 * samples build the same pair of records for a few sites in service.
 */
import type { State } from '../../areas'
import { findSite } from '../sites'
import { hostsOfSite } from '../hosts'
import { pageOf, type Methods, type Params, type Queries } from '../../methods'
import { addKinds, begin, documentNamed, isOver, listOf, submit, usualSteps, voidDocument } from './life'
import { ago, sendAs, sitesAt } from './samples'

/**
 * The effect copies these keys and no others to the site, so whatever else stands in `after`, such
 * as hostOther, stays in the document.
 */
const maintainedFields = ['storeName', 'storeAddress', 'storeGpsx', 'storeGpsy', 'storeContacts', 'storeTel', 'workspaceId', 'workspaceName'] as const

addKinds({
  maintenance: {
    type: 'StorefrontInfoMaintain', letters: 'WH', name: '信息维护',
    ...usualSteps('sf_maintain', ({ storeNo, data: { after } }, { state }) => {
      const site = findSite(state, storeNo)
      // A field missing from `after` keeps its value on the site, while one sent as an empty
      // string overwrites it.
      for (const field of maintainedFields) if (site && field in after) site[field] = String(after[field])
      for (const changed of after.hostData ?? []) {
        const host = state.hosts.find(({ userId }) => userId === changed.user_id)
        // All four are assigned together, so an entry has to be whole: a key left out would put
        // undefined over the host's value. A user_id that matches no host is passed over.
        if (host) Object.assign(host, {
          userAddress: changed.user_address,
          userContactsname: changed.user_contactsname,
          userContactsphone: changed.user_contactsphone,
          fileUrl: changed.file_url,
        })
      }
    }),
  },
})

export const methods: Methods = {
  storefront_query_app_maintainProcessList: {
    answer: (params, visit) => listOf(visit, params,
      ({ kind, creator, handler }) => kind === 'maintenance' && [creator, handler].includes(visit.account.accId)),
  },

  storeFront_app_infoMainCommit: {
    answer({ maintainData: after, beforeData }, visit) {
      // Without a maintainNo there is no known document, and `before` is then taken from the
      // request.
      const known = after?.maintainNo ? documentNamed(visit.state, 'maintenance', after.maintainNo) : undefined
      // What the site held at first stays what an edited document is compared with.
      submit(visit, 'maintenance', known, after?.storeNo, { after, before: known?.data.before ?? beforeData })
    },
  },

  storeFront_app_maintainInfoApp: {
    answer({ maintainNo }, { state }) {
      // A step ending in `_refuse` reads as init and any other as check, so a closed document is
      // told by `finish`, not by maintainType.
      const document = documentNamed(state, 'maintenance', maintainNo)
      return {
        afterChangeInfo: { ...document.data.after, maintainNo: document.number },
        beforeChangeInfo: document.data.before,
        maintainType: document.step.endsWith('_refuse') ? 'init' : 'check',
        finish: isOver(document),
        operator: document.creator,
      }
    },
  },

  storeFront_app_maintainCancel: {
    answer: ({ maintainNo }, visit) => voidDocument(visit, 'maintenance', maintainNo),
  },
}

export const queries: Queries = {
  storefront_byStoreNo_userInfo({ storeNo, pageNum, pageSize }, { state }) {
    const hosts = hostsOfSite(state, storeNo)
    return {
      total: hosts.length,
      list: pageOf(hosts, pageNum, pageSize).map((host) => ({
        user_id: host.userId,
        user_name: host.userName,
        user_platid: host.userPlatid,
        user_address: host.userAddress,
        user_contactsname: host.userContactsname,
        user_contactsphone: host.userContactsphone,
        file_url: host.fileUrl,
      })),
    }
  },
}

export function samples(state: State) {
  const served = sitesAt(state, '601')
  const changes: [number, Params, string][] = [
    [0, { storeTel: '13957124409' }, 'refuse'], [4, { storeContacts: '周晓芸', storeTel: '13857120077' }, 'check'],
    [6, { storeName: '翠缘玉器行（河坊街店）' }, 'finish'], [2, { storeContacts: '黄志远' }, 'cancel'],
  ]
  changes.forEach(([place, changed, end], turn) => {
    const site = served[place]
    if (!site) return
    const { storeNo, storeGpsy, storeTel, storeContacts, storeAddress, storeName, workspaceName, storeGpsx, workspaceId } = site
    const hostData = hostsOfSite(state, storeNo).map((host) => ({
      user_contactsphone: host.userContactsphone, file_url: host.fileUrl, user_id: host.userId, user_name: host.userName,
      user_address: host.userAddress, user_contactsname: host.userContactsname, user_platid: host.userPlatid,
    }))
    const before = { storeNo, storeGpsy, storeTel, storeContacts, storeAddress, storeName, workspaceName, storeGpsx, workspaceId, storeId: site.id, hostData, maintainNo: '', hostOther: '' }
    // A new storeTel goes to the hosts too: the first change gives the site and all its hosts one
    // number in `after`, while `before` keeps the old ones. The third changes just the name and
    // leaves the hosts alone.
    const after = {
      ...before, ...changed, hostOther: turn ? '' : '客户换了手机号码',
      hostData: hostData.map((host) => changed.storeTel ? { ...host, user_contactsphone: changed.storeTel } : host),
    }
    // Counted in hours, the four documents are 9, 62, 115 and 168 old.
    const at = ago(9 + turn * 53)
    sendAs(state, begin(state, 'maintenance', { storeNo, creator: '1003', data: { after, before } }, at), end, at)
  })
}
