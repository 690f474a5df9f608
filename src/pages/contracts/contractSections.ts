/*
 * Turns a reply into the list of sections to read: the design comes first and unconditionally,
 * contract and invoices only once the contract holds something. A section or row that does not
 * apply is left in the list as `false`, so whoever walks the result has to skip falsy entries.
 * Rows are tuples of label, value and, for many, a text for when the value is missing.
 */
import { deviceCard } from '@/components/documents/deviceCards'
import type { RecordSection } from '@/components/documents/recordSections'
import { price } from '@/common/format/money'

/** A design with its contract and invoices, worded for reading; any field may be missing. */
export interface ContractReply {
  design?: Record<string, any>
  contract?: Record<string, any>
  invoice?: Record<string, any>
  info?: Record<string, any>
}

/** Until then there is a site in name only. */
export const isSiteDescribed = ({ info }: ContractReply) => !['', '201'].includes(String(info?.processNode ?? ''))

export function contractSections(reply: ContractReply): (RecordSection | false)[] {
  // Missing parts become empty objects, so the rows below can read their fields without checks and
  // simply get undefined.
  const design = reply.design ?? {}
  const contract = reply.contract ?? {}
  const invoice = reply.invoice ?? {}
  // The Set drops a path that both lists hold and keeps the design's pictures in front. At node
  // 201 only `storePics` count; at 301 `['/a']` and `['/b']` give two pictures. The `!` holds
  // because a node other than '' can only come from an existing `info`.
  const pictures = [...new Set<string>([...(design.storePics ?? []), ...(isSiteDescribed(reply) ? (reply.info!.store_pics ?? []) : [])])]
  // Counts keys, not values: `{}` is unsigned, but a single key is enough, even one whose value is
  // undefined. The invoice section hangs on this as well, whatever the invoice itself holds.
  const signed = Object.keys(contract).length > 0
  return [
    {
      title: '方案设计',
      closed: true,
      parts: [
        {
          title: '基本信息',
          rows: [
            ['网点名称', design.storeName],
            ['网点地址', design.storeAddress],
            ['网点工作区', design.workspaceName],
            !!design.frameNo && ['框架合同', design.frameName, '无'],
            !!design.frameNo && ['合同规格', design.frameSpecName, '无'],
            ['业务类型', design.storeType],
            ['客户设备来源', design.rentType],
            ['销售部门', design.department],
          ],
        },
        {
          title: '设备信息',
          rows: [['签约公司', design.companyName, '无']],
          cards: (design.devices ?? []).map(({ mainType, newType, modelType, quantity }: Record<string, any>, index: number) =>
            deviceCard(index, mainType ?? '', modelType, newType, quantity)),
        },
        {
          title: '报价参数',
          rows: [
            ['是否异地', design.otherPlace],
            ['客户服务等级', design.serviceLevel],
            ['理赔额', design.indemnityAmount && price(design.indemnityAmount)],
            ['外包施工费', price(design.projectCost)],
            ['施工备注', design.constructionRemark, '无'],
            ['合同执行期限', design.serviceMonth],
            ['公司成本', design.standardAmount && price(design.standardAmount)],
            ['备注', design.remark, '无'],
          ],
        },
        { title: '客户处设备分布图', pictures },
      ],
    },
    signed && {
      title: '合同信息',
      closed: true,
      rows: [
        ['合同开始时间', contract.signTime, '无'],
        ['是否标准化合同', contract.standardType],
        contract.processNo !== '' && ['合同审批流程编号', contract.processNo, '无'],
        ['客户经营性质', contract.operationNature, '无'],
        ['客户联系人', contract.contacts, '无'],
        ['联系电话', contract.contactsTel, '无'],
        ['缴费周期', Number(contract.payCycleType) === 12 ? '一年' : '一次性付清'],
        ['合同签订总金额', contract.amount || '', '无'],
        ['备注', contract.contractRemark, '无'],
      ],
    },
    signed && {
      title: '开票信息',
      closed: true,
      rows: [
        ['签约客户名称', invoice.taxName],
        ['开票客户性质', invoice.taxKind],
        ['发票类型', invoice.taxType],
        !!invoice.taxId && ['纳税人识别号', invoice.taxId],
        !!invoice.taxIdNo && ['身份账号', invoice.taxIdNo],
        ['开票地址', invoice.taxAddress, '无'],
        ['开户银行', invoice.taxBankers, '无'],
        ['银行账号', invoice.taxAccount, '无'],
        ['开票电话', invoice.taxTel, '无'],
      ],
    },
  ]
}
