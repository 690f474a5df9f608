/*
 * Lets an applicant ask for changes to a site and its hosts, keeping the values before and after
 * side by side in the document's `data`. A submission only stores them through `submit`; the site
 * and hosts change once the office passes the document and its kind's `finish` copies `after`
 * over. The query supplies host rows under the same snake_case keys that `finish` reads from
 * `hostData`.
 */
import { hostsOfSite } from '../hosts'
import { pageOf, refuse, type Methods, type Queries } from '../../methods'
import { cancel, findProcess, isOver, listOf, rowOf, submit } from './table'

export const maintenanceMethods: Methods = {
  storefront_query_app_maintainProcessList: {
    answer: (params, visit) => listOf(visit, params,
      ({ kind, creator, handler }) => kind === 'maintenance' && [creator, handler].includes(visit.account.accId),
      process => rowOf(visit.state, process)),
  },

  storeFront_app_infoMainCommit: {
    answer({ maintainData: after, beforeData }, visit) {
      // An unknown number ends in a 404 instead of starting a second document; only a missing or
      // empty one means a new application.
      const known = after?.maintainNo ? findProcess(visit.state, 'maintenance', after.maintainNo) ?? refuse(404, '单据不存在') : undefined
      // What the site held at first stays what an edited application is compared with.
      submit(visit, 'maintenance', known, after?.storeNo, { after, before: known?.data.before ?? beforeData })
    },
  },

  storeFront_app_maintainInfoApp: {
    answer({ maintainNo }, { state }) {
      const process = findProcess(state, 'maintenance', maintainNo) ?? refuse(404, '单据不存在')
      // 'init' marks the one step at which the applicant may send again: sf_maintain_refuse gives
      // 'init', while sf_maintain_check and the ended steps give 'check'.
      return {
        afterChangeInfo: { ...process.data.after, maintainNo: process.number },
        beforeChangeInfo: process.data.before,
        maintainType: process.step.endsWith('_refuse') ? 'init' : 'check',
        finish: isOver(process),
        operator: process.creator,
      }
    },
  },

  storeFront_app_maintainCancel: {
    answer: ({ maintainNo }, visit) => cancel(visit, 'maintenance', maintainNo),
  },
}

export const maintenanceQueries: Queries = {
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
