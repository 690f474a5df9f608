import type { State } from '../../areas'
import type { Account } from '../accounts'
import { findSite } from '../sites'
import { refuse, type Methods } from '../../methods'
import { addKinds, documentNamed, isOver, listOf, listStatus, nameOf, submit, usualSteps, voidDocument, type Document } from './life'
import { storedRecord, takeIntoService } from './openings'
import { resumptionSamples } from './samples'

addKinds({
  resumption: { type: 'StorefrontHeavyService', letters: 'CF', name: '重服申请', ...usualSteps('sf_heavy', takeIntoService) },
})

export const samples = resumptionSamples

const listedFor = ({ accId }: Account, status: unknown) => (document: Document) =>
  document.kind === 'resumption' && document.creator === accId && (!String(status ?? '') || String(Math.abs(listStatus(document))) === String(status))

export const counts = {
  reServiceApply: (state: State, account: Account) => state.documents.filter(listedFor(account, 2)).length,
}

export const methods: Methods = {
  storeFront_app_queryStoreHeavyServiceRecordList: {
    answer: (params, visit) => listOf(visit, params, listedFor(visit.account, params.status), document => ({
      id: document.id, storeNo: document.storeNo, createTime: document.createTime,
      heavyServiceType: document.data.heavyServiceType, status: listStatus(document),
      storeName: findSite(visit.state, document.storeNo)?.storeName ?? '',
    })),
  },

  storeFront_app_heavyServiceNetWorkMaterial: {
    answer({ storefrontInfoHeavyService: record }, visit) {
      const site = findSite(visit.state, record?.storeNo) ?? refuse(400, '请选择网点')
      // One that came back may be sent again for another site.
      submit(visit, 'resumption', record.id ? documentNamed(visit.state, 'resumption', record.id) : undefined, site.storeNo, record).storeNo = site.storeNo
    },
  },

  storeFront_app_netWorkHeavyServiceDetails: {
    answer({ id }, { state }) {
      const document = documentNamed(state, 'resumption', id)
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
