/*
 * Runs the stock of installation accessories and the applications by which staff draw on it. An
 * application is filed against the current stock, kept as a document of kind `accessories`, and
 * waits at `aux_check` for the office. Stock goes down when the office passes it, not when it is
 * filed. Documents hold just ids and quantities, so names and types are looked up in
 * `state.accessories` whenever an application is shown. The kind is registered on import, which
 * has to happen before an application is sent or a sample begun.
 */
import type { State } from '../../areas'
import { staffOnly } from '../accounts'
import { companies } from '../catalogue'
import { holds, pageOf, refuse, type Methods, type Params } from '../../methods'
import { addKinds, begin, documentNamed, put, send, type Document } from './life'
import { ago, hours } from './samples'

// Type, model, pieces in stock
const materials: [string, string, number][] = [
  ['线材', '四芯信号线 RVV4×0.5（米）', 1850], ['线材', '超五类网线（米）', 3200], ['线材', '两芯电源线 RVV2×1.0（米）', 640],
  ['管槽', 'PVC线管 20mm（根）', 210], ['管槽', '明装线槽 24×14（根）', 0],
  ['电源', '12V 5A 集中电源', 26], ['电源', '12V 7Ah 蓄电池', 41], ['电源', '12V 2A 适配器', 4],
  ['支架', '探测器万向支架', 160], ['支架', '摄像机壁装支架', 58],
  ['紧固件', '膨胀螺丝套装（包）', 95], ['紧固件', '扎带 3×150（包）', 132],
]

export interface Accessory { productDescId: string; type: string; productName: string; count: number }

/** Kept by the warehouse of each signing company. */
export const seed = () => ({
  accessories: materials.map(([type, productName, count], place): Accessory => ({ productDescId: String(8001 + place), type, productName, count })),
})

/**
 * The cast checks nothing; it holds because `warehouse_app_createAuxApply` and `samples` both
 * store text ids and numeric quantities.
 */
const itemsOf = ({ data }: Document) => data.auxInfo as { descId: string; quantity: number }[]
/**
 * Ids are compared as text, so 8004 and '8004' find the same entry. What comes back is the entry
 * in `state` itself, not a copy, which is how the pass effect can lower its `count`.
 */
const accessoryOf = (state: Pick<State, 'accessories'>, descId: unknown) =>
  state.accessories.find(({ productDescId }) => productDescId === String(descId)) ?? refuse(400, '辅料型号不存在')

addKinds({
  accessories: {
    type: 'WarehouseAccessories', letters: 'FL', name: '辅料申请', voided: 'aux_cancel',
    steps: {
      new: { text: '', turn: 'applicant', to: { submit: 'aux_check' } },
      aux_check: { text: '待处理', turn: 'office', to: { pass: 'aux_finish', refuse: 'aux_refuse' } },
      aux_refuse: { text: '驳回' },
      aux_finish: {
        text: '已处理',
        effect(document, { state }) {
          for (const { descId, quantity } of itemsOf(document)) {
            const accessory = accessoryOf(state, descId)
            // Filing reserves nothing, so several open applications can count on the same pieces.
            // With 4 in stock and two applications for 3, the first pass leaves 1 and the second
            // would give -2, which is held at 0.
            accessory.count = Math.max(0, accessory.count - quantity)
          }
        },
      },
      aux_cancel: { text: '已作废' },
    },
  },
})

/**
 * The status digits of the list's filter. An unknown digit gives undefined and so matches no
 * document, while an empty status leaves the filter off.
 */
const steps: Record<string, string> = { 1: 'aux_check', 2: 'aux_finish', 3: 'aux_refuse' }
const texts: Record<string, string> = { aux_check: '待处理', aux_finish: '已处理', aux_refuse: '驳回' }

/** The office's reason, without its word. */
const reasonOf = ({ step, records }: Document) => step === 'aux_refuse' ? records.at(-1)!.recordComment.replace(/^驳回：?/, '') : null

export const methods: Methods = {
  warehouse_app_queryAuxTypeList: { answer: (_, { state }) => [...new Set(state.accessories.map(({ type }) => type))] },
  warehouse_app_queryAuxModelList: {
    // Entries with a count of 0 are listed too; it is filing that turns them down.
    answer: ({ type }, { state }) => state.accessories.filter((accessory) => accessory.type === type)
      .map(({ productDescId, productName, count }) => ({ productDescId, productName, count })),
  },

  warehouse_app_createAuxApply: {
    answer({ remark, warehouseId, auxInfo }, visit) {
      const { state, account } = visit
      staffOnly(account)
      if (!warehouseId) refuse(400, '请选择签约公司')
      if (!Array.isArray(auxInfo) || !auxInfo.length) refuse(400, '请先增加设备')
      // Sums the quantities per accessory, so that one split over several rows is still measured
      // against the whole stock: with 4 left, rows of 3 and 2 fail at the second, where the sum is
      // 5. Nothing is stored until every row has passed.
      const wanted = new Map<string, number>()
      for (const { descId, quantity } of auxInfo as Params[]) {
        const { productDescId, productName, count } = accessoryOf(state, descId)
        const sum = (wanted.get(productDescId) ?? 0) + Number(quantity)
        // Written as a negation so that NaN from a missing or non-numeric quantity is refused too;
        // `<= 0` would let it through.
        if (!(Number(quantity) > 0)) refuse(400, `请输入${productName}的数量`)
        if (sum > count) refuse(409, `${productName}库存不足`)
        wanted.set(productDescId, sum)
      }
      // `warehouseId` becomes text because the detail view compares it with `String(code)`, and
      // quantities become numbers for the later subtraction.
      const data = { remark: String(remark ?? ''), warehouseId: String(warehouseId), auxInfo: (auxInfo as Params[]).map(({ descId, quantity }) => ({ descId: String(descId), quantity: Number(quantity) })) }
      send(visit, 'accessories', undefined, data, () => '')
    },
  },

  warehouse_app_queryAuxApplyList: {
    answer({ page, pageSize, status, keyword }, { state, account }) {
      const found = state.documents
        .filter(({ kind, creator, step, number }) => kind === 'accessories' && creator === account.accId && (!status || step === steps[status]) && holds(keyword, number))
        .toSorted((one, other) => other.createTime.localeCompare(one.createTime))
      return pageOf(found, page, pageSize).map((document) => ({
        id: document.id, reserveNo: document.number, createTime: document.createTime, rejectReason: reasonOf(document),
        // The warehouse names a state only once it has looked at an application.
        processStatus: document.step === 'aux_check' && Number(document.id) % 3 === 0 ? null : texts[document.step],
      }))
    },
  },

  warehouse_app_queryAuxApplyInfo: {
    answer({ billId }, { state }) {
      const document = documentNamed(state, 'accessories', billId)
      return {
        reserveNo: document.number, deptName: '杭州工程部', companyName: null, rejectReason: reasonOf(document), remark: document.data.remark,
        warehouseName: companies.find(({ code }) => String(code) === document.data.warehouseId)?.name ?? null,
        itemList: itemsOf(document).map(({ descId, quantity }) => {
          // An id that is no longer in stock records refuses the whole answer, not just its row.
          const { type, productName } = accessoryOf(state, descId)
          return { type, productName, count: quantity }
        }),
      }
    },
  },
}

export function samples(state: State) {
  // `place` is an index into `materials`, and `step` lacks its `aux_` prefix. In the generated
  // rows the remainder keeps the second place within the twelve materials: turn 7 gives 0, turn 8
  // gives 1.
  const asked: [items: [place: number, quantity: number][], step: string, comment: string, creator: string][] = [
    [[[0, 100], [3, 12], [8, 6]], 'check', '', '1003'], [[[5, 1]], 'check', '', '1003'],
    [[[4, 20]], 'refuse', '驳回：线槽缺货，请改用20mm线管', '1003'], [[[1, 305], [11, 2]], 'finish', '审批通过', '1003'],
    [[[9, 4], [7, 4]], 'finish', '审批通过', '1003'], [[[6, 2]], 'refuse', '驳回', '1003'], [[[2, 60]], 'check', '', '1002'],
    ...Array.from({ length: 9 }, (_, turn): [[number, number][], string, string, string] => [[[turn, 2 + turn], [(turn + 5) % 12, 3]], 'finish', '审批通过', '1003']),
  ]
  asked.forEach(([items, step, comment, creator], turn) => {
    const at = ago(4 + turn * 37)
    // Must follow the numbering in `seed`: place 3 becomes '8004'.
    const auxInfo = items.map(([place, quantity]) => ({ descId: String(8001 + place), quantity }))
    const document = begin(state, 'accessories', { storeNo: '', creator, data: { remark: turn % 3 ? '' : '工程单备料', warehouseId: turn % 4 ? '301' : '302', auxInfo } }, at)
    put(state, document, 'aux_check', creator, '提交辅料申请', at)
    // Entries without a comment are still waiting for the office and get no second record. For
    // refusals this comment is what `reasonOf` later cuts the reason from.
    if (comment) put(state, document, `aux_${step}`, '1002', comment, hours(at, 5))
  })
}
