/*
 * Describes a business order in three steps: dispatch, forwarding by a manager, and handling.
 * `read` turns the stored order into form values under the names of the record fields, and the
 * step's `record` turns them back through `orderRecord`. The first two steps share `passOn`, since
 * both hand the order to the chosen executors; the last one sends the visit and its pictures
 * instead. The customer is typed in here, so no host is chosen.
 */
import { isPhone } from '@/common/format/checks'
import { choosePlace } from '@/components/map/choosePlace'
import type { FieldRow } from '@/components/form/fields'
import { orderKinds } from '@/domain/orderKinds'
import { orderRecord } from '../../orderRecord'
import {
  choices, codeRead, executorChosen, executorIds, executorRow, filled, hasPhoto, photoFields, photoRow, textsRead, usual, wholeRead, workerChosen,
  workerRow, type CombinedDescription, type CombinedForm, type CombinedStep,
} from '../combinedDescription'

/**
 * The place is the code that gets stored, so '其他' is 11 here. Add new entries at the end, or
 * orders already stored would show another type.
 */
const businesses = choices('医疗卫生', '企事业单位', '政府机关', '教育', '家庭', '厂矿', '大型商场', '仓库', '连锁商铺', '零售业', '公司', '其他')
const sources = choices(
  '业务人员宣传', '亲戚朋友介绍', '公司老客户', '公司老客户介绍', '小区广告', '店铺品牌宣传', '维系推广', '网络推广', '车体宣传', '其他',
)

/**
 * The part that all three steps send. The worker is reduced to the id, and stays undefined while
 * nobody is chosen.
 */
const customerFields = ({ bus_contactsname, bus_customername, bus_customertel, bus_customeraddr, worker, bus_customerpos, user_string1, user_string3 }: CombinedForm) =>
  ({ bus_contactsname, bus_customername, bus_customertel, bus_customeraddr, bus_busman: worker?.accId, bus_customerpos, user_string1, user_string3 })

/**
 * Makes the `record` of a step that passes the order on; the two users differ in the note alone.
 * Executors 1004 and 1008 give a `bus_currentrole` of '1004,1008', and `bus_currentstep` is 1 in
 * both.
 */
const passOn = (note: (form: CombinedForm) => string): CombinedStep['record'] => ({ formId, form, me }) => orderRecord(orderKinds.bus, me, {
  ...customerFields(form),
  bus_id: formId,
  bus_rereason: '',
  bus_visitingstate: 0,
  bus_visitingtype: '',
  bus_intcustomer: 0,
  bus_currentstep: 1,
  bus_currentrole: executorIds(form),
  bus_customer_gpsx: form.position.longitude,
  bus_customer_gpsy: form.position.latitude,
  bus_note: note(form),
})

const address: FieldRow<CombinedForm> = {
  key: 'bus_customeraddr', label: '客户地址', control: 'pick', placeholder: '点击进行搜索', required: true,
  // Address and position change together, because `passOn` sends both and `workerRow` measures
  // distances from the position. Without a chosen place both stay as they were.
  async open(form) {
    const place = await choosePlace(form.position)
    if (place) Object.assign(form, { bus_customeraddr: place.address, position: { longitude: place.longitude, latitude: place.latitude } })
  },
}

/**
 * `usual` has to be spread first, so that the codes and the undefined `hostMissing` below replace
 * its values.
 */
export const bus: CombinedDescription = {
  ...usual,
  kind: orderKinds.bus,
  codes: { save: ['2', '1', '0'], finish: ['0', '0', '1'] },
  hostMissing: undefined,
  // `readCombined` spreads this last, so the customer's position replaces the one read from the
  // host fields. `wholeRead` gives 0 for a missing code, which preselects the first option.
  read: (order) => ({
    ...textsRead(order, 'bus_customername', 'bus_customertel', 'bus_customeraddr', 'bus_contactsname', 'bus_note', 'bus_customerpos', 'bus_visitingdatetime'),
    position: { longitude: order.bus_customer_gpsx, latitude: order.bus_customer_gpsy },
    bus_visitingtype: wholeRead(order.bus_visitingtype),
    bus_intcustomer: codeRead(order.bus_intcustomer, ''),
    user_string1: wholeRead(order.user_string1),
    user_string3: wholeRead(order.user_string3),
    zone: { path: order.zonepicurl ?? '', time: '' },
  }),
  steps: [
    {
      title: '业务派单',
      fields: () => [
        { key: 'bus_customername', label: '客户名称', control: 'text', placeholder: '请输入客户名称', required: true },
        address,
        { key: 'bus_customertel', label: '客户电话', control: 'tel', placeholder: '请输入客户电话', required: true },
        { key: 'bus_contactsname', label: '客户负责人', control: 'text', placeholder: '请填写客户负责人', required: true },
        { key: 'user_string3', label: '经营类型', control: 'option', required: true, options: businesses },
        { key: 'user_string1', label: '信息来源', control: 'option', required: true, options: sources },
        workerRow('业务员'),
        executorRow,
      ],
      checks: [
        filled('bus_customername', '客户名称不能为空'),
        filled('bus_customertel', '客户电话不能为空'),
        filled('bus_customeraddr', '客户地址不能为空'),
        filled('bus_contactsname', '客户负责人不能为空'),
        workerChosen('请选择业务员'),
        executorChosen,
        ['bus_customertel', ({ bus_customertel }) => isPhone(bus_customertel), '电话格式不正确', 2000],
      ],
      record: passOn(() => ''),
      by: { label: '派单人' },
    },
    {
      title: '经理转发',
      // A freshly read order has its executor places empty, so the manager must choose again
      // before this step passes.
      fields: () => [{ key: 'bus_note', label: '备注', control: 'area', placeholder: '请填写备注信息', max: 500 }, executorRow],
      checks: [executorChosen],
      record: passOn(({ bus_note }) => bus_note),
    },
    {
      title: '工单处理',
      // Nobody is chosen to go on from here, so there is no executor row. `zone` is an object even
      // without a picture, which is why its check looks at the path.
      fields: () => [
        photoRow,
        { key: 'bus_customerpos', label: '位置', control: 'text', placeholder: '请填写位置信息' },
        { key: 'bus_visitingdatetime', label: '拜访日期', control: 'datetime', placeholder: '请选择拜访时间', required: true },
        { key: 'bus_visitingtype', label: '拜访类型', control: 'option', required: true, options: choices('初次拜访', '持续跟踪', '实质谈判', '签约') },
        { key: 'bus_intcustomer', label: '意向客户', control: 'option', required: true, options: choices('无意向', '意向') },
        { key: 'zone', label: '防区图', control: 'pick', required: true },
      ],
      checks: [
        hasPhoto('必须上传图片'),
        filled('bus_visitingdatetime', '请选择拜访日期'),
        ['zone', ({ zone }) => !!zone.path, '请上传防区图'],
      ],
      // Photos are spread over numbered fields: the second place goes to `url2` and `picTime2`,
      // even if the first is free.
      record: ({ formId, order, form, me }) => orderRecord(orderKinds.bus, me, {
        ...customerFields(form),
        bus_id: formId,
        bus_showid: order.bus_showid,
        bus_visitingdatetime: form.bus_visitingdatetime,
        bus_visitingstate: 0,
        bus_visitingtype: form.bus_visitingtype,
        bus_intcustomer: form.bus_intcustomer,
        ...photoFields(form),
        zonepicurl: form.zone.path,
        bus_note: form.bus_note,
      }),
    },
  ],
}
