import { findSite } from '../sites'
import { hostsOfSite } from '../hosts'
import { pageOf, type Methods, type Queries } from '../../methods'
import { addKinds, documentNamed, isOver, listOf, submit, usualSteps, voidDocument } from './life'
import { maintenanceSamples } from './samples'

const maintainedFields = ['storeName', 'storeAddress', 'storeGpsx', 'storeGpsy', 'storeContacts', 'storeTel', 'workspaceId', 'workspaceName'] as const

addKinds({
  maintenance: {
    type: 'StorefrontInfoMaintain', letters: 'WH', name: '信息维护',
    ...usualSteps('sf_maintain', ({ storeNo, data: { after } }, { state }) => {
      const site = findSite(state, storeNo)
      for (const field of maintainedFields) if (site && field in after) site[field] = String(after[field])
      for (const changed of after.hostData ?? []) {
        const host = state.hosts.find(({ userId }) => userId === changed.user_id)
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

export const samples = maintenanceSamples

export const methods: Methods = {
  storefront_query_app_maintainProcessList: {
    answer: (params, visit) => listOf(visit, params,
      ({ kind, creator, handler }) => kind === 'maintenance' && [creator, handler].includes(visit.account.accId)),
  },

  storeFront_app_infoMainCommit: {
    answer({ maintainData: after, beforeData }, visit) {
      const known = after?.maintainNo ? documentNamed(visit.state, 'maintenance', after.maintainNo) : undefined
      // What the site held at first stays what an edited application is compared with.
      submit(visit, 'maintenance', known, after?.storeNo, { after, before: known?.data.before ?? beforeData })
    },
  },

  storeFront_app_maintainInfoApp: {
    answer({ maintainNo }, { state }) {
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
      list: pageOf(hosts, pageNum, pageSize).map(host => ({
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
