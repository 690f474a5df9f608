import { orderKinds } from '@/domain/orderKinds'
import { orderRecord } from '../../orderRecord'
import {
  choices, codeRead, executorChosen, executorIds, executorRow, filled, hasPhoto, hostChosen, hostRows, photoFields, photoRow, textsRead, usual, wholeRead,
  workerChosen, workerRow, zoneRow, type CombinedDescription,
} from '../combinedDescription'

const lineStates = choices('正常', '故障')

export const xj: CombinedDescription = {
  ...usual,
  kind: orderKinds.xj,
  saved: '处理成功',
  read: (order) => ({
    ...textsRead(order, 'xj_dealmemo', 'xj_usrmemo', 'xj_note'),
    xj_type: wholeRead(order.xj_type),
    xj_telline: codeRead(order.xj_telline, ''),
    xj_powerline: codeRead(order.xj_powerline, ''),
  }),
  steps: [
    {
      title: '巡检派单',
      fields: () => [
        ...hostRows,
        { key: 'xj_type', label: '巡检类型', control: 'option', required: true, options: choices('正常', '定期', '故障', '维修') },
        workerRow('巡检人员'),
        executorRow,
      ],
      checks: [hostChosen, workerChosen('请选择巡检人员'), executorChosen],
      record: ({ form, me }) => orderRecord(orderKinds.xj, me, {
        user_id: form.userId,
        xj_type: form.xj_type,
        xj_xjman: form.worker?.accId,
        xj_currentrole: executorIds(form),
      }),
      by: { label: '派单人', always: true },
    },
    {
      title: '工单处理',
      fields: () => [
        photoRow,
        { key: 'userAddress', label: '位置', control: 'text', readonly: true },
        { key: 'xj_telline', label: '电话线故障', control: 'option', required: true, options: lineStates },
        { key: 'xj_powerline', label: '电源线故障', control: 'option', required: true, options: lineStates },
        { key: 'xj_dealmemo', label: '处理结果', control: 'area', placeholder: '请填写处理结果', required: true, max: 500 },
        { key: 'xj_usrmemo', label: '主机意见', control: 'area', placeholder: '请填写主机意见', required: true, max: 500 },
        { key: 'xj_note', label: '备注', control: 'area', placeholder: '请填写备注信息', max: 500 },
        zoneRow,
      ],
      checks: [hasPhoto('必须上传图片'), filled('xj_dealmemo', '请输入处理结果'), filled('xj_usrmemo', '请输入主机意见')],
      record: ({ formId, order, form, me }) => orderRecord(orderKinds.xj, me, {
        xj_id: formId,
        user_id: form.userId,
        xj_note: form.xj_note,
        xj_type: form.xj_type,
        xj_xjman: form.worker?.accId,
        xj_dealmemo: form.xj_dealmemo,
        xj_usrmemo: form.xj_usrmemo,
        xj_telline: form.xj_telline,
        xj_powerline: form.xj_powerline,
        ...photoFields(form),
        zonepicurl: order.zonepicurl,
      }),
      by: { label: '处理人' },
    },
  ],
}
