import { formatDate } from '@/common/format/dates'
import { chooseOption } from '@/components/choosers/chooseOption'
import { sameCode } from '@/components/form/rows'
import { descOf } from '../../orderDictionary'
import { orderKinds } from '@/domain/orderKinds'
import { orderRecord } from '../../orderRecord'
import {
  choices, codeRead, executorChosen, executorIds, executorRow, filled, hasPhoto, hostChosen, hostRows, photoFields, photoRow, textsRead, usual,
  workerChosen, workerRow, zoneRow, type CombinedDescription,
} from '../combinedDescription'

const arrivals = choices('否', '是')
const analyses = choices('测试', '按钮误报', '电压不稳引起', '重复信号', '非人为原因', '人为原因', '实报', '其他')
const actuals = choices(
  '其他', '人为原因-布撤防引起', '人为原因-客户测试', '人为原因-员工测试', '人为原因-客户活动引起', '人为原因-动物昆虫引起', '人为原因-客户接触线路或设备引起',
  '人为原因-客户以外人员引起', '人为原因-空调或窗户未关', '人为原因-加钞引起', '人为原因-吸烟引起', '人为原因-放炮或噪音引起', '通讯失败', '设备原因-树木遮挡',
  '设备原因-设备问题', '市电原因-来电引起', '市电原因-停电引起', '市电原因-电压不稳', '实报', '天气引起', '门坏引起', '不明原因',
)
const results = choices('经分析，不用派警', '已联系', '查看视频无异常', '客户接客户来电无异常', '已通知合作单位出警', '已处警')

export const deal: CombinedDescription = {
  ...usual,
  kind: orderKinds.deal,
  recommended: 10,
  hostMissing: '请先选择用户！',
  photoSource: ({ deal_iscome }) => (sameCode(deal_iscome, 1) ? 'camera' : 'album'),
  read: (order) => ({
    ...textsRead(order, 'deal_alarmtime', 'deal_alarmdemo', 'deal_userpos', 'deal_cometime', 'deal_note'),
    deal_iscome: codeRead(order.deal_iscome),
    deal_operalarm: codeRead(order.deal_operalarm),
    deal_dealactual: codeRead(order.deal_dealactual),
    deal_dealmemo: codeRead(order.deal_dealmemo),
  }),
  steps: [
    {
      title: '处警派单',
      fields: () => [
        ...hostRows,
        { key: 'deal_alarmtime', label: '报警时间', control: 'datetime', placeholder: '请选择报警时间', required: true },
        { key: 'deal_alarmdemo', label: '报警描述', control: 'area', placeholder: '请输入报警描述', required: true, max: 500 },
        workerRow('出警人员'),
        executorRow,
      ],
      checks: [hostChosen, filled('deal_alarmtime', '请选择报警时间'), filled('deal_alarmdemo', '请填写报警描述'), workerChosen('请选择出警人员'), executorChosen],
      record: ({ form, me }) => orderRecord(orderKinds.deal, me, {
        user_id: form.userId,
        deal_note: '',
        deal_alarmtime: form.deal_alarmtime,
        deal_alarmdemo: form.deal_alarmdemo,
        deal_comeman: form.worker?.accId,
        deal_currentrole: executorIds(form),
      }),
      by: { label: '派单人' },
    },
    {
      title: '工单处理',
      fields: () => [
        {
          key: 'deal_iscome', label: '是否到现场', control: 'pick', required: true, text: ({ deal_iscome }) => descOf(arrivals, deal_iscome),
          // Photos from the spot and photos from elsewhere don't mix.
          async open(form) {
            const chosen = await chooseOption('是否到现场', arrivals, form.deal_iscome)
            if (!chosen || sameCode(chosen.code, form.deal_iscome)) return
            form.deal_iscome = chosen.code
            form.photos = [1, 2, 3, 4].map(() => ({ path: '', time: '' }))
          },
        },
        photoRow,
        { key: 'deal_userpos', label: '位置', control: 'text', placeholder: '请填写位置信息' },
        { key: 'deal_cometime', label: '出警时间', control: 'datetime', placeholder: '请选择出警时间', required: true },
        { key: 'deal_operalarm', label: '处警分析', control: 'option', required: true, options: analyses },
        { key: 'deal_dealactual', label: '实际警情', control: 'option', options: actuals },
        { key: 'deal_note', label: '备注', control: 'area', placeholder: '请填写备注信息', max: 500 },
        { key: 'deal_dealmemo', label: '处警结果', control: 'option', required: true, options: results },
        zoneRow,
      ],
      checks: [hasPhoto('必须上传图片'), filled('deal_cometime', '请选择出警日期')],
      record: ({ formId, order, form, me, finishing, now }) => orderRecord(orderKinds.deal, me, {
        deal_id: formId,
        user_id: form.userId,
        deal_note: form.deal_note,
        deal_alarmtime: form.deal_alarmtime,
        deal_alarmdemo: form.deal_alarmdemo,
        deal_iscome: form.deal_iscome,
        deal_comeman: form.worker?.accId,
        deal_cometime: form.deal_cometime,
        deal_operalarm: form.deal_operalarm,
        deal_userpos: form.deal_userpos,
        ...(finishing && { deal_gpsx: form.position.longitude, deal_gpsy: form.position.latitude, deal_gpstime: formatDate(now) }),
        zonepicurl: order.zonepicurl,
        ...photoFields(form),
        deal_dealactual: form.deal_dealactual,
        deal_dealmemo: form.deal_dealmemo,
      }),
      by: { label: '处理人' },
    },
  ],
}
