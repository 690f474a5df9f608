import type { Methods, Queries } from '../methods'

const list = (...entries: [code: number, desc: string][]) => entries.map(([code, desc]) => ({ code, desc }))

const taskSource = list([1, '中心派单'], [3, '客户报修'], [4, '电话回访'], [2, '巡检发现'], [7, '整改'], [9, '其他'])

/**
 * Option lists of the order forms, by `formType`. Orders store the `code`, which has nothing to do
 * with the place in the list. In `repairsFaultReason` 0 stands for "none chosen".
 */
export const dictionaries = {
  0: {
    busInfoSource: list([2, '上门拜访'], [5, '客户介绍'], [1, '电话咨询'], [8, '网络推广'], [9, '其他']),
    busManagementType: list([11, '便利店'], [12, '餐饮'], [15, '服装'], [13, '珠宝'], [21, '办公'], [22, '仓储'], [99, '其他']),
    busVisitType: list([1, '首次拜访'], [3, '跟进拜访'], [4, '签约洽谈'], [2, '售后回访']),
  },
  1: {
    dealAnalysis: list([1, '真实警情'], [4, '误报'], [2, '设备故障'], [3, '用户误操作'], [6, '天气原因']),
    dealActual: list([0, '无异常'], [5, '门窗未关'], [2, '人员滞留'], [1, '盗窃'], [3, '火情'], [9, '其他']),
    dealResult: list([0, '经分析，不用派警'], [3, '现场正常，已复位'], [1, '已通知客户处理'], [4, '已移交公安机关'], [2, '已报设备维修']),
  },
  2: { epcType: list([1, '新装'], [3, '增装'], [5, '移机'], [4, '拆机'], [7, '整改']) },
  3: {
    taskSource,
    repairsFaultReason: list([2, '主机故障'], [1, '探测器故障'], [5, '线路故障'], [3, '电源故障'], [4, '网络故障'], [8, '电池老化'], [6, '人为损坏'], [9, '其他']),
  },
  4: {
    taskSource,
    xjType: list([0, '正常'], [1, '定期'], [2, '故障'], [3, '维修'], [6, '月度巡检'], [5, '季度巡检'], [8, '专项巡检']),
  },
}

/** Which photos the acceptance of a site's devices wants, by the beginning of the device category. */
const acceptancePhotos = [
  { category: '报警主机', name: '主机', role: ['主机安装位置', '主机接线'] },
  { category: '红外', name: '探测器', role: ['探测器近景', '探测范围'] },
  { category: '摄像机', name: '摄像机', role: ['摄像机近景', '监控画面'] },
]

export const methods: Methods = {
  form_dictionary: {
    answer: ({ formType }) => dictionaries[Number(formType) as keyof typeof dictionaries] ?? {},
  },
}

export const queries: Queries = {
  Invisible_Dictionary_List: ({ type }) => ({ value: type === 'formCheckList' ? acceptancePhotos : [] }),
}
