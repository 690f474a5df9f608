/*
 * Describes how an order of the bus kind is entered, checked and turned into a record. useDispatch
 * lays start over an empty form, builds the rows from fields and the loaded lists, runs checks
 * before sending, and lets record turn the values into the server's fields. These parts meet only
 * through the form's keys, so a key renamed in one has to be renamed in the others. The customer
 * is typed in here and no host is asked for, so the record carries no user_id of a host.
 */
import { isPhone } from '@/common/format/checks'
import { orderKinds } from '@/domain/orderKinds'
import { filled, workerChosen, workerIds, type DispatchDescription } from '../dispatchDescription'
import { orderRecord } from '../../orderRecord'

export const bus: DispatchDescription = {
  kind: orderKinds.bus,
  worker: { placeholder: '请搜索并选择业务员' },
  // Needed although it changes nothing: loadLists in useDispatch returns at once for a description
  // without lists, and both option rows would stay empty.
  lists: (given) => given,
  start: () => ({ name: '', address: '', tel: '', repairName: '', billType: '', infoForm: '', remark: '' }),
  fields: (lists) => [
    { key: 'name', label: '客户名称', control: 'text', placeholder: '请输入客户名称', required: true },
    { key: 'address', label: '客户地址', control: 'pick', placeholder: '点击进行搜索', required: true },
    { key: 'tel', label: '客户电话', control: 'tel', placeholder: '请输入客户电话', required: true },
    { key: 'repairName', label: '客户负责人', control: 'text', placeholder: '请填写客户负责人', required: true },
    { key: 'billType', label: '经营类型', control: 'option', placeholder: '请选择经营类型', required: true, options: lists.busManagementType ?? [] },
    { key: 'infoForm', label: '信息来源', control: 'option', placeholder: '请选择信息来源', required: true, options: lists.busInfoSource ?? [] },
    { key: 'workers', label: '业务员', control: 'pick', placeholder: '请输入业务员并搜索', required: true },
    { key: 'remark', label: '备注', control: 'area', placeholder: '请填写备注信息', max: 500 },
  ],
  checks: [
    filled('name', '客户名称不能为空'),
    filled('tel', '客户电话不能为空'),
    filled('address', '客户地址不能为空'),
    filled('repairName', '客户负责人不能为空'),
    workerChosen('请选择业务员'),
    ['tel', ({ tel }) => isPhone(tel), '电话格式不正确', 2000],
    filled('infoForm', '请选择信息来源'),
    filled('billType', '请选择经营类型'),
  ],
  // The free fields differ by kind: user_string1 holds the information source here, but the remark
  // in a repair order.
  record: ({ form, me, showid }) => orderRecord(orderKinds.bus, me, {
    bus_contactsname: form.repairName,
    bus_showid: showid,
    bus_customername: form.name,
    bus_customertel: form.tel,
    bus_customeraddr: form.address,
    bus_busman: workerIds(form),
    bus_currentrole: workerIds(form),
    bus_customer_gpsx: form.position.longitude,
    bus_customer_gpsy: form.position.latitude,
    user_string1: form.infoForm,
    user_string3: form.billType,
    sendRemark: form.remark,
  }, ['bus_createtor', 'bus_createtorname', 'bus_contactsname', 'user_id', 'servicesp_id', 'bus_isusing', 'bus_formStat', 'role_id_see', 'bus_showid']),
}
