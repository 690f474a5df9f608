import { orderKinds } from '@/domain/orderKinds'
import { orderRecord } from '../../orderRecord'
import {
  choices, executorChosen, executorIds, executorRow, filled, hostChosen, hostRows, photoFields, photoRow, textsRead, usual, wholeRead, workerChosen,
  workerRow, zonePicture, zoneRow, type CombinedDescription,
} from '../combinedDescription'

export const epc: CombinedDescription = {
  ...usual,
  kind: orderKinds.epc,
  read: (order) => ({
    ...textsRead(order, 'epc_userpos', 'epc_date', 'epc_finishtime', 'epc_taskmemo', 'epc_note'),
    remark: order.remark,
    epc_type: wholeRead(order.epc_type),
  }),
  steps: [
    {
      title: '工程派单',
      fields: () => [
        ...hostRows,
        { key: 'epc_type', label: '类型', control: 'option', options: choices('安装设备', '拆除设备', '转移设备') },
        { key: 'remark', label: '备注', control: 'area', placeholder: '请填写备注信息', max: 500 },
        workerRow('工程人员'),
        executorRow,
      ],
      checks: [hostChosen, workerChosen('请选择工程人员'), executorChosen],
      record: ({ order, form, me }) => orderRecord(orderKinds.epc, me, {
        epc_type: form.epc_type,
        epc_epcman: form.worker?.accId,
        user_id: form.userId,
        epc_currentrole: executorIds(form),
        zonepicurl: zonePicture(order, form),
        remark: form.remark,
      }),
      by: { label: '派单人', always: true },
    },
    {
      title: '工单处理',
      fields: () => [
        photoRow,
        { key: 'epc_userpos', label: '位置', control: 'text', placeholder: '请填写位置信息' },
        { key: 'epc_date', label: '施工日期', control: 'date', placeholder: '请选择施工日期', required: true },
        { key: 'epc_finishtime', label: '施工完成日期', control: 'datetime', placeholder: '请选择施工完成日期', required: true },
        { key: 'epc_taskmemo', label: '任务描述', control: 'area', placeholder: '请填写任务描述', required: true, max: 500 },
        { key: 'epc_note', label: '备注', control: 'area', placeholder: '请填写备注信息', max: 500 },
        zoneRow,
      ],
      checks: [filled('epc_date', '施工日期不能为空'), filled('epc_finishtime', '施工完成日期不能为空'), filled('epc_taskmemo', '任务描述不能为空')],
      record: ({ order, form, me }) => orderRecord(orderKinds.epc, me, {
        epc_note: form.epc_note,
        epc_type: form.epc_type,
        epc_epcman: form.worker?.accId,
        epc_taskmemo: form.epc_taskmemo,
        epc_date: form.epc_date,
        epc_finishtime: form.epc_finishtime,
        epc_userpos: form.epc_userpos,
        user_id: form.userId,
        ...photoFields(form),
        zonepicurl: order.zonepicurl,
      }),
      by: { label: '处理人' },
    },
  ],
}
