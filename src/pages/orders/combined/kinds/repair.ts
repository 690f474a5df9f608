import { isGiven, type Option } from '@/components/form/rows'
import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import { orderKinds } from '@/domain/orderKinds'
import { orderRecord } from '../../orderRecord'
import {
  choices, codeRead, executorChosen, executorIds, executorRow, filled, hasPhoto, hostChosen, hostRows, photoFields, photoRow, textsRead, usual,
  workerChosen, workerRow, zonePicture, zoneRow, type CombinedDescription,
} from '../combinedDescription'

interface Flow {
  flow?: { stepApilist?: { stepFieldApiList?: { name: string; dataSource?: string }[] }[] }
}

/** "1;主板故障,2;电池故障" */
export function causesOf({ flow }: Flow): Option[] {
  const source = flow?.stepApilist?.[1]?.stepFieldApiList?.find(({ name }) => name === 'repairs_badmemo')?.dataSource
  if (!source) return []
  return source.split(',').map((entry) => {
    const [code = '', desc = ''] = entry.split(';')
    return { code, desc }
  })
}

export const repair: CombinedDescription = {
  ...usual,
  kind: orderKinds.repair,
  codes: { ...usual.codes, finish: ['2', '0', '1'] },
  async loadCauses() {
    const { accId, servicespId } = account()
    return causesOf((await callServer<Flow | undefined>('getFlowInfo_Api', { formtype: '3', accid: accId, servicespid: servicespId }, { toastMs: 1000 })) ?? {})
  },
  read: (order, causes) => ({
    ...textsRead(order, 'repairs_reporttime', 'repairs_reportman', 'repairs_reportmantel', 'repairs_badnote', 'user_string1', 'repairs_userpos', 'repairs_finishtime', 'repairs_note'),
    /** what the worker found, beside what was reported */
    found: order.repairs_badnote ?? '',
    repairs_badmemo: isGiven(order.repairs_badmemo) ? order.repairs_badmemo : causes[0]?.code ?? '',
    repairs_dealmemo: codeRead(order.repairs_dealmemo),
  }),
  steps: [
    {
      title: '维修派单',
      fields: () => [
        ...hostRows,
        { key: 'repairs_reporttime', label: '报修时间', control: 'datetime', placeholder: '请选择报修时间', required: true },
        { key: 'repairs_reportman', label: '报修人员', control: 'text', placeholder: '请填写报修人姓名' },
        { key: 'repairs_reportmantel', label: '报修人电话', control: 'tel', placeholder: '请填写报修人电话' },
        workerRow('维修人员'),
        { key: 'repairs_badnote', label: '故障现象', control: 'area', placeholder: '请输入故障现象', max: 500 },
        { key: 'user_string1', label: '备注', control: 'area', placeholder: '请输入备注信息', max: 500 },
        executorRow,
      ],
      checks: [hostChosen, filled('repairs_reporttime', '请选择报修时间'), workerChosen('请选择维修人员'), executorChosen],
      record: ({ order, form, me }) => orderRecord(orderKinds.repair, me, {
        repairs_formStat: 0,
        user_id: form.userId,
        repairs_reporttime: form.repairs_reporttime,
        repairs_reportman: form.repairs_reportman,
        repairs_reportmantel: form.repairs_reportmantel,
        repairs_repairman: form.worker?.accId,
        repairs_badnote: form.repairs_badnote,
        repairs_currentrole: executorIds(form),
        zonepicurl: zonePicture(order, form),
        user_string1: form.user_string1,
      }),
      by: { label: '派单人', always: true },
    },
    {
      title: '工单处理',
      fields: (causes) => [
        photoRow,
        { key: 'repairs_userpos', label: '位置', control: 'text', placeholder: '请填写位置信息' },
        { key: 'repairs_finishtime', label: '维修完成时间', control: 'datetime', placeholder: '请选择维修完成时间' },
        { key: 'found', label: '故障现象', control: 'area', placeholder: '请输入故障现象', required: true, max: 500 },
        { key: 'repairs_badmemo', label: '故障原因', control: 'option', placeholder: '请选择故障原因', required: true, options: causes },
        { key: 'repairs_dealmemo', label: '处理结果', control: 'option', required: true, options: choices('已处理', '未处理', '无法处理') },
        { key: 'repairs_note', label: '备注', control: 'area', placeholder: '请填写备注信息', max: 500 },
        zoneRow,
      ],
      checks: [hasPhoto('拍照不能为空'), filled('found', '故障现象不能为空')],
      record: ({ order, form, me, finishing }) => orderRecord(orderKinds.repair, me, {
        ...(finishing ? { form_steprecordex: '', repairs_id: order.repairs_id, repairs_rereason: '' } : { repairs_formStat: 0 }),
        user_id: form.userId,
        repairs_note: form.repairs_note,
        repairs_createtime: order.repairs_createtime,
        repairs_reporttime: form.repairs_reporttime,
        repairs_reportman: form.repairs_reportman,
        repairs_reportmantel: form.repairs_reportmantel,
        repairs_repairman: form.worker?.accId,
        repairs_finishtime: form.repairs_finishtime,
        repairs_badnote: form.found,
        repairs_badmemo: form.repairs_badmemo,
        repairs_dealmemo: form.repairs_dealmemo,
        repairs_userpos: form.repairs_userpos,
        ...photoFields(form),
        zonepicurl: order.zonepicurl,
        user_string1: form.user_string1,
      }),
      by: { label: '处理人' },
    },
  ],
}
