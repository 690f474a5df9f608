/*
 * Handles requests to take a paused site back into service. A request is submitted with its
 * record, new or edited, and can be read, listed or voided; the steps come from usualSteps, with
 * the same effect that ends an opening. List, count and details all read the one document in the
 * state, so a status is worked out from its step and not stored a second time.
 */
import type { State } from '../../areas'
import type { Account } from '../accounts'
import { findSite, type Site } from '../sites'
import type { Methods } from '../../methods'
import { addKinds, begin, documentNamed, isOver, listOf, listStatus, nameOf, ownDocuments, submit, usualSteps, voidDocument } from './life'
import { storedRecord, takeIntoService } from './openings'
import { ago, sendAs, siteRecord, sitesAt } from './samples'

addKinds({
  resumption: { type: 'StorefrontHeavyService', letters: 'CF', name: '重服申请', ...usualSteps('sf_heavy', takeIntoService) },
})

export const counts = {
  // Uses the same filter as the list below, with a fixed status where the list takes the one asked
  // for.
  reServiceApply: (state: State, account: Account) => state.documents.filter(ownDocuments(['resumption'], account, 2)).length,
}

export const methods: Methods = {
  storeFront_app_queryStoreHeavyServiceRecordList: {
    answer: (params, visit) => listOf(visit, params, ownDocuments(['resumption'], visit.account, params.status), (document) => ({
      id: document.id, storeNo: document.storeNo, createTime: document.createTime,
      heavyServiceType: document.data.heavyServiceType, status: listStatus(document),
      storeName: findSite(visit.state, document.storeNo)?.storeName ?? '',
    })),
  },

  storeFront_app_heavyServiceNetWorkMaterial: {
    answer({ storefrontInfoHeavyService: record }, visit) {
      // A record with an `id` edits that document; one without starts a new request for its
      // storeNo.
      submit(visit, 'resumption', record?.id ? documentNamed(visit.state, 'resumption', record.id) : undefined, record?.storeNo, record)
    },
  },

  storeFront_app_netWorkHeavyServiceDetails: {
    answer({ id }, { state }) {
      const document = documentNamed(state, 'resumption', id)
      // The stored record is spread first, so the document's own id, creator and state win over
      // fields of the same name that were sent with it.
      return {
        ...storedRecord(document), id: document.id, heavyServiceNo: document.number, status: listStatus(document),
        creator: document.creator, creatorName: nameOf(state, document.creator), finish: isOver(document),
      }
    },
  },

  storefront_heavyService_update_cancel: {
    answer: ({ heavyServiceNo, reason }, visit) => voidDocument(visit, 'resumption', heavyServiceNo, reason),
  },
}

export function samples(state: State) {
  const served = sitesAt(state, '601')
  const paused = sitesAt(state, '602')

  // Places 8 and 10 among the served sites keep clear of 0, 2, 4 and 6, which the maintenance
  // samples use.
  const resumptions: [Site | undefined, '1' | '2' | '3', string][] = [
    [paused[0], '3', 'refuse'], [paused[1], '2', 'refuse'], [paused[2], '3', 'check'], [paused[3], '2', 'check'], [paused[4], '1', 'check'],
    [served[8], '3', 'finish'], [served[10], '2', 'finish'], [paused[5], '3', 'cancel'], [paused[6], '1', 'refuse'],
  ]
  resumptions.forEach(([site, heavyServiceType, end], turn) => {
    if (!site) return
    const at = ago(20 + turn * 31)
    const whole = siteRecord(state, site, '1003', at)
    const { openTime, storeNo, storeName, storeAddress, workspaceName, workspaceId, infoOpenPicUrl, creatorName, creator, servicespId } = whole
    const place = { heavyServiceType, storeGpsx: site.storeGpsx, storeGpsy: site.storeGpsy }
    // Type 3 keeps a short record without devices, contacts or password holders; types 1 and 2
    // carry the whole one. The short one also lacks is_monitor_account, which storedRecord then
    // reads as 0.
    const data = heavyServiceType === '3'
      ? { openTime, storeNo, storeName, storeAddress, workspaceName, workspaceId, ...place, infoOpenPicUrl, creatorName, creator, servicespId }
      : { ...whole, ...place }
    sendAs(state, begin(state, 'resumption', { storeNo, creator: '1003', data }, at), end, at)
  })
}
