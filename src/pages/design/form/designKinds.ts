/*
 * Describes the design form as data: which cards and fields it has, when each is shown or can be
 * edited, and which checks apply. There are three kinds, a new site, a renewal and a change; the
 * last two come from one builder because they differ little. Rows and summaries take the current
 * form, so whether a chain or a single shop is being designed is decided anew from userType as the
 * form changes. useDesign takes the kind's checks and contractType from here, while the keys of
 * the rows must be fields of Design.
 */
import type { FieldRow } from '@/components/form/fields'
import { isGiven, type Option } from '@/components/form/rows'
import { newSiteChecks, renewalChecks, type Design } from './design'

type Line = [label: string, text: string]

/** A card of the form; one that folds away still tells what it holds. */
interface DesignSection {
  name: 'site' | 'company' | 'cost' | 'duration' | 'price' | 'remark'
  title?: string
  fields: FieldRow<Design>[]
  summary?: (form: Design) => Line[]
  shown?: (form: Design) => boolean
}

/** All that tells the design of a new site, a renewal and a change apart. */
export interface DesignKind {
  title: string
  /**
   * useDesign puts this into the name of the draft, so a renewal and a change of one contract keep
   * separate drafts. With 'create' and no contract number it also skips looking for newer stored
   * data.
   */
  contractType: 'create' | 'renew' | 'change'
  sections: DesignSection[]
  /**
   * `cost` must pass before the company's cost is reckoned, `whole` before the design is confirmed
   * and sent.
   */
  checks: typeof newSiteChecks
  /** of the frame contracts */
  searchHint: string
}

/**
 * The codes are numbers, as designOf makes them; wordOf compares strictly and would not find '1'.
 */
const sources: Option[] = [{ code: 1, desc: '租赁公司设备' }, { code: 0, desc: '客户自己设备' }]
const places: Option[] = [{ code: 0, desc: '本地' }, { code: 1, desc: '异地' }]
/**
 * Here 0 means yes, against the usual reading. contractMonths adds the given months just when
 * isGive is 0.
 */
const yesNo: Option[] = [{ code: 0, desc: '是' }, { code: 1, desc: '否' }]
/**
 * The word is its own code, since serviceLevel is held and sent as that text.
 */
const levels: Option[] = ['一星', '二星', '五星'].map((desc) => ({ code: desc, desc }))

const isChain = ({ userType }: Partial<Design>) => userType === 1
/**
 * A form without a userType counts as a single shop.
 */
const isSingle = ({ userType }: Partial<Design>) => userType !== 1
/**
 * Zero is a value: 0 with 元 gives 0元, while an empty field gives a dash.
 */
const withUnit = (value: unknown, unit: string) => (isGiven(value) ? `${String(value)}${unit}` : '-')
const wordOf = (options: Option[], value: unknown) => options.find(({ code }) => code === value)?.desc ?? '-'

/**
 * Rows spread this first and put their own properties after it, so a row can replace the
 * placeholder.
 */
const amount = { control: 'digit', unit: '元', max: 10, placeholder: '请输入' } as const
const months = { control: 'number', unit: '月', max: 10, placeholder: '请输入' } as const

/** A site in service has its months already; they are entered only to change them. */
const duration = (required: boolean): DesignSection => ({
  name: 'duration',
  title: '合同时长',
  fields: [
    { ...months, key: 'baseMonths', label: '基础服务时长', required, placeholder: '请输入基础服务时长', shown: isSingle },
    { key: 'isGive', label: '是否赠送', control: 'option', required, options: yesNo, shown: isSingle },
    { ...months, key: 'giftMonths', label: '赠送时长', required: true, shown: (form) => isSingle(form) && form.isGive === 0 },
    { ...months, key: 'months', label: '合同执行时长', readonly: true, fallback: '-', shown: isSingle },
    { key: 'period', label: '合同执行期限', control: 'text', readonly: true, fallback: '-', note: '连锁网点费用计算按照所选框架合同的规格执行。', shown: isChain },
  ],
  // A chain tells only the term of its frame contract. For a single shop with 12 months paid and 3
  // given the lines read 12月, 是, 3月 and 15月.
  summary: (form) => isChain(form) ? [['合同执行期限', form.period || '-']] : [
    ['基础服务时长', withUnit(form.baseMonths, '月')],
    ['是否赠送', wordOf(yesNo, form.isGive)],
    ['赠送时长', withUnit(form.giftMonths, '月')],
    ['合同执行时长', withUnit(form.months, '月')],
  ],
})

const frameRow: FieldRow<Design> = { key: 'frameName', label: '选择框架合同', control: 'pick', placeholder: '选择框架合同', note: ({ frameNote }) => frameNote, shown: isChain }
/**
 * For a chain this fee is also the total that sumsOf shows as its cost.
 */
const feeRow: FieldRow<Design> = { ...amount, key: 'projectCost', label: '外包施工费', required: true, note: '我司需将外包施工费支付给其它施工单位，此费用属于成本。' }
/**
 * A chain cannot type this amount, yet the checks still ask for it, so it has to be filled in from
 * elsewhere in the form's data.
 */
const claimRow: FieldRow<Design> = { ...amount, key: 'indemnityAmount', label: '理赔额', required: true, readonly: isChain, fallback: '-' }

/**
 * askCost in useDesign writes this value together with the basis it was reckoned for; setting it
 * alone would make the cost count as outdated.
 */
const costRow: FieldRow<Design> = { key: 'standardAmount', label: '公司成本(￥)', control: 'text' }

/**
 * Both kinds of summary share these lines and put their own around them.
 */
const costLines = (form: Design): Line[] => [
  ['客户服务等级', form.serviceLevel || '-'],
  ['理赔额', withUnit(form.indemnityAmount, '元')],
  ['外包施工费', withUnit(form.projectCost, '元')],
]

export const newSite: DesignKind = {
  title: '方案设计',
  contractType: 'create',
  checks: newSiteChecks,
  searchHint: '输入客户名称或者合同名称查询',
  sections: [
    {
      name: 'site',
      fields: [
        { key: 'storeName', label: '网点名称', control: 'text', required: true, max: 16 },
        { key: 'storeAddress', label: '网点地址', control: 'text', required: true, placeholder: '点击选择网点地址' },
        { key: 'workspaceName', label: '网点工作区', control: 'pick', required: true, placeholder: '选择工作区' },
        { key: 'storeType', label: '业务', control: 'option', required: true, face: 'chips' },
        frameRow,
        { key: 'isRent', label: '客户设备来源', control: 'option', required: true, face: 'chips', options: sources },
      ],
    },
    {
      name: 'company',
      fields: [
        { key: 'companyName', label: '签约公司', control: 'pick', required: true, placeholder: '选择签约公司', readonly: isChain },
        { key: 'sbList', label: '设备清单', control: 'pick', required: true, placeholder: '去选择', text: ({ sbList }) => (sbList.length ? `已选${sbList.length}个` : '') },
      ],
    },
    {
      name: 'cost',
      title: '成本参数',
      fields: [
        { key: 'isOtherPlace', label: '是否异地', control: 'option', required: true, options: places },
        claimRow,
        { key: 'serviceLevel', label: '客户服务等级', control: 'option', required: true, options: levels },
        feeRow,
        { key: 'constructionRemark', label: '施工备注', control: 'area', required: true, placeholder: '如申请辅料需要一并领取，请在此填写' },
      ],
      // Object keys are strings, hence String(): 0 finds '0', and the unanswered '' finds nothing
      // and becomes a dash. The words answer the label's question with yes or no, unlike the names
      // in `places`.
      summary: (form) => [['是否异地', { 0: '否', 1: '是' }[String(form.isOtherPlace)] ?? '-'], ...costLines(form), ['施工备注', form.constructionRemark || '-']],
    },
    duration(true),
    { name: 'price', shown: isSingle, fields: [costRow, { ...amount, key: 'amount', label: '服务费报价', required: true, placeholder: '请输入服务费报价' }] },
    {
      name: 'remark',
      fields: [
        { key: 'storePics', label: '客户处设备分布图', control: 'pictures', required: true },
        { key: 'remark', label: '备注', control: 'area', required: true, placeholder: '请输入备注(备注将用于方案设计审批)' },
      ],
    },
  ],
}

/** Of a site in service most stands already: it is read, not entered. */
const ofSiteInService = (title: string, contractType: 'renew' | 'change', priceLabel: string): DesignKind => ({
  title,
  contractType,
  checks: renewalChecks,
  searchHint: '输入客户名和合同编号查询',
  sections: [
    {
      name: 'site',
      fields: [
        { key: 'storeName', label: '网点名称', control: 'text', readonly: true },
        { key: 'storeAddress', label: '网点地址', control: 'text', readonly: true },
        { key: 'workspaceName', label: '网点工作区', control: 'text', readonly: true },
        frameRow,
        { key: 'storeTypeName', label: '业务', control: 'text', readonly: true },
        { key: 'isRent', label: '客户设备来源', control: 'option', readonly: true, options: sources },
      ],
    },
    {
      name: 'company',
      fields: [
        { key: 'companyName', label: '签约公司', control: 'pick', placeholder: '选择签约公司', fallback: '选择签约公司', readonly: (form) => contractType === 'renew' || isChain(form) },
        { key: 'sbList', label: '设备清单', control: 'pick', placeholder: '去查看', text: ({ sbList }) => (sbList.length ? `已选${sbList.length}个` : '') },
      ],
    },
    {
      name: 'cost',
      title: '成本参数',
      fields: [
        { key: 'isOtherPlace', label: '是否异地', control: 'option', readonly: true, options: places },
        claimRow,
        { key: 'serviceLevel', label: '客户服务等级', control: 'text', readonly: true, fallback: '请选择' },
        feeRow,
      ],
      // Number() accepts both 1 and '1'; a blank counts as 0 and reads 否.
      summary: (form) => [['是否异地', wordOf(places, form.isOtherPlace)], ['是否公司备卡', Number(form.spareCard) === 1 ? '是' : '否'], ...costLines(form)],
    },
    duration(false),
    {
      name: 'price',
      shown: isSingle,
      fields: [
        { key: 'historyAmount', label: '历史报价', control: 'text', readonly: true, unit: '元', fallback: '-元' },
        costRow,
        { ...amount, key: 'amount', label: priceLabel, required: true, placeholder: '请输入报价' },
      ],
    },
    { name: 'remark', fields: [{ key: 'remark', label: '备注(必填)', control: 'area', placeholder: '请输入备注' }] },
  ],
})

/**
 * The signing company stays fixed in a renewal, for single shops and chains alike.
 */
export const renewal = ofSiteInService('续签', 'renew', '续费报价')
/**
 * In a change a single shop may pick another signing company; a chain may not.
 */
export const amendment = ofSiteInService('变更', 'change', '实际报价')
